import { queryOrderProjectByCard } from '@/api/im'
import type { Cards } from '@/api/records/card'
import { qx_sendCustomMessage } from '@/features/im'
import { cusMsgType } from '@/lib/im/message'
import { withLoading } from '@/platform/feedback'
import type { Room } from './room'
import { hanldeMsgServerExtension } from './words'

/** Sends an order as a card into the chat. Answers false if there is no such order; the user has then read why. */
export async function sendOrderCard(room: Room, orderCode: string): Promise<boolean> {
  const { ok, data } = await withLoading('', () => queryOrderProjectByCard({ orderCode }))
  if (!ok) return false
  const card: Cards['orderInfoMsg'] = {
    type: cusMsgType.orderInfoMsg,
    orderCode,
    orderType: data.taskType,
    orderTypeName: data.taskTypeName ?? '',
    projectName: data.projectName ?? '',
    networkName: data.demandNetworkName ?? '',
    orderStatusName: data.orderStatusName ?? '',
    chainParkFlag: data.chainParkFlag ?? '',
  }
  const extension = hanldeMsgServerExtension(room)
  await qx_sendCustomMessage(`【卡片】${orderCode}`, card, room.target, room.kind, {}, extension)
  return true
}
