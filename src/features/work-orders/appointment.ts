/*
 * Takes a tap on "预约" either to a hint or to the appointment page, or leaves it to the caller. The
 * checks run in order and the first match ends the matter; `true` comes back only when no hint was
 * shown and no page opened.
 */
import { date, now } from '@/lib/time'
import { emit } from '@/platform/events'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import type { OpenOrder } from './order'
import { cancelled } from './start'

/** "预约": answers true where the work is overdue, and its new time has to be applied for instead. */
export function submitYY(order: OpenOrder): boolean {
  const record = order.dataModel!
  if (!order.isShowCZ) showOnlyText(cancelled)
  else if (!order.isFinish) showOnlyText('预约前必须看完学习视频')
  else if (order.firstTaskName === '维护' && !order.overTimeFlag) return true
  else
    open(
      'pages/page/suborder/serviceManagement/appointmentWorkOrder',
      { orderCode: order.orderCode },
      {
        // The data goes out by event once the page has opened. Visit times that aren't set become
        // empty texts, so `date` isn't called for them.
        success: () =>
          emit('getAppoinmentData', {
            detail: record,
            timeYQYMDSt: date(now()),
            timeYQYMD: record.actualVisitTime ? date(record.actualVisitTime) : '',
            actualVisitTime: '',
            contact: record.contact,
            contactTel: record.contactTel,
            timeSM: record.needVisitTime ? date(record.needVisitTime) : '',
          }),
      },
    )
  return false
}
