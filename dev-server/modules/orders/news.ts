import { ORDER } from '../../../src/api/records/states'
import { concerned, leadsTo } from '../../news'
import { isArtisan, users } from '../../who'
import { membersOf, workOrders, workOrdersOf } from '../workorders/model'
import { sendersOf } from './announced'
import { orders, type Order } from './model'

/** What is written down of a visit, a step or a device there belongs to the order, whose pages go by these. */
leadsTo.push((text) => {
  const isWork = text.startsWith('GD')
  const work = isWork ? workOrders.find((one) => one.workOrderCode === text) : workOrders.get(text)
  const order = orders.get(work?.orderCode ?? text)
  if (!order) return []
  const works = workOrdersOf(order.orderCode)
  return [order.orderCode, ...works.flatMap(({ id, workOrderCode }) => [id, workOrderCode])]
})

/** Whoever could take it from the pool sees it come. Who has looked at it stands in its record, and sees it go. */
const takersOf = ({ pool, orderStatus }: Order): string[] =>
  pool && orderStatus === ORDER.unassigned ? users.filter((one) => isArtisan(one)).map(({ id }) => id) : []

concerned.push((key) => {
  const order = orders.get(key)
  if (!order) return []
  return [...sendersOf(order), ...workOrdersOf(key).flatMap(membersOf), ...takersOf(order)]
})
