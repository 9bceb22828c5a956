import type { TaskCard } from '@/api/records/sop'
import { open } from '@/platform/pages'
import type { StepsGiven } from './declarations'
import { PAGES, REVIEWS, wayIn } from './steps'

/**
 * Opens an order's classic steps: at the first open one for who works them; else what was handed in, or the template
 * as long as nothing was.
 */
export function openClassicSteps(
  order: Omit<StepsGiven, 'disabled' | 'step' | 'ishowExitFlag'> & { ishowExitFlag?: boolean },
  steps: NonNullable<TaskCard['classicSteps']>,
  canEdit: boolean,
): void {
  const way = wayIn(steps, canEdit)
  const { orderCode, businessCategoryCode, workOrderCode, operatorId, id, ishowExitFlag } = order
  const given = { orderCode, businessCategoryCode, workOrderCode, operatorId, id, ishowExitFlag }
  if (way.look === 'review') return void open(REVIEWS[way.type], { ...given, disabled: true })
  open(PAGES[steps[way.step]!.templateTaskType], {
    ...given,
    disabled: way.look === 'preview',
    step: way.step,
    showCount: 1,
  })
}
