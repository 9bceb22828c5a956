import { SCENE } from '@/api/records/notice'
import { listen } from '@/platform/events'
import { isApplicant, session, type Boot } from '@/session'

async function look(asks: boolean) {
  if (!session.loggedIn) return
  const { checkRoles } = await import('./newRole')
  await checkRoles(asks)
}
const quietly = (asks: boolean) => void look(asks).catch(() => {})

/** After the first page and all that it asks for: the answer is seldom another role. */
const LATER = 2000
let begun = false

export default {
  start() {
    listen('noticeArrived', ({ extras }) => {
      const isOfHim = Number(extras.scene) === SCENE.application || Number(extras.noticeType) === 7
      // Who was taken in may hear of his first order before he has logged in anew.
      if (isOfHim || isApplicant(session.roleKind)) quietly(true)
    })
  },
  /** Another role may have come while the app was closed, or lay in a pocket. */
  show() {
    setTimeout(quietly, LATER, begun)
    begun = true
  },
} satisfies Boot
