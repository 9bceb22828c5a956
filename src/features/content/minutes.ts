import { earn } from '@/features/social'
import { now } from '@/lib/time'
import type { Page } from '@/platform/pages'
import { session } from '@/session'

/**
 * Counts the time on a page and adds one point for each full minute when the page closes. `operateType`: "5" for
 * videos, "6" for articles.
 */
export function useMinutes(page: Pick<Page, 'onShow' | 'onHide' | 'onUnload'>, operateType: '5' | '6') {
  let spent = 0
  let since = 0
  const stop = () => {
    if (since) spent += now() - since
    since = 0
  }
  const go = () => void (since ||= now())
  page.onHide(stop)
  page.onUnload(() => {
    stop()
    const points = Math.floor(spent / 60_000)
    if (points && session.loggedIn) void earn({ operateType, isAdd: '1', points })
  })
  return { go, stop }
}
