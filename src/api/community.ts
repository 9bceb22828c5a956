import { endpoint } from './endpoint'
import { MOBILE_URL } from './env'
import type { Hobby, PointsRequest } from './records/community'
import type { Category, Circle, Followed } from './records/content'
import type { Rows } from './records/page'

/** The circles shown on the community tab */
export const getFourCircle = endpoint<Circle[], object>(
  'GET',
  MOBILE_URL + '/wikiInformation/getFourCircle',
  'code',
)
/** Follow an author */
export const followEngineer = endpoint<unknown, { engineerId: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/followEngineer',
  'code',
)
/** Stop following an author */
export const cancelFollowEngineer = endpoint<unknown, { engineerId: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/cancelFollowEngineer',
  'code',
)
/** Whether the user has joined at least one circle (needed before posting) */
export const checkEngineerCircle = endpoint<boolean, object>(
  'GET',
  MOBILE_URL + '/wikiInformation/checkEngineerCircle',
  'code',
)
/** The circles of the user */
export const getCircleByEngineer = endpoint<Circle[], object>(
  'GET',
  MOBILE_URL + '/wikiInformation/getCircleByEngineer',
  'code',
)
/** The circles open to join */
export const getOpenCircle = endpoint<Circle[], { circleNo?: string; categoryId?: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/getOpenCircle',
  'code',
)
/** Circle categories */
export const getCircleCategory = endpoint<Category[], object>(
  'GET',
  MOBILE_URL + '/wikiInformation/getCircleCategory',
  'code',
)
/** Join a circle */
export const intoCircle = endpoint<unknown, { circleNo: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/intoCircle',
  'code',
)
/** Leave a circle */
export const outCircle = endpoint<unknown, { circleNo: string }>(
  'GET',
  MOBILE_URL + '/wikiInformation/outCircle',
  'code',
)
/** Award or withdraw points for a user action */
export const addPoints = endpoint<unknown, PointsRequest>(
  'POST',
  MOBILE_URL + '/wikiInformation/addPoints',
  'code',
)
/** Exchange points for the use of a tool */
export const pointsExchange = endpoint('GET', MOBILE_URL + '/wikiInformation/pointsExchange', 'code')
/** Record the outcome of an exchange (also a cancelled one) */
export const savePointsRecord = endpoint('POST', MOBILE_URL + '/wikiInformation/savePointsRecord', 'any')
/** The user's interest tags */
export const queryHobbies = endpoint<Hobby[], object>(
  'POST',
  MOBILE_URL + '/wikiInformation/tWikiCircle/query/hobbies',
  'code',
)
/** Save the user's interest tags */
export const updateHobbies = endpoint<unknown, { categoryIds: string[] }>(
  'POST',
  MOBILE_URL + '/wikiInformation/tWikiCircle/update/hobbies',
  'code',
)
/** The user's points total */
export const getPointsCount = endpoint<number, object>(
  'GET',
  MOBILE_URL + '/wiki/points/getPointsCount',
  'status',
)
/** Authors the user follows */
export const getMyKeepPage = endpoint<Rows<Followed>, { pageNum: number; pageSize: number; keyword: string }>(
  'POST',
  MOBILE_URL + '/wikiInformation/getMyKeepPage',
  'code',
)
/** The user's circles */
export const getMyCirclePage = endpoint<Rows<Circle>, { pageNum: number; pageSize: number; keyword: string }>(
  'POST',
  MOBILE_URL + '/wikiInformation/getMyCirclePage',
  'code',
)
