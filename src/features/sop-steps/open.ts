import type { TaskCard } from '@/api/records/sop'
import { open } from '@/platform/pages'
import type { StepsGiven } from './declarations'
import { PAGES, REVIEWS, wayIn } from './steps'

/**
 * Opens an order's classic steps. Whoever may edit them starts at the first unfinished one. Others see what was
 * submitted, or the template if that is nothing yet.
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
