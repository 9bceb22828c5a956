import { reactive } from 'vue'
import { APP_STORE_ID } from '@/api/env'
import { getversion } from '@/api/accounts'
import { atDesk } from '@/platform/desk'
import { device } from '@/platform/device'
import { install, openStore } from '@/platform/device/packages'
import { confirmBox, during, showOnlyText } from '@/platform/feedback'
import { overApp } from '@/platform/feedback/over'
import { files } from '@/platform/files'
import { download } from '@/platform/http'
import { hasNewVersion, startAnew } from '@/platform/offline'
import { isNewer } from './versions'

/** What the dialog shows. */
export const update = reactive({
  open: false,
  version: '',
  notes: '',
  /** It can't be put off. */
  forced: false,
  /** Of the new package. */
  address: '',
  /** Per cent; nothing while none is loading. */
  loaded: undefined as number | undefined,
})

const start = overApp(() => import('./UpdateDialog.vue'))

/**
 * A desk plays the phone's installer. A real phone takes the new version from where the app came from: only once it has
 * it is it offered, or a forced update would lock everybody out.
 */
const isToBeHad = () => atDesk || hasNewVersion()

/** Asks whether there is a newer version, and offers it. `byHand`: the user wants to know, also that there is none. */
export async function checkVersion({ byHand = false } = {}): Promise<void> {
  if (update.open) return
  const ask = () => getversion({ type: device.system === 'ios' ? 0 : 1 }, { quiet: !byHand })
  const { ok, data } = await (byHand ? during('', ask) : ask())
  if (!ok || update.open) return
  if (!data || !isNewer(data.version, device.appVersion) || !(await isToBeHad()))
    return void (byHand && (await tellNewest()))
  await start()
  const { version, content: notes, url: address } = data
  Object.assign(update, { open: true, forced: String(data.isForceedupdate) === '1', version, notes, address })
}

/** Nothing newer was announced; a build may lie on the phone all the same, and waits for the next start. */
async function tellNewest(): Promise<void> {
  if (atDesk || !(await during('', hasNewVersion))) return showOnlyText('当前已经是最新版本')
  const asked = { content: '新版本已经下载好，重新打开后使用', confirmText: '重新打开', cancelText: '稍后' }
  if ((await confirmBox(asked)).confirm) await startAnew()
}

/** The package of this version, where an installation was broken off. */
let fetched = { version: '', path: '' }

export async function confirm(): Promise<void> {
  if (!atDesk) return startAnew()
  if (device.system === 'ios') return openStore(APP_STORE_ID)
  if (update.loaded !== undefined) return
  update.loaded = 0
  try {
    if (fetched.version !== update.version) fetched = { version: update.version, path: await load() }
    await install(fetched.path)
  } catch {
    fetched = { version: '', path: '' }
    showOnlyText('下载文件失败')
  } finally {
    update.loaded = undefined
  }
}

async function load(): Promise<string> {
  const { status, path } = await download({
    address: update.address,
    onProgress: (percent) => (update.loaded = percent),
  })
  if (status === 200) return path
  await files.remove(path)
  throw new Error(`The package answered ${status}`)
}
