import { signOutCheck } from '@/api/attendance'
import { showModal, showOnlyText } from '@/platform/feedback'

/**
 * Whether the user may sign out of a work order now. If he signed in only a short time ago, he is asked first; the
 * server decides how short.
 */
export async function checkSignOverTenMinutes({
  workOrderCode,
}: {
  workOrderCode: string
}): Promise<boolean> {
  const answer = await signOutCheck({ workOrderCode }, { quiet: true }).catch(() => undefined)
  // Without an answer the log can be written all the same: the sign-out itself waits for the network.
  if (!answer) return true
  if (!answer.ok) showOnlyText(answer.message || '操作失败')
  if (!answer.ok || !answer.data) return answer.ok
  const { confirm } = await showModal({
    title: '签退异常提醒',
    content: '本次签退距离签到小于10分钟，请确认是否签退?',
    confirmText: '继续签退',
    cancelText: '取消',
    closable: true,
  })
  return confirm
}
