import type { PushedNotice } from '@/lib/push'
import { listen } from '@/platform/events'
import { session, type FeatureHooks } from '@/session'

async function check(asks: boolean, notice?: PushedNotice) {
  if (!session.loggedIn) return
  const { checkRoles, mayMeanNewRole } = await import('./newRole')
  if (!notice || mayMeanNewRole(notice)) await checkRoles(asks)
}
const quietly = (asks: boolean, notice?: PushedNotice) => void check(asks, notice).catch(() => {})

/** The check waits until the first page has loaded, since a changed role is rare. */
const LATER = 2000
let begun = false

export default {
  start() {
    listen('noticeArrived', (notice) => quietly(true, notice))
  },
  /** The role may have changed while the app was in the background. */
  show() {
    setTimeout(quietly, LATER, begun)
    begun = true
  },
} satisfies FeatureHooks
