import { session, UserRole, type Boot } from '@/session'

/** Who works alone stands on roofs himself: his first orders are on the phone before he opens one. */
function fetchSoon(): void {
  if (session.roleKind !== UserRole.WT_ARTISAN) return
  setTimeout(() => import('./ahead').then((ahead) => ahead.fetchOrders()).catch(() => {}), 6000)
}

export default { start: fetchSoon, login: fetchSoon } satisfies Boot
