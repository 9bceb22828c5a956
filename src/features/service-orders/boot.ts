import { session, UserRole, type FeatureHooks } from '@/session'
import { fetchesAhead } from '@/session/ahead'

/** Engineers who work alone use these orders at the site, where there may be no signal, so they are prefetched. */
export default fetchesAhead(async (changed) => {
  if (session.roleKind === UserRole.WT_ARTISAN) await (await import('./ahead')).fetchOrders(changed)
}) satisfies FeatureHooks
