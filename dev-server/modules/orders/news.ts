import { ORDER } from '../../../src/api/records/states'
import { concerned, leadsTo } from '../../news'
import { isArtisan, users } from '../../who'
import { membersOf, workOrders, workOrdersOf } from '../workorders/model'
import { sendersOf } from './announced'
import { orders, type Order } from './model'

/** Visits, steps and devices belong to an order. So a change of them also refreshes the order's pages. */
leadsTo.push((text) => {
  const isWork = text.startsWith('GD')
  const work = isWork ? workOrders.find((one) => one.workOrderCode === text) : workOrders.get(text)
  const order = orders.get(work?.orderCode ?? text)
  if (!order) return []
  const works = workOrdersOf(order.orderCode)
  return [order.orderCode, ...works.flatMap(({ id, workOrderCode }) => [id, workOrderCode])]
})

/**
 * Engineers who work alone see new orders in the pool. Those who have opened one are stored in its record, and so see
 * when it is taken.
 */
const takersOf = ({ pool, orderStatus }: Order): string[] =>
  pool && orderStatus === ORDER.unassigned ? users.filter((one) => isArtisan(one)).map(({ id }) => id) : []

/** An order that was refused has no provider, but its page may still be open at the last one. */
const lastSendersOf = (order: Order): string[] =>
  sendersOf({ ...order, supplierId: order.supplierId || (order.refusals.at(-1)?.supplierId ?? '') })

concerned.push((key) => {
  const order = orders.get(key)
  if (!order) return []
  return [...lastSendersOf(order), ...workOrdersOf(key).flatMap(membersOf), ...takersOf(order)]
})
