/*
 * Passes the finished request on to the endpoint unchanged; nothing is looked up or added before
 * sending.
 */
import { projectOrderFeedback } from '@/api/changes'
import type { NewProjectProblem } from '@/api/records/order'
import type { ReportKind } from '@/features/order'

/** A problem with an order's schedule. */
export default {
  send: ({ request }, options) => projectOrderFeedback(request, options),
} satisfies ReportKind<object, NewProjectProblem>
