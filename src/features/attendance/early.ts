import { signOutCheck } from '@/api/attendance'
import { showModal } from '@/platform/feedback'

/**
 * Whether the user may sign out of a work order now. Who has only just signed in is asked whether he means it;
 * how soon is too soon, the server says.
 */
export async function checkSignOverTenMinutes({
  workOrderCode,
}: {
  workOrderCode: string
}): Promise<boolean> {
  const { ok, data: early } = await signOutCheck({ workOrderCode })
  if (!ok || !early) return ok
  const { confirm } = await showModal({
    title: '签退异常提醒',
    content: '本次签退距离签到小于10分钟，请确认是否签退?',
    confirmText: '继续签退',
    cancelText: '取消',
    closable: true,
  })
  return confirm
}
