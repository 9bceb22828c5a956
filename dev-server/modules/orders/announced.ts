import { WORK } from '../../../src/api/records/states'
import { seesPrices, users } from '../../who'
import { tell } from '../notices/messages'
import { workOrdersOf, type WorkOrder } from '../workorders/model'
import { siteOf, type Order } from './model'
import { whenMoved } from './moves'

/** What the people concerned hear when something happens to an order. */

/** Who is told what concerns his provider's orders and money. */
export const bossesOf = ({ supplierId }: Order) =>
  users.filter((one) => one.supplierId === supplierId && seesPrices(one)).map(({ id }) => id)

/** Opens the provider's order. */
const toOrder = ({ orderCode, businessCategoryCode }: Order) => ({
  noticeType: 10,
  orderCode,
  businessCategoryCode,
})

/** Opens the engineer's work order. */
const toWork = ({ id, operatorId }: WorkOrder, { orderCode, businessCategoryCode }: Order) => ({
  noticeType: 13,
  id,
  orderCode,
  businessCategoryCode,
  operatorId,
})

whenMoved('assign', ({ order }) => {
  // Whoever wrote the order himself, or took it from the pool, knows.
  if (order.past || order.orderSource === '120' || order.pool) return
  tell(bossesOf(order), {
    title: `新的${order.taskName}服务单`,
    content: `${siteOf(order).networkName}的服务单待签收，请及时处理。`,
    scene: 90000,
    extCode: order.orderCode,
    push: toOrder(order),
  })
})

/** Who works alone sends himself, and knows. */
const isAlone = (order: Order, id: string) => bossesOf(order).join() === id

/** Who leads a work order, or helps with it, hears that he is needed. */
export function tellSent(work: WorkOrder, order: Order, people = peopleOf(work)): void {
  if (order.past) return
  tell(
    people.filter((id) => !isAlone(order, id)),
    {
      title: `新的${order.taskName}工单`,
      content: `${siteOf(order).networkName}的任务已派给您，请及时查看。`,
      push: toWork(work, order),
    },
  )
}
const peopleOf = ({ operatorId, attendList }: WorkOrder) => [
  operatorId,
  ...attendList.map(({ attendId }) => attendId),
]

whenMoved('dispatch', ({ order, work }) => tellSent(work!, order))

/** Another time, or other words for the work. */
export const tellChanged = (work: WorkOrder, order: Order, what: string) =>
  tell(
    peopleOf(work).filter((id) => !isAlone(order, id)),
    {
      title: '工单有变更',
      content: `${siteOf(order).networkName}的${order.taskName}工单：${what}`,
      push: toWork(work, order),
    },
  )

/** The same for who has sent them. */
export const tellBosses = (order: Order, title: string, what: string) =>
  tell(bossesOf(order), {
    title,
    content: `${siteOf(order).networkName}的服务单：${what}`,
    push: toOrder(order),
  })

/** Both of them. */
export function tellConcerned(order: Order, title: string, what: string): void {
  tellBosses(order, title, what)
  for (const work of workOrdersOf(order.orderCode))
    if (work.workStatus === WORK.open) tellChanged(work, order, what)
}

/** Who was sent to an order hears that he needn't go, or needn't go on. */
export function tellWithdrawn(operatorId: string, order: Order, why: '作废' | '改派'): void {
  if (isAlone(order, operatorId)) return
  const { orderCode } = order
  tell(operatorId, {
    title: `工单已${why}`,
    content: `${siteOf(order).networkName}的${order.taskName}工单已${why}，您无需再上门。`,
    scene: 0,
    extCode: orderCode,
    push: { noticeType: 24, orderCode },
  })
}

whenMoved('dismiss', ({ order, work }) =>
  tell(work!.operatorId, {
    title: '工单被驳回',
    content: `${siteOf(order).networkName}的工单需要继续处理：${work!.dismissed!.reason}`,
    push: toWork(work!, order),
  }),
)

/** The work at the site is done; its result is the provider's to hand in. */
whenMoved('finish', ({ order }) => {
  const works = workOrdersOf(order.orderCode)
  if (order.past || works.some(({ operatorId }) => isAlone(order, operatorId))) return
  tell(bossesOf(order), {
    title: '服务单待反馈',
    content: `${siteOf(order).networkName}的现场工作已完成，请反馈提交。`,
    scene: 26300,
    extCode: order.orderCode,
    push: toOrder(order),
  })
})

whenMoved('returnAcceptance', ({ order }) =>
  tell(bossesOf(order), {
    title: '服务单验收未通过',
    content: `${siteOf(order).networkName}的验收被退回：${order.returned!.reason}`,
    scene: 26300,
    extCode: order.orderCode,
    push: toOrder(order),
  }),
)
