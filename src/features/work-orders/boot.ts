import type { FeatureHooks } from '@/session'
import { fetchesAhead } from '@/session/ahead'

export default fetchesAhead(async () => (await import('./ahead')).fetchOrders()) satisfies FeatureHooks
