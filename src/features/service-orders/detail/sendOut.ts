/*
 * Both functions open the same dispatch form, one for a new work order and one to change an
 * existing one. They read the order's loaded record, so `dataModel` must be set before either is
 * called. The record holds times in milliseconds, and the form takes texts.
 */
import type { DispatchedWork } from '@/api/records/serviceOrder'
import { barredBy } from '@/features/order'
import { date } from '@/lib/date'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import type { OpenServiceOrder } from './order'

/**
 * Null, undefined and 0 all become an empty text.
 */
const written = (time: number | null | undefined) => (time ? date(time) : '')

/** Opens the form for a new work order: "派工", or "+ 继续派工" if there is one already. */
export function sendOut(order: OpenServiceOrder): void {
  // A reason from `barredBy` is shown as a message and the form stays closed.
  const barred = barredBy(order)
  if (barred) return showOnlyText(barred)
  const { orderCode, dataModel } = order
  const { id, confirmVisitTime, needCompletionTime, firstBizId, secondBizId, supplierId, orderDes } =
    dataModel!
  // The form's `actualVisitTime` is the deadline, so it gets `needCompletionTime`; its
  // `needVisitTime` gets the confirmed visit.
  open('pages/page/suborder/serviceManagement/dispatch', {
    id,
    orderCode,
    firstBizId,
    secondBizId,
    supplierId,
    workDes: orderDes,
    needVisitTime: written(confirmVisitTime),
    actualVisitTime: written(needCompletionTime),
  })
}

/** "修改任务": opens the form for changing a work order. */
export function changeWork({ orderCode, dataModel }: OpenServiceOrder, work: DispatchedWork): void {
  const { confirmVisitTime, firstBizId, secondBizId, supplierId } = dataModel!
  // This `id` is the work order's, whereas `sendOut` passes the order's.
  const { id, workOrderCode, operatorId, operatiorName, operatiorPhone, operatiorIdCard } = work
  const { workDes, workStatus, actualVisitTime, attends, isSign } = work
  open('pages/page/suborder/serviceManagement/dispatch', {
    editTask: 1,
    id,
    workOrderCode,
    orderCode,
    firstBizId,
    secondBizId,
    supplierId,
    operatorId,
    operatiorName,
    operatiorPhone,
    operatiorIdCard,
    isSign,
    attends,
    workDes,
    workStatus,
    actualVisitTime,
    needVisitTime: written(confirmVisitTime),
  })
}
