import { signOutCheck } from '@/api/attendance'
import { showModal, showOnlyText } from '@/platform/feedback'

/**
 * Whether the user may sign out of a work order now. Who has only just signed in is asked whether he means it;
 * how soon is too soon, the server says.
 */
export async function checkSignOverTenMinutes({
  workOrderCode,
}: {
  workOrderCode: string
}): Promise<boolean> {
  const answer = await signOutCheck({ workOrderCode }, { quiet: true }).catch(() => undefined)
  // The log can be written without a network; signing out waits for it anyway.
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
