import type { SopQuery } from '@/api/records/sop'
import { useLoad, type Load } from '@/lib/load'
import type { Page } from '@/platform/pages'
import { askSteps, type AskedSteps } from './askSteps'

/**
 * The steps of an order as the server has them, kept up to date while the user looks at them. The first `load` is
 * the page's own.
 */
export function useOrderSteps(
  page: Pick<Page, 'onShow' | 'onHide' | 'onRenewed' | 'on'>,
  query: () => SopQuery,
): Load<AskedSteps> {
  const steps: Load<AskedSteps> = useLoad(
    () => askSteps(query(), (last) => !steps.data && !!(steps.data = last)),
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
