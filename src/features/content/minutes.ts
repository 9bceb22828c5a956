import { earn } from '@/features/social'
import { now } from '@/lib/time'
import type { Page } from '@/platform/pages'
import { session } from '@/session'

/** Points for whole minutes spent, "5" with a film and "6" with an article. They are told when the page closes. */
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
