import { showOnlyText } from '../feedback'
import { files } from '../files'
import { saved, storage } from '../storage'
import { openOutside } from '.'

declare module '../storage' {
  interface StoredValues {
    /** The version that the phone's installer put in the place of the one that was built. */
    installedVersion: string
  }
}

/**
 * Hands a downloaded package of the app to the phone's installer. A browser has none: there the app starts anew, as
 * the version that the package names in its first line.
 */
export async function install(path: string): Promise<void> {
  const [, version] = /^weitu (\S+)\n/.exec(await (await files.read(path)).slice(0, 64).text()) ?? []
  if (!version) throw { errMsg: '安装包已损坏' }
  storage.set('installedVersion', version)
  await files.remove(path)
  await saved().catch(() => {})
  location.reload()
}

/** Opens the app's own page in the store of an iPhone. */
export function openStore(id: string): void {
  if (/iPhone|iPad/.test(navigator.userAgent)) openOutside(`itms-apps://apps.apple.com/cn/app/id${id}?mt=8`)
  else showOnlyText('请在 iPhone 的 App Store 中更新')
}
