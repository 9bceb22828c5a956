/*
 * Opens an order's template task in the form that its card calls for, and prefetches classic
 * steps.
 */
import { KIND, type TaskCard } from '@/api/records/sop'
import { openPoints, openSteps, type ShownOrder, type TaskPages } from '@/features/order'
import { openClassicSteps } from './open'

/** Opens the work itself: classic steps, points, or steps with photos. */
function openTemplate(order: ShownOrder, card: TaskCard): void {
  const { classicSteps: steps } = card
  // Classic steps take precedence over points, and can be edited only from a work order that
  // allows it.
  if (steps) openClassicSteps(order, steps, order.of === 'work' && order.canEdit)
  else if (card.pointTaskType === 1) openPoints(order, card)
  else openSteps(order, KIND.template)
}

async function fetchTemplate({ orderCode, workOrderCode }: ShownOrder, { classicSteps }: TaskCard) {
  if (!classicSteps) return
  const { fetchClassicSteps } = await import('./loadStep')
  // A failed prefetch is dropped, so it never rejects for the caller.
  await fetchClassicSteps({ orderCode, workOrderCode }).catch(() => {})
}

export default {
  [KIND.template]: { work: openTemplate, service: openTemplate, ahead: fetchTemplate },
} satisfies TaskPages
