import { getBrowsingHistory } from '@/api/content'
import { now } from '@/lib/time'
import type { Page } from '@/platform/pages'
import { session } from '@/session'

/**
 * Reports to the server that content was opened, and for how many seconds it was shown each time the user leaves its
 * page: `const { startStatis } = useBrowsing(page)`, then `startStatis(number)` when the number is known.
 */
export function useBrowsing(page: Pick<Page, 'onShow' | 'onHide' | 'onUnload'>) {
  let start = now()
  let browsingNo = ''
  const record = (more: object) =>
    void getBrowsingHistory({
      browsingNo,
      appCode: 'WTP_APP',
      createUser: session.user.userAccount,
      ...more,
    }).catch(() => {})
  const leave = () =>
    browsingNo && record({ browsingType: '1', browsingDuration: Math.floor((now() - start) / 1000) })

  page.onShow(() => void (start = now()))
  page.onHide(leave)
  page.onUnload(leave)

  /** Call this when the page switches to other content. */
  function endStatis() {
    leave()
    start = now()
  }

  function startStatis(number: string) {
    browsingNo = number
    record({ browsingType: '0' })
  }
  return { startStatis, endStatis }
}
