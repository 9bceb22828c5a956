/*
 * Decides what a tap on the button leads to: a message, an answer for the caller, or the
 * appointment page, which gets the order's data by an event.
 */
import { date } from '@/lib/date'
import { now } from '@/lib/time'
import { emit } from '@/platform/events'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import type { ShownOrder } from './shown'
import { barredBy } from './start'

/**
 * Zero counts as no time, just like null, and gives an empty text.
 */
const written = (time: number | null | undefined) => (time ? date(time) : '')

/** The "预约" button. Answers true where the work is overdue: then the user has to apply for a new time instead. */
export function submitYY(order: ShownOrder): boolean {
  const record = order.dataModel!
  const work = order.of === 'work'
  const barred = barredBy(order)
  // The order of the branches counts: a barred order shows its reason before videos or deadline
  // are looked at.
  if (barred) showOnlyText(barred)
  else if (work && !order.isFinish) showOnlyText('预约前必须看完学习视频')
  else if (order.firstTaskName === '维护' && !order.overTimeFlag) return true
  else
    open(
      'pages/page/suborder/serviceManagement/appointmentWorkOrder',
      { orderCode: order.orderCode },
      {
        // Waits for `success`, so nothing is sent if the page doesn't open.
        success: () =>
          emit('getAppoinmentData', {
            detail: record,
            timeYQYMDSt: date(now()),
            timeYQYMD: written(order.dueTime),
            actualVisitTime: work ? '' : written(record.needVisitTime),
            contact: record.contact,
            contactTel: record.contactTel,
            timeSM: written(record.needVisitTime),
          }),
      },
    )
  return false
}
