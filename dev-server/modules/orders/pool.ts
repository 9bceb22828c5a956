/** The pool of orders that engineers who work alone can take. */
import { ORDER } from '../../../src/api/records/states'
import { orderPage, viewOrderTaskFn } from '../../../src/api/orders'
import type { PoolItem } from '../../../src/api/records/serviceOrder'
import { date } from '../../../src/lib/date'
import { grabPrice } from '../../../src/lib/orders/grabPrice'
import { regions } from '../../../src/lib/regions'
import { now } from '../../clock'
import { control } from '../../controls'
import { on, page, refuse } from '../../on'
import { button, panel } from '../../page'
import { collection } from '../../store'
import { isArtisan, type Role, type User } from '../../who'
import { detailOf } from '../people'
import { tell } from '../notices/messages'
import { orderFor } from '../workorders/model'
import { orders, projectOf, siteOf, type Order } from './model'
import { checkMove, move } from './moves'

const EXCLUSIVE = 10 * 60_000

/**
 * Puts an order into the pool, where all engineers who work alone can take it; `exclusiveTo` sees it ten minutes
 * earlier.
 */
export function offerToPool(order: Order, exclusiveTo = ''): void {
  if (order.orderStatus !== ORDER.unassigned) refuse('只有待指派的订单可以放入抢单池')
  order.pool = { since: now(), exclusiveTo, seenBy: [] }
  if (exclusiveTo && !order.past)
    tell(exclusiveTo, {
      title: '为您专属推荐的订单',
      content: `${siteOf(order).networkName}的${order.taskName}订单，请尽快抢单。`,
      push: { noticeType: 10, orderCode: order.orderCode, businessCategoryCode: order.businessCategoryCode },
    })
}

const isExclusive = ({ pool }: Order) => !!pool?.exclusiveTo && now() - pool.since < EXCLUSIVE

/** The deadline is over, so the order is hidden until it gets a new one. */
export const missedDate = ({ pool, needCompletionTime }: Order): boolean =>
  !!pool && !!needCompletionTime && needCompletionTime <= now()

/** Whether the user can see the order in the pool now. */
export const isOffered = (order: Order, user: User, role?: Role): boolean =>
  !!order.pool &&
  !missedDate(order) &&
  isArtisan(user, role) &&
  (!isExclusive(order) || order.pool.exclusiveTo === user.id)

/** Finds an order that the user may see, or could take from the pool. */
export function orderToSee(user: User, orderCode: unknown, role?: Role): Order {
  const order = orders.get(String(orderCode ?? ''))
  return order && isOffered(order, user, role) ? order : orderFor(user, orderCode, role)
}

// ---- Pausing the pool ----

const pauses = collection<{ id: 'now'; text: string }>('poolPause')

control('pool', ({ paused, text }: { paused: boolean; text?: string }) => {
  if (paused) pauses.add({ id: 'now', text: text || '抢单池维护中，请稍后再来抢单' })
  else pauses.clear()
})

panel(
  '抢单池',
  () =>
    pauses.get('now')
      ? button('恢复抢单', 'pool', { paused: false }, 'on')
      : button('暂停抢单', 'pool', { paused: true }),
  '暂停时，抢单会收到提示。',
)

/** "抢单": the first user gets the order. The server computes the price itself. */
export function grab(order: Order, user: User): void {
  const pause = pauses.get('now')
  if (pause) refuse(pause.text, '888')
  if (detailOf(user.id).pausesOrders) refuse('您已停止接单，请先在“我的”中开启接单', '888')
  if (missedDate(order)) refuse('该订单已超过要求完成时间，重新定日期后才能抢单')
  if (!isOffered(order, user)) refuse('该订单已被抢走，请选择其他订单')
  checkMove(order, 'assign')
  order.supplierId = user.supplierId
  order.dispatchCost = grabPrice(order.individualPrice, order.taskName, order.priceMode)
  // He has taken it himself, so he needs no message about it.
  move(order, 'assign')
  order.pool = null
}

// ---- The list of the pool ----

/** The official code of a site's district. */
async function districtOf(order: Order): Promise<string> {
  let [level, number] = [await regions(), '']
  for (const name of siteOf(order).area) {
    const found = level.find(({ label }) => label === name)
    number = found?.value ?? ''
    level = found?.children ?? []
  }
  return number
}

const finish = ({ needCompletionTime }: Order) => needCompletionTime ?? Infinity
const newest = (a: Order, b: Order) => b.pool!.since - a.pool!.since

on(orderPage, async ({ data, user, role }) => {
  if (!isArtisan(user, role)) refuse('抢单池仅对途匠开放')
  const offered = orders.filter((order) => isOffered(order, user, role))
  const places = new Map(
    await Promise.all(offered.map(async (order) => [order, await districtOf(order)] as const)),
  )
  const near = detailOf(user.id).areaIds
  /** Orders that only this user can take now come first, then those in his service area. */
  const worth = (order: Order) => (isExclusive(order) ? 2 : 0) + (near.includes(places.get(order)!) ? 1 : 0)
  const SORTS: Record<string, (a: Order, b: Order) => number> = {
    0: (a, b) => worth(b) - worth(a),
    1: (a, b) => b.individualPrice - a.individualPrice,
    2: (a, b) => finish(a) - finish(b),
    3: (a, b) => finish(b) - finish(a),
  }
  const areas = (data.areaIdList ?? []).map(String)
  const sort = SORTS[String(data.sort)] ?? (() => 0)
  const found = offered
    .filter((order) => !areas.length || areas.includes(places.get(order)!))
    .sort((a, b) => sort(a, b) || newest(a, b))
  const { list, ...rest } = page(found, data)
  return { ...rest, list: list.map((order) => itemOf(order, user)) }
})

/** The customer's data are hidden until somebody has taken the order. */
const itemOf = (order: Order, user: User): PoolItem => ({
  taskNo: order.orderCode,
  businessCategoryCode: order.businessCategoryCode,
  taskType: order.taskType,
  projectName: projectOf(order).projectName,
  address: siteOf(order).area.join('') + siteOf(order).address,
  isNew: order.pool!.seenBy.includes(user.id) ? '0' : '1',
  isExclusive: isExclusive(order) ? '1' : '0',
  createTime: date(order.pool!.since),
  nowTime: date(now()),
  arriveTimeRequire: order.needVisitTime ? date(order.needVisitTime) : '',
  finishTimeRequire: order.needCompletionTime ? date(order.needCompletionTime) : '',
  priceMode: order.priceMode,
  individualPrice: order.individualPrice,
  orderTaskNameList: [order.taskSubcategory || order.taskName],
})

on(viewOrderTaskFn, ({ data, user, role }) => {
  const order = orders.get(data.taskNo)
  if (order && isOffered(order, user, role) && !order.pool!.seenBy.includes(user.id))
    order.pool!.seenBy.push(user.id)
})
