/** The texts of the reminders when an order is opened. */
import { sayTime } from '@/lib/day'
import type { OnlineAcceptance, ReturnReason } from '@/api/records/order'

export interface ReturnNotice {
  title: string
  time: string
  reason: string
}

/** The reasons why an order came back: first the return, then the rejection. */
export function returnNotices(found: ReturnReason | null | undefined): ReturnNotice[] {
  const { orderBackTime, orderBackDes, workOrderRejectTime, workOrderRejectDes } = found ?? {}
  const notice = (title: string, word: string, time?: string, reason?: string): ReturnNotice[] =>
    time
      ? [{ title, time: `${word}时间：${sayTime(time)}`, reason: reason ? `${word}原因：${reason}` : '' }]
      : []
  return [
    ...notice('订单退回提醒', '退回', orderBackTime, orderBackDes),
    ...notice('订单驳回提醒', '驳回', workOrderRejectTime, workOrderRejectDes),
  ]
}

/** The person who arranges the online acceptance: the manager's assistant, if there is one. */
export const arrangerOf = (check: OnlineAcceptance): { name: string; tel: string } =>
  check.projectAssistant
    ? { name: check.projectAssistant, tel: check.projectAssistantTelephone }
    : { name: check.projectManager, tel: check.projectManagerTelephone }
