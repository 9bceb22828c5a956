import { topAddress, type Page } from '@/platform/pages'
import { hasTab } from '@/session'

/**
 * For a list on a tab page: calls `renew` when the user comes back from a page that he opened here, so that he keeps
 * his place; calls `anew` when he comes by the tab bar.
 */
export function useReturns(
  page: Pick<Page, 'address' | 'onShow' | 'onHide'>,
  anew: () => void,
  renew: () => void,
): void {
  let byTab = true
  page.onHide(() => {
    // When the app goes to the background, this page is still the top one.
    const top = topAddress()
    byTab = top !== page.address && hasTab(top)
  })
  page.onShow(() => {
    if (byTab) anew()
    else renew()
    byTab = false
  })
}
