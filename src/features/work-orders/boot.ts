import { MINUTE } from '@/lib/time'
import type { Boot } from '@/session'

let last = -Infinity
let soon: ReturnType<typeof setTimeout> | undefined
const fetchOrders = () =>
  import('./ahead').then((ahead) => ahead.fetchOrders()).catch(() => void (last = -Infinity))

/** Once the first page stands, and again when somebody comes back to the app after a while. */
function fetchSoon(): void {
  if (performance.now() - last < 30 * MINUTE) return
  last = performance.now()
  soon = setTimeout(fetchOrders, 6000)
}

export default {
  show: fetchSoon,
  login() {
    clearTimeout(soon)
    last = -Infinity
    fetchSoon()
  },
} satisfies Boot
