import { queryServiceOrder } from '@/api/im'
import { withLoading } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'

/** The highest state of a project whose work hasn't begun yet. */
const LAST_BEFORE = 50

/** Opens a project: it has one page for its provider before the work begins, and another one from then on. */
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

/** Opens an order on the page where this user works on it: the work order's, or the service order's. */
export async function openByCode(taskNo: string): Promise<void> {
  if (!taskNo) return
  const { ok, data } = await withLoading('', () => queryServiceOrder({ taskNo }))
  if (!ok) return
  if (data.project) return openProject({ orderCode: taskNo, ...data.project })
  const businessCategoryCode = data.businessCategoryCode
  if (data.isWork)
    open('pages/page/suborder/list/serviceDetails', {
      id: data.taskNo,
      orderCode: taskNo,
      businessCategoryCode,
      operatorId: session.user.id,
    })
  else
    open('pages/page/suborder/serviceManagement/serviceManagementDetails', {
      orderCode: data.taskNo,
      businessCategoryCode,
      ShowExit: data.exitQualityFlag ? '离场质检' : '',
    })
}
