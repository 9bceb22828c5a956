import { storage } from '@/platform/storage'
import { topAddress, type Page } from '@/platform/pages'
import { session, tabBarList } from '@/session'
import { askForTerms, mayEnterCommunity } from './agreement'
import { ecologicalPolicy, getPolicyByCommunity, setPolicyByCommunity } from './policy'

/**
 * For the tabs of the community and of learning, where a login leads past the tab bar's question: asks at each visit
 * for what the user hasn't agreed to. Whoever declines looks around all the same. Coming back from a page that was
 * opened here is no new visit.
 */
export function askAtVisits(page: Pick<Page, 'address' | 'onShow' | 'onHide'>): void {
  let comes = true
  page.onHide(() => {
    const top = topAddress()
    comes = top !== page.address && tabBarList.value.some(({ pagePath }) => pagePath === top)
  })
  page.onShow(() => {
    // What the user came for, and what is told him at the start of a day, come first.
    const isHere = () => topAddress() === page.address
    if (comes && session.loggedIn) setTimeout(() => isHere() && void ask(isHere), 1000)
    comes = false
  })
}

async function ask(isHere: () => boolean): Promise<void> {
  if (storage.get('XEprivacy') !== 'XEagree') return void (await mayEnterCommunity(isHere))
  if (ecologicalPolicy.value) return
  // Where the server can't say, nobody is asked for what he may have agreed to.
  const agrees = await getPolicyByCommunity().catch(() => true)
  if (!agrees) await askForTerms(setPolicyByCommunity, isHere)
}
