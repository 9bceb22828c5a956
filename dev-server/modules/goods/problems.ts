/*
 * Stores the faults that users report for an order's products, and lists them for one work order
 * or for the whole order. A submission first passes its checks, then joins the collection, and
 * last is told to the order's work and to the senders. The list reads the same collection, but
 * answers picture addresses and names instead of file codes and user ids.
 */
import type { NewProductProblem } from '../../../src/api/records/product'
import { problemList, problemSubmit } from '../../../src/api/goods'
import { now } from '../../clock'
import { on, refuse } from '../../on'
import { collection } from '../../store'
import { who } from '../../who'
import { downloadAddress, storedFiles } from '../files'
import { tellOrder } from '../orders/announced'
import { isOpen, stateName } from '../orders/model'
import { reasonOf } from '../orders/results'
import { problemTold } from '../orders/work'
import { isPast, orderFor, orderToReport, wasThere, workOrderFor, workOrders } from '../workorders/model'

interface Problem extends NewProductProblem {
  id: string
  userId: string
  time: number
}

/** The reported faults of products. */
export const problems = collection<Problem>('productProblems')

/** The problems of a work order, or of a whole service order; the newest first. */
on(problemList, ({ data, user, role, origin }) => {
  const asked = data as { orderCode?: string; workOrderCode?: string }
  const work = workOrders.find((one) => one.workOrderCode === asked.workOrderCode)
  // The work order's own order code wins over the one in the request.
  const orderCode = work?.orderCode ?? asked.orderCode ?? ''
  const isOff = isPast(user, orderCode, role)
  // For somebody who is off, both lookups are skipped, and the filter below leaves only his own
  // problems.
  if (!isOff && asked.workOrderCode) workOrderFor(user, asked.workOrderCode, role)
  else if (!isOff) orderFor(user, orderCode, role)
  return problems
    .filter((one) => (work ? one.workOrderCode === work.workOrderCode : one.orderCode === orderCode))
    .filter((one) => !isOff || one.userId === user.id)
    .sort((a, b) => b.time - a.time)
    .map(({ userId, pictureList, ...problem }) => ({
      ...problem,
      reasonName: reasonOf(10, problem.reasonId)?.label ?? '',
      createdBy: who(userId)?.name ?? '',
      pictureList: pictureList.map((code) => ({ url: origin + downloadAddress(code) })),
    }))
})

const LCD = 10

on(problemSubmit, ({ data, user, role }) => {
  const order = orderToReport(user, data.orderCode, role)
  const { workOrderCode } = data
  // The work order is optional, but if given it must belong to the same order, because the list is
  // filtered by this code.
  if (
    workOrderCode &&
    !workOrders.find((one) => one.workOrderCode === workOrderCode && one.orderCode === order.orderCode)
  )
    refuse('工单不属于该订单')
  // What somebody has seen at the site counts, though his phone may have had no network until the order was over.
  if (!isOpen(order) && !wasThere(order.orderCode, user.id)) refuse(`订单${stateName(order)}，不能再反馈问题`)
  if (data.productType === LCD && !data.itemSerial) refuse('请添加序列号')
  // The list looks up the label in the same group 10, so a reason accepted here can be named
  // there.
  if (!reasonOf(10, data.reasonId)) refuse('请选择问题选项')
  if (!data.description) refuse('请输入备注说明')
  if (data.pictureList.some((code) => !storedFiles.get(code))) refuse('照片文件不存在，请重新上传')
  // The user and the time follow the spread, so they replace fields of the same name in the
  // request.
  problems.add({ ...data, userId: user.id, time: now() } as Problem)
  problemTold(order)
  const { productName, productModel, description } = data
  tellOrder(order, {
    title: '现场产品问题',
    what: `${user.name}反馈${productName || productModel}：${description}`,
    to: 'senders',
  })
})
