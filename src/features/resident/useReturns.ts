import { topAddress, type Page } from '@/platform/pages'
import { tabBarList } from '@/session'

/**
 * For a list on a tab page: whoever comes back from a page that he opened here goes on where he was, `renew`; a visit by
 * the tab bar begins `anew`.
 */
export function useReturns(
  page: Pick<Page, 'address' | 'onShow' | 'onHide'>,
  anew: () => void,
  renew: () => void,
): void {
  let byTab = true
  page.onHide(() => {
    // It stays on top when the app goes to the background.
    const top = topAddress()
    byTab = top !== page.address && tabBarList.value.some(({ pagePath }) => pagePath === top)
  })
  page.onShow(() => {
    if (byTab) anew()
    else renew()
    byTab = false
  })
}
