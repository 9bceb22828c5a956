import { getSopList } from '@/api/order'
import type { SopQuery, SopTask } from '@/api/records/sop'
import { useLoad, type Load } from '@/lib/load'
import { now } from '@/lib/time'
import type { Page } from '@/platform/pages'
import { orLastSeen } from '@/session/lastSeen'

/** Steps with the moment when they were asked for: photos that arrived later aren't among them yet. */
export interface AskedSteps {
  tasks: SopTask[]
  since: number
}

/**
 * The steps of an order as the server has them, kept up to date while the user looks at them. The first `load` is
 * the page's own.
 */
export function useOrderSteps(
  page: Pick<Page, 'onShow' | 'onHide' | 'onRenewed' | 'on'>,
  query: () => SopQuery,
): Load<AskedSteps> {
  const steps: Load<AskedSteps> = useLoad(
    () => {
      const since = now()
      const asked = query()
      return orLastSeen(
        `steps ${JSON.stringify(asked)}`,
        async () => {
          const answer = await getSopList(asked)
          return { ...answer, data: { tasks: answer.data ?? [], since } }
        },
        (last) => !steps.data && !!(steps.data = last),
      )
    },
    { now: false },
  )

  let seen = false
  let inSight = false
  page.onShow(() => {
    if (seen) void steps.load()
    seen = inSight = true
  })
  page.onHide(() => (inSight = false))
  page.onRenewed(() => void steps.load())
  // Under the camera the photos need the line for themselves.
  page.on('sop_upload_result', () => inSight && void steps.load())
  return steps
}
