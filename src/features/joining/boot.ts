import type { PushedNotice } from '@/lib/push'
import { listen } from '@/platform/events'
import { session, type Boot } from '@/session'

async function look(asks: boolean, notice?: PushedNotice) {
  if (!session.loggedIn) return
  const { checkRoles, mayMeanNewRole } = await import('./newRole')
  if (!notice || mayMeanNewRole(notice)) await checkRoles(asks)
}
const quietly = (asks: boolean, notice?: PushedNotice) => void look(asks, notice).catch(() => {})

/** After the first page and all that it asks for: the answer is seldom another role. */
const LATER = 2000
let begun = false

export default {
  start() {
    listen('noticeArrived', (notice) => quietly(true, notice))
  },
  /** Another role may have come while the app was closed, or lay in a pocket. */
  show() {
    setTimeout(quietly, LATER, begun)
    begun = true
  },
} satisfies Boot
