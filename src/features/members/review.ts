import { REVIEW } from '@/api/records/member'
import { auditingStatusTrans } from '@/lib/orders/status'

/** How an application stands, in a word; nothing for what the app doesn't know. */
export const reviewName = ({ auditingStatus }: { auditingStatus: number }): string =>
  auditingStatusTrans(auditingStatus) ?? ''

export const waitsForReview = ({ auditingStatus }: { auditingStatus: number }): boolean =>
  Number(auditingStatus) === REVIEW.waiting
