/*
 * Keeps circles and their memberships in two collections, and answers the requests to list, join
 * and leave circles. A membership is a record of its own, so the member total and the "joined"
 * mark are worked out from the memberships whenever a circle is shown. Requests and seeds both
 * join through `join`, and the handlers convert what they list with `shownCircle`. Handlers marked
 * `visitors` also run without a user.
 */
import {
  checkEngineerCircle,
  getCircleByEngineer,
  getCircleCategory,
  getFourCircle,
  getOpenCircle,
  intoCircle,
  outCircle,
  getMyCirclePage,
} from '../../../src/api/community'
import type { Circle } from '../../../src/api/records/content'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { CATEGORIES } from '../content/categories'
import { byHobbies } from './hobbies'

/** A community circle. Its posts can only be read by its members. */
export interface StoredCircle {
  id: string
  name: string
  about: string
  categoryId: string
  /** The file code of its picture. */
  picture: string
}
export const circles = collection<StoredCircle>('circles')

const members = collection<{ id: string; circleNo: string; userId: string; time: number }>('circleMembers')
/**
 * The pair is the key, so a user has at most one membership in a circle: user 7 in circle QZ101
 * gives "QZ101 7".
 */
const idOf = (circleNo: string, userId: string) => `${circleNo} ${userId}`

export const isMember = (circleNo: string, userId = ''): boolean => !!members.get(idOf(circleNo, userId))

export function join(circleNo: string, userId: string): void {
  if (!circles.get(circleNo)) refuse('圈子不存在')
  // Joining again changes nothing. The time of the first joining stays, and with it the circle's
  // place in `circlesOf`.
  if (!isMember(circleNo, userId)) members.add({ id: idOf(circleNo, userId), circleNo, userId, time: now() })
}

/** The circles of a user, the newest membership first. */
export const circlesOf = (userId: string): StoredCircle[] =>
  members
    .filter((one) => one.userId === userId)
    .sort((a, b) => b.time - a.time)
    .flatMap(({ circleNo }) => circles.get(circleNo) ?? [])

export const shownCircle = ({ id, name, about, categoryId, picture }: StoredCircle, user?: User): Circle => ({
  circleNo: id,
  circleName: name,
  circleImg: picture,
  circleDesc: about,
  categoryId,
  userTotal: members.filter(({ circleNo }) => circleNo === id).length,
  isJoin: isMember(id, user?.id) ? '1' : '0',
})

on(intoCircle, ({ data, user }) => join(data.circleNo, user.id))
on(outCircle, ({ data, user }) => members.remove(idOf(data.circleNo, user.id)))
on(checkEngineerCircle, ({ user }) => circlesOf(user.id).length > 0)
on(getCircleByEngineer, ({ user }) => circlesOf(user.id).map((one) => shownCircle(one, user)))
// Each filter applies only if it is given; with both, a circle must match both.
on(
  getOpenCircle,
  ({ data, user }) =>
    circles
      .filter(
        ({ id, categoryId }) =>
          (!data.circleNo || id === data.circleNo) && (!data.categoryId || categoryId === data.categoryId),
      )
      .map((one) => shownCircle(one, user)),
  { visitors: true },
)
on(getCircleCategory, () => CATEGORIES, { visitors: true })
/** The largest circles; those that match the user's interests come first. */
on(
  getFourCircle,
  ({ user }) =>
    byHobbies(
      user,
      circles
        .all()
        .map((one) => shownCircle(one, user))
        .sort((a, b) => b.userTotal - a.userTotal),
    ).slice(0, 4),
  { visitors: true },
)

on(getMyCirclePage, ({ data, user }) => {
  // Filtered before paging, so that the total counts the matches only. Without a keyword, every
  // circle of the user matches.
  const found = circlesOf(user.id).filter(({ name }) => name.includes(data.keyword ?? ''))
  const { list, total } = page(found, data)
  return { list: list.map((one) => shownCircle(one, user)), total }
})
