import { openServiceConsult, talkTo } from '@/features/im'
import { emit } from '@/platform/events'
import { qx_actionReport } from '@/session'
import type { Partner } from './contact'
import type { ShownOrder } from './shown'

/** The chats that begin on an order's page. */

/** With whoever answers for the order. */
export function makeIM({ of, orderCode, workOrderCode }: ShownOrder, { account }: Partner): void {
  qx_actionReport({
    eventName: '联系PM',
    ...(of === 'work'
      ? { page: '工单详情页', element: '项目经理', ext: { orderCode, workOrderCode } }
      : { page: '服务单详情页', element: '项目经理按钮', ext: { orderCode } }),
  })
  void talkTo(account, orderCode)
}

/** With whoever bound the device that watches the site. */
export function chatWithBinder({ bindDevicesInfo, orderCode }: ShownOrder): void {
  if (bindDevicesInfo) void talkTo(bindDevicesInfo.bindUserNotes, orderCode)
}

/** "技术咨询": with the order's own team, else with the duty desk, which sees at once which order it is about. */
export async function consult({ orderCode, dataModel }: ShownOrder): Promise<void> {
  const { consultTid = '', dutyAccount = '' } = dataModel!
  const sendCard = (sessionId: string) =>
    void setTimeout(() => emit('customEvent', { orderCode, sessionId }), 2000)
  await openServiceConsult(consultTid, '', dutyAccount, sendCard)
}
