import { intoCircle, outCircle } from '@/api/community'
import type { Circle } from '@/api/records/content'
import { emit } from '@/platform/events'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { beforeCheckIsLogin, session } from '@/session'
import { mayBrowse } from './policy'

type Named = Pick<Circle, 'circleNo'>

/** Joins a circle; visitors are led to the login. Answers whether the user is now a member. */
export async function joinCircle({ circleNo }: Named): Promise<boolean> {
  if (!session.loggedIn) {
    beforeCheckIsLogin(() => {})
    return false
  }
  if (!(await mayBrowse())) return false
  const { ok } = await withLoading('', () => intoCircle({ circleNo }))
  if (!ok) return false
  emit('circleJoined', { circleNo, isJoin: '1' })
  showOnlyText('加入成功')
  return true
}

/** Leaves a circle after a question, since its posts can't be read any more. */
export async function leaveCircle({ circleNo }: Named): Promise<boolean> {
  const { confirm } = await confirmBox({ title: '提示', content: '您确定退出该圈子吗?' })
  if (!confirm || !(await withLoading('', () => outCircle({ circleNo }))).ok) return false
  emit('circleJoined', { circleNo, isJoin: '0' })
  showOnlyText('退出成功')
  return true
}

/** Updates a circle in an open list after the user has joined or left it. */
export function markJoined(
  circles: Circle[],
  { circleNo, isJoin }: Pick<Circle, 'circleNo' | 'isJoin'>,
): void {
  for (const one of circles)
    if (one.circleNo === circleNo && one.isJoin !== isJoin) {
      one.isJoin = isJoin
      one.userTotal += isJoin === '1' ? 1 : -1
    }
}
