import type { FeatureHooks } from '@/session'
import { fetchesAhead } from '@/session/ahead'

export default fetchesAhead(async (changed) =>
  (await import('./ahead')).fetchOrders(changed),
) satisfies FeatureHooks
