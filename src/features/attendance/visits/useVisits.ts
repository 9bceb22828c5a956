import { date } from '@/lib/date'
import { DAY, now } from '@/lib/time'
import { shallowRef } from 'vue'
import type { SignLog } from '@/api/records/attendance'
import { newsignLog } from '@/api/attendance'
import { usePagedList } from '@/ui/pagedList'
import { rowsOf, type VisitRow } from '@/features/order'

/** One day, or a range of days; empty texts mean all days. */
export type Days = { signDate: string } | { startTime: string; endTime: string }

/** Before the first order. The server wants both ends of a period. */
const FIRST_DAY = '2000-01-01'
/** The number of days with sign-ins that each further request loads. The first one loads two weeks at most. */
const DAYS = 10

/**
 * Loads the sign-ins at an order's site, the newest first. A long order has thousands of them, so earlier days are
 * loaded as the user scrolls.
 */
export function useVisits(
  orderCode: string,
  /** Empty means everybody. */
  engineerId: () => string[],
  chosen: () => Days,
  /** The days with sign-ins; undefined until they are known. */
  signDates: () => string[] | undefined,
) {
  /** The people who have never signed in. */
  const absent = shallowRef<SignLog['unSignUserList']>([])
  let rows: VisitRow[] = []
  /** The first day that has been requested; "" when there are no earlier ones. */
  let from = ''
  let newest = 0

  function first(): Days {
    const days = chosen()
    const all = 'startTime' in days && !days.startTime
    from = all ? date(now() - 14 * DAY, 'yyyy-MM-dd') : ''
    return all ? { startTime: from, endTime: date(now(), 'yyyy-MM-dd') } : days
  }
  /** The next range of earlier days; undefined if everything has been requested. */
  function earlier(): Days | undefined {
    if (!from) return undefined
    const before = signDates()
      ?.filter((day) => day < from)
      .sort()
    if (before && !before.length) return undefined
    const dayBefore = date(Date.parse(`${from}T12:00`) - DAY, 'yyyy-MM-dd')
    return { startTime: (before?.length ?? 0) > DAYS ? before!.at(-DAYS)! : FIRST_DAY, endTime: dayBefore }
  }

  const visits = usePagedList<VisitRow>(
    async (page, size) => {
      const mine = page === 1 ? ++newest : newest
      let next = page === 1 ? first() : undefined
      if (page === 1) rows = []
      while (next || (rows.length < page * size && (next = earlier()))) {
        const reply = await newsignLog({ orderCode, engineerId: engineerId(), ...next })
        if (!reply.ok) return { ...reply, data: null }
        // The filter has changed meanwhile, so this answer is dropped.
        if (mine !== newest) return { ok: true, data: [] }
        rows = [...rows, ...rowsOf(reply.data)]
        absent.value = reply.data.unSignUserList
        if (from && 'startTime' in next) from = next.startTime === FIRST_DAY ? '' : next.startTime
        next = undefined
      }
      const list = rows.slice((page - 1) * size, page * size)
      return { ok: true, data: { list, total: rows.length + (earlier() ? 1 : 0) } }
    },
    { size: 20 },
  )
  return { visits, absent }
}
