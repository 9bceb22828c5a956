import { REVIEW } from '@/api/records/member'
import { auditingStatusTrans } from '@/lib/orders/status'

/** The name of an application's state; "" for an unknown one. */
export const reviewName = ({ auditingStatus }: { auditingStatus: number }): string =>
  auditingStatusTrans(auditingStatus) ?? ''

export const waitsForReview = ({ auditingStatus }: { auditingStatus: number }): boolean =>
  Number(auditingStatus) === REVIEW.waiting
