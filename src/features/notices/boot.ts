import { filesKept } from '@/platform/ahead'
import { device } from '@/platform/device'
import { listen } from '@/platform/events'
import { onPageShown } from '@/platform/pages'
import { launchNotice, leaveNotices, type PushedNotice } from '@/platform/push'
import { storage } from '@/platform/storage'
import type { FeatureHooks } from '@/session'

/** Runs after the first page and its requests, since there is seldom a new version. */
const checkVersion = () =>
  void setTimeout(() => {
    filesKept
      .then(() => import('./update/check'))
      .then((update) => update.checkVersion())
      .catch(() => {})
  }, 1500)

const room = () => import('./tapped')
const openTapped = (now = false) =>
  room()
    .then((one) => one.openTapped(now))
    .catch(() => {})

/** Stores the notice first, so that it isn't lost without a network or if the app closes. */
function tapped(notice: PushedNotice) {
  storage.set('tappedNotice', notice)
  if (device.system === 'ios') record(notice)
  void openTapped(true)
}
/** On an iPhone the app learns of a notice only when the user taps it. */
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
} satisfies FeatureHooks
