import type { WorkOrderDetail } from '@/api/records/workOrder'
import type { BadgeOrder } from './declarations'

/** What a badge says of an order. Some customers want the engineer to come under another title than the maker's. */
export function badgeOf({ projectName = '', networkName = '', tags }: Partial<WorkOrderDetail>): BadgeOrder {
  const asked = tags?.find(({ itemName }) => itemName === '身份信息要求')
  const other = asked?.items?.some(({ value }) => value === '其他身份')
  return { projectName, networkName, identity: (other && asked?.customValue) || '' }
}
