import { open } from '@/platform/pages'

/** The highest state of a project whose work hasn't begun. */
const LAST_BEFORE = 50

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
  if (Number(flowOrderState) > LAST_BEFORE)
    open('pages/page/suborder/projectManage/projectDetail', { taskNo: orderCode, networkNo })
  else open('pages/page/suborder/projectServiceOrder/projectServiceOrderDetail', { orderCode, networkNo })
}
