import { reactive } from 'vue'
import { APP_STORE_ID } from '@/api/env'
import { getversion } from '@/api/accounts'
import { atDesk } from '@/platform/desk'
import { device } from '@/platform/device'
import { install, openStore } from '@/platform/device/packages'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { overApp } from '@/platform/feedback/over'
import { files } from '@/platform/files'
import { download } from '@/platform/http'
import { hasNewVersion, startAnew } from '@/platform/offline'
import { isNewer } from './versions'

/** The state of the dialog. */
export const update = reactive({
  open: false,
  version: '',
  notes: '',
  /** The user can't postpone the update. */
  forced: false,
  /** The address of the new package. */
  address: '',
  /** The progress in per cent; undefined while nothing is being downloaded. */
  loaded: undefined as number | undefined,
})

const start = overApp(() => import('./UpdateDialog.vue'))

/**
 * The simulated phone has its own installer. On a real phone the browser downloads the new version, and it is offered
 * only after that: otherwise a forced update would lock out all users.
 */
const isToBeHad = () => atDesk || hasNewVersion()

/** Checks for a new version and offers it. With `byHand` the user is also told if there is none. */
export async function checkVersion({ byHand = false } = {}): Promise<void> {
  if (update.open) return
  const ask = () => getversion({ type: device.system === 'ios' ? 0 : 1 }, { quiet: !byHand })
  const { ok, data } = await (byHand ? withLoading('', ask) : ask())
  if (!ok || update.open) return
  if (!data || !isNewer(data.version, device.appVersion) || !(await isToBeHad()))
    return void (byHand && (await tellNewest()))
  await start()
  const { version, content: notes, url: address } = data
  Object.assign(update, { open: true, forced: String(data.isForceedupdate) === '1', version, notes, address })
}

/**
 * The server has announced no new version. The phone may have downloaded a new build all the same, which will be used
 * from the next start.
 */
async function tellNewest(): Promise<void> {
  if (atDesk || !(await withLoading('', hasNewVersion))) return showOnlyText('当前已经是最新版本')
  const asked = { content: '新版本已经下载好，重新打开后使用', confirmText: '重新打开', cancelText: '稍后' }
  if ((await confirmBox(asked)).confirm) await startAnew()
}

/** The downloaded package. It is reused if the installation was cancelled. */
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
