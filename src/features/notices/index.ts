import { lend } from '@/lib/part'

/** The newest notices, one after another: `<NoticeStrip :notices />`. */
export const NoticeStrip = lend(() => import('./parts/NoticeStrip.vue'))

/** Long words in a place of their own, which shows that there are more. */
export const ScrollText = lend(() => import('./parts/ScrollText.vue'))

/** Looks for a newer version of the app: `checkVersion({ byHand: true })` also says that there is none. */
export const checkVersion: (typeof import('./update/check'))['checkVersion'] = async (asked) =>
  (await import('./update/check')).checkVersion(asked)
