import { getFeedbackList } from '@/api/changes'
import type { CallOptions } from '@/api/endpoint'
import { problemList } from '@/api/goods'
import { isOfProject } from '@/api/records/order'
import { reasonList } from '@/api/orders'
import { DAY } from '@/lib/time'
import { isFresh, orCached } from '@/session/cache'
import type { ShownOrder } from './shown'

/** Chain stores report problems on a page of their own. */
export const ofChain = (order: ShownOrder) => {
  const { secondBizName, secondBusinessCategoryCode, bizRelationId } = order.dataModel ?? {}
  const chained = Number(secondBusinessCategoryCode) === 2000
  if (order.of === 'service')
    return isOfProject(order.businessCategoryCode) && (chained || Number(bizRelationId) === 505)
  return chained || ['连锁项目', '晴川服务'].includes(secondBizName ?? '')
}

/** The work order whose problems are loaded; without one, those of the whole service order are. */
export interface ProblemCodes {
  orderCode: string
  workOrderCode?: string
}

/** Loads the reported product faults. */
export async function loadProductProblems({ orderCode, workOrderCode }: ProblemCodes, options?: CallOptions) {
  const reply = await problemList(workOrderCode ? { workOrderCode } : { orderCode }, options)
  return { ...reply, data: reply.data ?? [] }
}
/** The cache key. */
export const productProblemsSeen = ({ orderCode, workOrderCode }: ProblemCodes): string =>
  `productProblems ${workOrderCode || orderCode}`

/** Loads the reasons that a user can choose for a product's problem. */
export async function loadProblemReasons() {
  const reply = await reasonList({ businessSceneCode: 10 }, { quiet: true })
  return { ...reply, data: (reply.data ?? []).map(({ label, value }) => ({ label, value: String(value) })) }
}
export const problemReasonsSeen = 'problemReasons'

/** Loads the reported problems with an order's schedule. */
export async function loadScheduleProblems(orderCode: string, options?: CallOptions) {
  const reply = await getFeedbackList({ orderCode }, options)
  return { ...reply, data: reply.data ?? [] }
}
export const scheduleProblemsSeen = (orderCode: string): string => `scheduleProblems ${orderCode}`

/** Prefetches the list behind "服务问题反馈", for sites without a signal. */
export async function fetchProblems(order: ShownOrder): Promise<void> {
  const { orderCode } = order
  const quiet = { quiet: true }
  const none = () => false
  if (ofChain(order))
    await orCached(scheduleProblemsSeen(orderCode), () => loadScheduleProblems(orderCode, quiet), none)
  else await orCached(productProblemsSeen(order), () => loadProductProblems(order, quiet), none)
  if (!isFresh(problemReasonsSeen, DAY)) await orCached(problemReasonsSeen, loadProblemReasons, none)
}
