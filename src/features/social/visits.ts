import { storage } from '@/platform/storage'
import { topAddress, type Page } from '@/platform/pages'
import { hasTab, session } from '@/session'
import { askForTerms, mayEnterCommunity } from './agreement'
import { ecologicalPolicy, getPolicyByCommunity, setPolicyByCommunity } from './policy'

/**
 * For the tabs of community and learning: asks the user at each visit for the consent that is missing. The tab bar
 * asks, too, but a login can lead here without it. If he declines, he can look around all the same. Coming back from a
 * page that was opened here doesn't count as a visit.
 */
export function askAtVisits(page: Pick<Page, 'address' | 'onShow' | 'onHide'>): void {
  let comes = true
  page.onHide(() => {
    const top = topAddress()
    comes = top !== page.address && hasTab(top)
  })
  page.onShow(() => {
    // The page, and dialogs at the first start of the day, come first.
    const isHere = () => topAddress() === page.address
    if (comes && session.loggedIn) setTimeout(() => isHere() && void ask(isHere), 1000)
    comes = false
  })
}

async function ask(isHere: () => boolean): Promise<void> {
  if (storage.get('XEprivacy') !== 'XEagree') return void (await mayEnterCommunity(isHere))
  if (ecologicalPolicy.value) return
  // If the setting can't be loaded, the user isn't asked, since he may have agreed already.
  const agrees = await getPolicyByCommunity().catch(() => true)
  if (!agrees) await askForTerms(setPolicyByCommunity, isHere)
}
