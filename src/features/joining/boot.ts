import { SCENE } from '@/api/records/notice'
import { listen } from '@/platform/events'
import { painted } from '@/platform/pages'
import { isApplicant, session, type Boot } from '@/session'

/** Another role may have come while the app was closed, or lay in a pocket. */
async function look(asks: boolean) {
  await painted(1500)
  if (!session.loggedIn) return
  const { checkRoles } = await import('./newRole')
  await checkRoles(asks)
}
const quietly = (asks: boolean) => void look(asks).catch(() => {})

let begun = false

export default {
  start() {
    listen('noticeArrived', ({ extras }) => {
      const isOfHim = Number(extras.scene) === SCENE.application || Number(extras.noticeType) === 7
      // Who was taken in may hear of his first order before he has logged in anew.
      if (isOfHim || isApplicant(session.roleKind)) quietly(true)
    })
  },
  show() {
    quietly(begun)
    begun = true
  },
} satisfies Boot
