import { LISTED } from '@/api/records/states'
import { serviceTime } from '@/api/records/cardTimes'
import { TASK } from '@/api/records/order'
import type { ServiceOrderItem } from '@/api/records/serviceOrder'
import { sayTime } from '@/lib/day'
import { open } from '@/platform/pages'
import { openProject, sketchService } from '@/features/order'

const EXIT_CHECK = '离场质检'

/**
 * The time that counts next for a provider. Open support orders have none in his tab; on the pages that the
 * workbench opens, `support` asks for it.
 */
export function timeOf(row: ServiceOrderItem, support = false): { label: string; time: string } | undefined {
  const { orderQueryState: state, orderTaskNameList, needCompletionTime } = row
  if (!support && state === LISTED.open) return undefined
  const asksEnd = support && orderTaskNameList?.[0] === '支持' && state !== LISTED.over
  const { label, time } = asksEnd ? { label: '要求完成时间', time: needCompletionTime } : serviceTime(row)
  return { label, time: time ? sayTime(time) : '暂无' }
}

/** Child projects have pages of their own, another one before their work begins. */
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
