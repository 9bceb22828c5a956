import { personPicture } from '@/api/attachments'
import { getzrPersonalInfo } from '@/api/people'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { pictureText } from '@/platform/pictures/cache'
import { session } from '@/session'
import type { BadgeOrder } from './declarations'

/** The texts on the badge. For some customers, the engineer doesn't come under the maker's name. */
export function badgeOf({ projectName = '', networkName = '', tags }: Partial<WorkOrderDetail>): BadgeOrder {
  const asked = tags?.find(({ itemName }) => itemName === '身份信息要求')
  const other = asked?.items?.some(({ value }) => value === '其他身份')
  return { projectName, networkName, identity: (other && asked?.customValue) || '' }
}

/** The cache key of the person on the badge. */
export const BADGE_SEEN = 'badge'

/**
 * Loads name and photo. Nothing else about the person is stored on the phone. The photo is converted into a data URL:
 * the server shows it only to logged-in users, and such pictures aren't in the picture cache.
 */
export async function loadBadge() {
  const { data, ...reply } = await getzrPersonalInfo({}, { quiet: true })
  const code = session.user.isTemporary === '1' ? '' : data?.headInfo?.[0]?.fileId
  const photo = await pictureText(code ? personPicture(code) : '')
  return { ...reply, data: { name: data?.name ?? '', photo } }
}
