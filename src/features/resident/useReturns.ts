import { topAddress, type Page } from '@/platform/pages'
import { tabBarList } from '@/session'

/**
 * For a list on a tab page: whoever comes back from a page that he opened here goes on where he was, `renew`; a visit by
 * the tab bar begins `anew`.
 */
export function useReturns(page: Pick<Page, 'onShow' | 'onHide'>, anew: () => void, renew: () => void): void {
  let byTab = true
  page.onHide(() => {
    byTab = tabBarList.value.some(({ pagePath }) => pagePath === topAddress())
  })
  page.onShow(() => {
    if (byTab) anew()
    else renew()
    byTab = false
  })
}
