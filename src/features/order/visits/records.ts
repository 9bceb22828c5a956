import type { SignLog, SignRecord } from '@/api/records/attendance'

/** A visit to a site: a sign-in and the sign-out after it. Either may be missing. */
export interface VisitRecord {
  workOrderCode: string
  /** How long the work order was worked on that day. */
  workHour?: string
  userName: string
  signInTime?: number | string
  detailAddressIn?: string
  safetyPicture?: { url: string; thumbnailUrl: string }
  signOutTime?: number | string
  detailAddressOut?: string
  /** The id of the log that was written at the sign-out. */
  logId?: string
}

/** A row of the visits; the first row of each day has its date. */
export interface VisitRow {
  id: string
  signDate?: string
  record: VisitRecord
}

/** A sign-out belongs to the last sign-in of the same person. If there are several, the last one counts. */
function pairsOf(stamps: SignRecord[]): { in?: SignRecord; out?: SignRecord }[] {
  const pairs: { in?: SignRecord; out?: SignRecord }[] = []
  for (const stamp of stamps) {
    const own = pairs.findLast((pair) => (pair.in ?? pair.out)!.userName === stamp.userName)
    if (Number(stamp.signStatus) === 1) pairs.push({ in: stamp })
    else if (own) own.out = stamp
    else pairs.push({ out: stamp })
  }
  return pairs
}

/** The days of a sign-in list as flat rows, so that a long list can be rendered in parts. */
export const rowsOf = ({ orderSignInList }: Pick<SignLog, 'orderSignInList'>): VisitRow[] =>
  orderSignInList.flatMap(({ signDate, workOrderSignInList }) =>
    workOrderSignInList
      .flatMap(({ id, workOrderCode, workHour, signInVOList }) =>
        pairsOf(signInVOList).map((pair, index) => ({
          id: `${signDate} ${id} ${index}`,
          record: {
            workOrderCode,
            workHour,
            userName: (pair.in ?? pair.out)!.userName,
            signInTime: pair.in?.signInTime,
            detailAddressIn: pair.in?.detailAddressIn,
            safetyPicture: pair.in?.safetyPicture,
            signOutTime: pair.out?.signInTime,
            detailAddressOut: pair.out?.detailAddressIn,
            logId: pair.out?.logId,
          },
        })),
      )
      .map((row, index) => (index ? row : { ...row, signDate })),
  )
