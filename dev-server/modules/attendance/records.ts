import { collection } from '../../store'

/** One visit of one person: signed in, and signed out again. */
export interface Visit {
  id: string
  workOrderCode: string
  orderCode: string
  userId: string
  in: Stamp
  out: Stamp | null
  /** Attachment codes of the group photo and of the helmet check's picture. */
  safetyPicture: string
  aiSafetyPicture: string
  aiQualified: string
  /** The log written with the sign-out. */
  logId: string
  /** What the maker's people say of the group photo. */
  judged?: { time: number; passed: boolean; reason: string }
}

/** When and where; without coordinates where the phone had no fix. */
export interface Stamp {
  time: number
  latitude: number | null
  longitude: number | null
  address: string
}

export const visits = collection<Visit>('visits')

export const visitsOf = (workOrderCode: string, userId?: string) =>
  visits.filter((one) => one.workOrderCode === workOrderCode && (!userId || one.userId === userId))

export const openVisit = (workOrderCode: string, userId: string) =>
  visits.find((one) => one.workOrderCode === workOrderCode && one.userId === userId && !one.out)
