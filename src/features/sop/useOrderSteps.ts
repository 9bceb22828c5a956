import { onScopeDispose, watch } from 'vue'
import type { SopQuery } from '@/api/records/sop'
import { useLoad, type Load } from '@/lib/load'
import type { Page } from '@/platform/pages'
import { loadSteps, type LoadedSteps } from './loadSteps'
import { checkOf } from './items'

const isChecking = (steps?: LoadedSteps): boolean =>
  !!steps?.tasks.some(({ itemList }) =>
    itemList.some(({ fileList }) => fileList.some((file) => checkOf(file) === '4')),
  )

/** The steps of an order, refreshed while the page is visible. The page itself calls the first `load`. */
export function useOrderSteps(
  page: Pick<Page, 'onShow' | 'onHide' | 'on'>,
  query: () => SopQuery,
): Load<LoadedSteps> {
  const steps: Load<LoadedSteps> = useLoad(
    () => loadSteps(query(), (last) => !steps.data && !!(steps.data = last)),
    { now: false },
  )

  let seen = false
  let inSight = false
  page.onShow(() => {
    if (seen) void steps.load()
    seen = inSight = true
  })
  page.onHide(() => (inSight = false))

  // While the server checks photos, the steps are loaded again from time to time.
  let delay = 3000
  let timer: ReturnType<typeof setTimeout> | undefined
  function askAgain(checking = isChecking(steps.data)) {
    clearTimeout(timer)
    if (!checking) return void (delay = 3000)
    timer = setTimeout(look, delay)
    delay = Math.min(delay * 1.5, 30_000)
  }
  async function look() {
    const before = steps.data
    const answer = inSight && (await loadSteps(query(), () => false, true).catch(() => undefined))
    if (steps.data !== before) return
    if (answer && answer.ok) steps.data = answer.data
    else askAgain()
  }
  watch(
    () => steps.data,
    () => askAgain(),
  )
  onScopeDispose(() => clearTimeout(timer))

  // Not while the camera is open: the photos need the weak connection for themselves.
  page.on('sop_upload_result', () => inSight && void steps.load())
  return steps
}
