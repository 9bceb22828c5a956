import { TASK } from '@/api/records/order'
import { KIND } from '@/api/records/sop'
import { open } from '@/platform/pages'
import type { OpenOrder } from '@/features/order'

/** Whether the order's steps of this kind are finished; true if there are none. */
function finished({ taskDetailedArray }: OpenOrder, kind: string): boolean {
  const card = taskDetailedArray.find(({ taskType }) => taskType === kind)
  return !card || card.isFinish
}

/** Opens the daily log, with which the engineer signs out. */
export function goSigOut(order: OpenOrder): void {
  const record = order.dataModel!
  const install = record.taskType === TASK.install
  const hasSteps = order.taskDetailedArray.some(({ taskType }) =>
    ([KIND.before, KIND.template] as string[]).includes(taskType),
  )
  open('pages/page/suborder/list/addlog', {
    orderCode: order.orderCode,
    workOrderCode: record.workOrderCode,
    operatorId: order.operatorId,
    id: order.id,
    businessCategoryCode: order.businessCategoryCode,
    ishowExitFlag: order.ishowExitFlag,
    prepareFinish: install && hasSteps && finished(order, KIND.before),
    implementFinish: install && hasSteps && finished(order, KIND.template),
    qualityInspection: record.qualityInspection,
    projectCode: record.projectCode,
  })
}
