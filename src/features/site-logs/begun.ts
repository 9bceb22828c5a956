import { confirmBox } from '@/platform/feedback'
import { open, type QueryOf } from '@/platform/pages'
import { draftOf } from '@/session/drafts'
import type { Reached } from './endDay'

/** Whether the user has begun the log of his day there, and not handed it in. */
export function hasBegunLog(workOrderCode: string): boolean {
  const { items, loggedAt } = draftOf<Reached & { items: string }>('workLog', workOrderCode)
  return !!items && !loggedAt
}

/** Answers whether a work order may end: if the user has begun the log of his day, he is led to it first. */
export async function leavesNoLog(
  query: QueryOf<'pages/page/suborder/list/addlog'> & { workOrderCode: string },
): Promise<boolean> {
  if (!hasBegunLog(query.workOrderCode)) return true
  const { confirm, left } = await confirmBox({
    title: '工作日志还没有提交',
    content: '您写的工作日志还在手机里。完成任务后，也可以从工单页提交。',
    cancelText: '先完成任务',
    confirmText: '去提交',
  })
  if (confirm) open('pages/page/suborder/list/addlog', query)
  return !confirm && !left
}
