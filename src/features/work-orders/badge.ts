import { personPicture } from '@/api/attachments'
import { getzrPersonalInfo } from '@/api/people'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { pictureText } from '@/platform/pictures/cache'
import { session } from '@/session'
import type { BadgeOrder } from './declarations'

/** What a badge says of an order. Some customers want the engineer to come under another title than the maker's. */
export function badgeOf({ projectName = '', networkName = '', tags }: Partial<WorkOrderDetail>): BadgeOrder {
  const asked = tags?.find(({ itemName }) => itemName === '身份信息要求')
  const other = asked?.items?.some(({ value }) => value === '其他身份')
  return { projectName, networkName, identity: (other && asked?.customValue) || '' }
}

/** Under which the phone keeps who stands on the badge. */
export const BADGE_SEEN = 'badge'

/**
 * Name and photo: what else is known of him isn't left lying on the phone. The photo comes as a text, since the server
 * shows faces only to who is logged in, and pictures that it guards aren't cached.
 */
export async function askBadge() {
  const { data, ...reply } = await getzrPersonalInfo({}, { quiet: true })
  const code = session.user.isTemporary === '1' ? '' : data?.headInfo?.[0]?.fileId
  const photo = await pictureText(code ? personPicture(code) : '')
  return { ...reply, data: { name: data?.name ?? '', photo } }
}
