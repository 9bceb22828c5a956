import { session, UserRole, type Boot } from '@/session'
import { fetchesAhead } from '@/session/ahead'

/** Who works alone stands on roofs himself: his first orders are on the phone before he opens one. */
export default fetchesAhead(async () => {
  if (session.roleKind === UserRole.WT_ARTISAN) await (await import('./ahead')).fetchOrders()
}) satisfies Boot
