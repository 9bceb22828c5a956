import { device } from '@/platform/device'
import { listen } from '@/platform/events'
import { onPageShown } from '@/platform/pages'
import { launchNotice, leaveNotices, type PushedNotice } from '@/platform/push'
import { storage } from '@/platform/storage'
import type { Boot } from '@/session'

/** After the page and all that it asks for: the answer is seldom a newer version. */
const checkVersion = () =>
  void setTimeout(() => {
    import('./update/check').then((update) => update.checkVersion()).catch(() => {})
  }, 1500)

const room = () => import('./tapped')
const openTapped = (now = false) =>
  room()
    .then((one) => one.openTapped(now))
    .catch(() => {})

/** It is kept first: neither a missing network nor a closed app loses it. */
function tapped(notice: PushedNotice) {
  storage.set('tappedNotice', notice)
  if (device.system === 'ios') record(notice)
  void openTapped(true)
}
/** An iPhone hears of a notice only when it is tapped. */
const record = (notice: PushedNotice) => void room().then((one) => one.record(notice))

export default {
  start() {
    listen('noticeArrived', (notice) => device.system === 'android' && record(notice))
    listen('noticeTapped', tapped)
    const launched = launchNotice()
    if (launched) tapped(launched)
    onPageShown(({ tab }) => {
      if (storage.get('tappedNotice')) void openTapped()
      if (tab) checkVersion()
    })
  },
  logout: leaveNotices,
} satisfies Boot
