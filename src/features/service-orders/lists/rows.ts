import { LISTED } from '@/api/records/states'
import { TASK, isOfProject } from '@/api/records/order'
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
  const { needVisitTime, confirmVisitTime, needCompletionTime, actualCompletionTime } = row
  const state = row.orderQueryState
  const say = (label: string, time: number | null) => ({ label, time: time ? sayTime(time) : '暂无' })
  if (support && row.orderTaskNameList?.[0] === '支持' && state !== LISTED.over)
    return say('要求完成时间', needCompletionTime)
  switch (state) {
    case LISTED.open:
      return undefined
    case LISTED.toSign: {
      return say(
        '要求上门时间',
        (isOfProject(row.businessCategoryCode) && needVisitTime) || needCompletionTime,
      )
    }
    case LISTED.toDispatch:
    case LISTED.toVisit:
      return say('确认上门时间', confirmVisitTime)
    case LISTED.working:
    case LISTED.toFeedback:
      return say('要求完成时间', needCompletionTime)
    default:
      return say('实际完成时间', actualCompletionTime)
  }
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
