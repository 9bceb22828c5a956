import { openServiceConsult, talkTo } from '@/features/im'
import { emit } from '@/platform/events'
import { qx_actionReport } from '@/session'
import type { Partner } from './contact'
import type { ShownOrder } from './shown'

/** The chats that begin on an order's page. */

/** Opens the chat with the person who answers for the order. */
export function makeIM({ of, orderCode, workOrderCode }: ShownOrder, { account }: Partner): void {
  qx_actionReport({
    eventName: '联系PM',
    ...(of === 'work'
      ? { page: '工单详情页', element: '项目经理', ext: { orderCode, workOrderCode } }
      : { page: '服务单详情页', element: '项目经理按钮', ext: { orderCode } }),
  })
  void talkTo(account, orderCode)
}

/** Opens the chat with the person who bound the device that watches the site. */
export function chatWithBinder({ bindDevicesInfo, orderCode }: ShownOrder): void {
  if (bindDevicesInfo) void talkTo(bindDevicesInfo.bindUserNotes, orderCode)
}

/** "技术咨询": opens the chat of the order's own team, else of the duty desk, which is sent the order. */
export async function consult({ orderCode, dataModel }: ShownOrder): Promise<void> {
  const { consultTid = '', dutyAccount = '' } = dataModel!
  const sendCard = (sessionId: string) =>
    void setTimeout(() => emit('customEvent', { orderCode, sessionId }), 2000)
  await openServiceConsult(consultTid, '', dutyAccount, sendCard)
}
