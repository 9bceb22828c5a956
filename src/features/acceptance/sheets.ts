import type { AcceptanceItem } from '@/api/records/acceptance'
import { TASK } from '@/api/records/order'

/** The main sheet of each kind of work. It has an explanation, and its photos have no watermark. */
const SHEETS: Partial<Record<string, string>> = {
  [TASK.survey]: '勘测表',
  [TASK.install]: '项目验收单',
  [TASK.maintain]: '维护服务单',
  [TASK.support]: '验收资料',
}

export const isSheet = (
  taskType = '',
  { feedbackTemplateType }: Pick<AcceptanceItem, 'feedbackTemplateType'>,
) => !!feedbackTemplateType && SHEETS[taskType] === feedbackTemplateType

/** Whether photos of an item can have a watermark. */
export const takesWatermark = (taskType: string | undefined, item: AcceptanceItem): boolean =>
  !item.contentType || !taskType || (taskType in SHEETS && !isSheet(taskType, item))
