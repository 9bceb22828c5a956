import { checkEngineerStatus } from '@/api/people'
import { JOINING } from '@/api/records/account'
import { SCENE } from '@/api/records/notice'
import type { PushedNotice } from '@/lib/push'
import { confirmBox } from '@/platform/feedback'
import { isApplicant, logOut, session } from '@/session'

/**
 * Whether a notice can mean that the user's role has changed. An applicant may get a notice about his first order
 * before he has logged in again.
 */
export const mayMeanNewRole = ({ extras }: PushedNotice): boolean =>
  Number(extras.scene) === SCENE.application ||
  Number(extras.noticeType) === 7 ||
  isApplicant(session.roleKind)

let asking = false

/**
 * Checks whether the user's role has changed, for instance because his application was accepted or he was dismissed. A
 * new role needs a new login, since tabs and tools change. With `asks` the user is asked first, since he may be in the
 * middle of something.
 */
export async function checkRoles(asks = false): Promise<void> {
  const { userAccount } = session.user
  const { ok, data } = await checkEngineerStatus({ userAccount }, { quiet: true })
  const isHis = () => session.user.userAccount === userAccount
  if (!ok || String(data?.key) !== JOINING.newRole || !isHis() || asking) return
  if (asks) {
    asking = true
    const { confirm } = await confirmBox({
      title: data!.text,
      content: '重新登录后，您会看到新的页面和工具。',
      cancelText: '稍后',
      confirmText: '重新登录',
    }).finally(() => (asking = false))
    if (!confirm || !isHis()) return
  }
  logOut(`${data!.text}，请重新登录！`)
}
