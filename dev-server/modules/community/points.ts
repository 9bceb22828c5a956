import { addPoints, getPointsCount } from '../../../src/api/community'
import type { PointsRequest } from '../../../src/api/records/community'
import { now } from '../../clock'
import { on, refuse } from '../../on'
import { collection } from '../../store'

interface Points {
  id: string
  userId: string
  operateType: PointsRequest['operateType'] | 'once'
  points: number
  time: number
}

const points = collection<Points>('points')

/** The points for each action; learning earns one point per minute. */
const WORTH: Record<PointsRequest['operateType'], number> = {
  5: 1,
  6: 1,
  8: 1,
  18: 2,
  19: 2,
  20: 2,
  21: 1,
  22: 20,
  23: 1,
  24: 5,
}
const MINUTES = ['5', '6', '23']
const FIRST_LOGIN = '24'

/**
 * Actions that earn points only once for each `labelNo`. The module that knows the records registers a function that
 * checks whether the points were earned.
 */
export const earned = new Map<PointsRequest['operateType'], (userId: string, labelNo: string) => boolean>()

const dayOf = (time: number) => new Date(time).toDateString()

export const award = (userId: string, operateType: PointsRequest['operateType'], times = 1): void =>
  void points.add({ userId, operateType, points: WORTH[operateType] * times, time: now() } as Points)

/** Answers true if the points have changed: for example, only the first login of a day counts. */
on(addPoints, ({ data, user }) => {
  const { operateType, isAdd } = data
  if (!Object.hasOwn(WORTH, operateType)) refuse('未知的积分类型')
  const mine = points.filter((one) => one.userId === user.id && one.operateType === operateType)
  if (isAdd === '0') {
    const last = mine.at(-1)
    if (last) points.remove(last.id)
    return !!last
  }
  const isEarned = earned.get(operateType)
  if (isEarned) {
    const { labelNo = '' } = data
    return (
      isEarned(user.id, labelNo) && awardOnce(user.id, `${operateType} ${labelNo}`, WORTH[operateType]) > 0
    )
  }
  if (operateType === FIRST_LOGIN && mine.some(({ time }) => dayOf(time) === dayOf(now()))) return false
  const minutes = Math.min(Math.max(Math.floor(data.points ?? 0), 0), 600)
  const times = MINUTES.includes(operateType) ? minutes : 1
  if (!times) return false
  award(user.id, operateType, times)
  return true
})

/** Awards points that a user can earn only once. Answers how many were awarded. */
export function awardOnce(userId: string, reason: string, worth: number): number {
  const id = `${userId} ${reason}`
  if (points.get(id)) return 0
  points.add({ id, userId, operateType: 'once', points: worth, time: now() })
  return worth
}

export const pointsOf = (userId: string): number =>
  points.filter((one) => one.userId === userId).reduce((sum, one) => sum + one.points, 0)

/** The number of days on which the user has earned points. */
export const activeDaysOf = (userId: string): number =>
  new Set(points.filter((one) => one.userId === userId).map(({ time }) => dayOf(time))).size

on(getPointsCount, ({ user }) => pointsOf(user.id))
