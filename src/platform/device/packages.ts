import { showOnlyText } from '../feedback'
import { files } from '../files'
import { saved, storage } from '../storage'
import { openOutside } from '.'

declare module '../storage' {
  interface StoredValues {
    /** The version that the last update installed; it overrides that of the build. */
    installedVersion: string
  }
}

/**
 * Installs a downloaded package of the app. A browser has no installer: there the app reloads, as the version that
 * the package names in its first line.
 */
export async function install(path: string): Promise<void> {
  const [, version] = /^weitu (\S+)\n/.exec(await (await files.read(path)).slice(0, 64).text()) ?? []
  if (!version) throw { errMsg: '安装包已损坏' }
  storage.set('installedVersion', version)
  await files.remove(path)
  await saved().catch(() => {})
  location.reload()
}

/** Opens the app's page in the App Store. */
export function openStore(id: string): void {
  if (/iPhone|iPad/.test(navigator.userAgent)) openOutside(`itms-apps://apps.apple.com/cn/app/id${id}?mt=8`)
  else showOnlyText('请在 iPhone 的 App Store 中更新')
}
