import { intoCircle, outCircle } from '@/api/community'
import type { Circle } from '@/api/records/content'
import { emit } from '@/platform/events'
import { confirmBox, during, showOnlyText } from '@/platform/feedback'
import { beforeCheckIsLogin, session } from '@/session'
import { mayBrowse } from './policy'

type Named = Pick<Circle, 'circleNo'>

/** Joins a circle; a visitor is led to the login. Answers whether the user now belongs to it. */
export async function joinCircle({ circleNo }: Named): Promise<boolean> {
  if (!session.loggedIn) {
    beforeCheckIsLogin(() => {})
    return false
  }
  if (!(await mayBrowse())) return false
  const { ok } = await during('', () => intoCircle({ circleNo }))
  if (!ok) return false
  emit('circleJoined', { circleNo, isJoin: '1' })
  showOnlyText('加入成功')
  return true
}

/** Asks first, since what was posted there closes. */
export async function leaveCircle({ circleNo }: Named): Promise<boolean> {
  const { confirm } = await confirmBox({ title: '提示', content: '您确定退出该圈子吗?' })
  if (!confirm || !(await during('', () => outCircle({ circleNo }))).ok) return false
  emit('circleJoined', { circleNo, isJoin: '0' })
  showOnlyText('退出成功')
  return true
}

/** What an open list shows of a circle that was joined or left, wherever that was done. */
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
