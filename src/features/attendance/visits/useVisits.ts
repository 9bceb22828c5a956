import { DAY, date, now } from '@/lib/time'
import { shallowRef } from 'vue'
import type { SignLog } from '@/api/records/attendance'
import { newsignLog } from '@/api/attendance'
import { usePages } from '@/ui/pages'
import { rowsOf, type VisitRow } from '@/features/order'

/** A day, or the first and the last one; empty for all there are. */
export type Days = { signDate: string } | { startTime: string; endTime: string }

/** The first answer holds two weeks at most, each further one so many days on which somebody came. */
const DAYS = 10

/**
 * Who was at an order's site, the newest days first. A long order has thousands of sign-ins: the last days come at
 * once, earlier ones as the user gets there.
 */
export function useVisits(
  orderCode: string,
  /** Nobody named means everybody. */
  engineerId: () => string[],
  chosen: () => Days,
  /** The days on which somebody came, once they are known. */
  signDates: () => string[] | undefined,
) {
  /** Who hasn't signed in at all. */
  const absent = shallowRef<SignLog['unSignUserList']>([])
  let rows: VisitRow[] = []
  /** The first day that was asked for; empty when nothing lies before it. */
  let from = ''
  let newest = 0

  function first(): Days {
    const days = chosen()
    const all = 'startTime' in days && !days.startTime
    from = all ? date(now() - 14 * DAY, 'yyyy-MM-dd') : ''
    return all ? { startTime: from, endTime: '' } : days
  }
  /** Nothing, where all has been asked for. */
  function earlier(): Days | undefined {
    if (!from) return undefined
    const before = signDates()
      ?.filter((day) => day < from)
      .sort()
    if (before && !before.length) return undefined
    const dayBefore = date(Date.parse(`${from}T12:00`) - DAY, 'yyyy-MM-dd')
    return { startTime: (before?.length ?? 0) > DAYS ? before!.at(-DAYS)! : '', endTime: dayBefore }
  }

  const visits = usePages<VisitRow>(
    async (page, size) => {
      const mine = page === 1 ? ++newest : newest
      let next = page === 1 ? first() : undefined
      if (page === 1) rows = []
      while (next || (rows.length < page * size && (next = earlier()))) {
        const reply = await newsignLog({ orderCode, engineerId: engineerId(), ...next })
        if (!reply.ok) return { ...reply, data: null }
        // Something else was chosen meanwhile, and nobody waits for this any more.
        if (mine !== newest) return { ok: true, data: [] }
        rows = [...rows, ...rowsOf(reply.data)]
        absent.value = reply.data.unSignUserList
        if (from && 'startTime' in next) from = next.startTime
        next = undefined
      }
      const list = rows.slice((page - 1) * size, page * size)
      return { ok: true, data: { list, total: rows.length + (earlier() ? 1 : 0) } }
    },
    { size: 20 },
  )
  return { visits, absent }
}
