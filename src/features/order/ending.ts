import { getIsEvent, queryEvaluationByOrderCode, workOrderAppraise } from '@/api/workorders'
import { TASK } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { storage } from '@/platform/storage'

/** "event": the order belonged to an event; "rating": the customer can rate the work. */
export type Next = 'event' | 'rating' | 'nothing'

/** Finds out what follows the end of a work order. Errors aren't shown: the order has ended all the same. */
export async function afterEnd(codes: { orderCode: string; workOrderCode: string }): Promise<Next> {
  const { orderCode } = codes
  const quiet = { quiet: true }
  const event = await getIsEvent({ orderCode }, quiet).catch(() => undefined)
  if (event?.data) return 'event'
  const wanted = await queryEvaluationByOrderCode({ orderCode }, quiet).catch(() => undefined)
  if (wanted?.ok && Number(wanted.data) !== 1) return 'nothing'
  const rated = await workOrderAppraise(codes, quiet).catch(() => undefined)
  return rated?.ok && rated.data ? 'nothing' : 'rating'
}

const answered = () => storage.get('goBackFrom') ?? []

/** Whether the question "请问现场是否更换备件" is due. It is asked once for each order, until that ends. */
export const wantsParts = ({ lumengProject, taskType, zkOrderType, orderCode }: WorkOrderDetail) =>
  lumengProject && taskType === TASK.maintain && zkOrderType === '维修' && !answered().includes(orderCode)

/** Notes that the user has answered whether spare parts were used: he registered some, or there were none. */
export function partsAnswered(orderCode: string): void {
  storage.set('goBackFrom', [...new Set([...answered(), orderCode])])
}

export const forgetParts = (orderCode: string) =>
  storage.set(
    'goBackFrom',
    answered().filter((code) => code !== orderCode),
  )
