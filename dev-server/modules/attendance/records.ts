import { collection } from '../../store'

/** A visit of one person to a site: sign-in and sign-out. */
export interface Visit {
  id: string
  workOrderCode: string
  orderCode: string
  userId: string
  in: Stamp
  out: Stamp | null
  /** The file codes of the group photo and of the helmet check's picture. */
  safetyPicture: string
  aiSafetyPicture: string
  aiQualified: string
  /** The log that was written at the sign-out. */
  logId: string
  /** The maker's check of the group photo. */
  judged?: { time: number; passed: boolean; reason: string }
}

/** Time and place; the coordinates are missing if the phone had no position. */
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
