import { LISTED } from '@/api/records/states'
import { serviceTime } from '@/api/records/cardTimes'
import { TASK } from '@/api/records/order'
import type { ServiceOrderItem } from '@/api/records/serviceOrder'
import { sayTime } from '@/lib/day'
import { open } from '@/platform/pages'
import { openProject, sketchService } from '@/features/order'

const EXIT_CHECK = '离场质检'

/**
 * The next relevant time for a provider. Open support orders have none on the tab; `support` is set on the pages that
 * the workbench opens, which show it.
 */
export function timeOf(row: ServiceOrderItem, support = false): { label: string; time: string } | undefined {
  const { orderQueryState: state, orderTaskNameList, needCompletionTime } = row
  if (!support && state === LISTED.open) return undefined
  const asksEnd = support && orderTaskNameList?.[0] === '支持' && state !== LISTED.over
  const { label, time } = asksEnd ? { label: '要求完成时间', time: needCompletionTime } : serviceTime(row)
  return { label, time: time ? sayTime(time) : '暂无' }
}

/** Opens an order from its row. Child projects have pages of their own, which depend on their state. */
export function openServiceOrder(row: ServiceOrderItem): void {
  const { orderCode, networkNo, businessCategoryCode, flowOrderState } = row
  if (String(row.taskType) !== TASK.project) {
    sketchService(row)
    open('pages/page/suborder/serviceManagement/serviceManagementDetails', {
      orderCode,
      businessCategoryCode,
      ShowExit: row.orderTaskNameList?.includes(EXIT_CHECK) ? EXIT_CHECK : '1',
    })
  } else openProject({ orderCode, networkNo, flowOrderState })
}
