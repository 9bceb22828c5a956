import { checkFirstLearn } from '@/api/courses'
import { checkEngineerStatus } from '@/api/people'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session, takesNoOrders } from '@/session'

/** The user who was asked since the start of the app. */
let asked = ''

/**
 * Offers points for a complete profile when the user learns for the first time. Answers whether he has opened his
 * profile. If the request fails, he can learn at once.
 */
export async function wentForPoints(): Promise<boolean> {
  if (asked === session.user.id) return false
  const first = await checkFirstLearn({}, { quiet: true }).catch(() => undefined)
  if (first?.data !== true) return false
  asked = session.user.id
  const { confirm } = await confirmBox({
    title: '送500积分奖励',
    content: '完善个人资料，即可获得积分。',
    confirmText: '立即完善资料',
    cancelText: '先学习',
  })
  if (!confirm) return false
  const { userAccount, supplierId, roleList } = session.user
  const { ok, data } = await withLoading('', () => checkEngineerStatus({ userAccount }))
  if (!ok) showOnlyText('获取当前账号状态出问题了！')
  if (!ok || !data) return false
  if (roleList.some(({ roleDistribute }) => takesNoOrders(roleDistribute)))
    open('pages/login/simplifyPerfectInfo', { type: 'improveInfoEntry' })
  else open('pages/login/PerfectInfo', { code: userAccount, status: data.key, from: '3', supplierId })
  return true
}
