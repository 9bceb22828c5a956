import { FLOW } from '@/api/records/project'
import { open } from '@/platform/pages'

/** A project has two pages: one for its provider before its work begins, and one from then on. */
export function openProject({
  orderCode,
  networkNo,
  flowOrderState = 0,
}: {
  orderCode: string
  networkNo: string
  flowOrderState?: number | string
}): void {
  if (Number(flowOrderState) >= FLOW.working)
    open('pages/page/suborder/projectManage/projectDetail', { taskNo: orderCode, networkNo })
  else open('pages/page/suborder/projectServiceOrder/projectServiceOrderDetail', { orderCode, networkNo })
}
