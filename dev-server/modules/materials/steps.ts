/** The actions of the maker's staff for materials, on the page `/dev`. */
import { STOCK_TAKE } from '../../../src/api/records/material'
import { ORDER } from '../../../src/api/records/states'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { library } from '../goods/library'
import { deliveredTo } from '../goods/site'
import { isOpen, orders, projectOf, siteOf, type Order } from '../orders/model'
import { workOrders, workOrdersOf } from '../workorders/model'
import { askCollection, collectionOf } from './collections'
import { modelOf, RANGE } from './range'
import { book, bring, freeAt, warehouseNameOf, stockAt, warehouses } from './stock'
import { requestCount, audit, stockTakes } from './stockTakes'
import { raise } from './transfers'

const step = makerSteps('物资')

/** If the order was cancelled, its work orders were, too, so the last one's engineer counts. */
const engineerOf = (order: Order) => {
  // Gives an empty text if the order has no work order; `worked` then leaves the order out.
  const works = isOpen(order)
    ? workOrdersOf(order.orderCode)
    : workOrders.filter(({ orderCode }) => orderCode === order.orderCode)
  return works.at(-1)?.operatorId ?? ''
}
/**
 * Lists the orders that a step can be used on, the last one first. `among` replaces the check for
 * open orders, whereas `which` comes on top of it. An order without an engineer is left out, as
 * nobody could get the task.
 */
const worked = (which: (order: Order) => boolean = () => true, among = isOpen) =>
  orders
    .filter((order) => among(order) && !!engineerOf(order) && which(order))
    .map((order) => ({ id: order.orderCode, title: `${order.orderCode} ${siteOf(order).networkName}` }))
    .reverse()

/** The warehouse of the order's project, or the first one that is open. */
const warehouseFor = ({ projectCode }: Order) =>
  warehouses.find((one) => !one.closed && one.projectCode === projectCode) ??
  warehouses.find((one) => !one.closed) ??
  refuse('没有可用的仓库')

/** Makes sure that the site has products to collect. */
function stockUp({ networkNo, orderCode }: Order): void {
  // Takes only products that have arrived and that belong to the range, since other models can't
  // be looked up for a collection.
  const there = deliveredTo(networkNo).filter(({ sapCode, arrived }) => arrived > 0 && modelOf(sapCode))
  for (const { sapCode, arrived } of there) {
    const devices = library.filter((one) => one.sentTo === networkNo && one.sapCode === sapCode)
    const serials = devices.map(({ serialNo }) => serialNo)
    // More devices may have been sent than have arrived, so the serial numbers are cut to the
    // number booked: with 5 sent and 3 arrived, 3 pieces and at most 3 serial numbers.
    book(networkNo, sapCode, arrived, serials.slice(0, arrived))
  }
  // A real delivery is enough. The sample products below are only for a site that got nothing.
  if (there.length) return
  for (const { sapCode } of RANGE.slice(0, 6))
    bring(networkNo, { materialNo: sapCode, count: 8 }, [], orderCode)
}

step('askCollection', {
  title: '下达物资领用',
  // An order has one collection at most, so those that have one are no longer offered.
  records: () => worked((order) => !collectionOf(order)),
  ways: [
    { title: '从仓库', more: {} },
    { title: '在现场', more: { onSite: true } },
  ],
  run: (orderCode, { onSite = false }: { onSite?: boolean }) => {
    const order = orders.get(orderCode)!
    // Only for a site without stock; otherwise the same delivery would be booked a second time.
    if (onSite && !stockAt(order.networkNo).size) stockUp(order)
    // The empty warehouse id marks a collection on site.
    return askCollection(order, engineerOf(order), onSite ? '' : warehouseFor(order).warehouseId).collectionId
  },
})

/** The order was cancelled after products had come for it, and nobody else works at its site. */
const isLeftWithProducts = (order: Order) =>
  order.orderStatus === ORDER.void &&
  !orders.find((one) => one.networkNo === order.networkNo && isOpen(one)) &&
  [...freeAt(order.networkNo).values()].some((count) => count > 0)

step('raiseTransfer', {
  title: '下达物资调拨',
  // Also offers cancelled orders whose site still has free products and no other open order.
  records: () => worked(undefined, (order) => isOpen(order) || isLeftWithProducts(order)),
  ways: [
    { title: '仓库到现场', more: {} },
    { title: '现场退回仓库', more: { back: true } },
  ],
  run: (orderCode, { back = false, kinds = 3 }: { back?: boolean; kinds?: number }) => {
    const order = orders.get(orderCode)!
    const isOff = !isOpen(order)
    // The list offers both directions for each order, so the wrong one for a cancelled order is
    // refused here.
    if (isOff && !back) refuse('订单已作废，只能将现场的产品退回仓库')
    const { warehouseId, managerId } = warehouseFor(order)
    const ends = [
      { place: warehouseId, userId: managerId },
      { place: order.networkNo, userId: engineerOf(order) },
    ]
    // The ends are written for the way to the site; reversing them swaps sender and receiver along
    // with the places.
    const [from, to] = (back ? ends.reverse() : ends) as [(typeof ends)[0], (typeof ends)[0]]
    // An open order moves up to `kinds` products with at most 2 pieces each, a cancelled one all
    // that is free. With 5 and 1 pieces free, that is 2 and 1 as against 5 and 1. Reserved pieces
    // stay out of both.
    const lines = [...freeAt(from.place)]
      .filter(([, count]) => count > 0)
      .slice(0, isOff ? undefined : kinds)
      .map(([materialNo, count]) => ({ materialNo, count: isOff ? count : Math.min(2, count) }))
    // A transfer without lines would be a task with nothing to send.
    if (!lines.length) refuse(`${warehouseNameOf(from.place)}没有可调拨的产品`)
    return raise({
      projectCode: order.projectCode,
      orderCode,
      reason: isOff
        ? '服务单已作废，现场的产品全部退回仓库。'
        : back
          ? '现场施工结束，剩余产品退回仓库。'
          : '现场设备不足，从仓库补发。',
      from: from.place,
      to: to.place,
      senderId: from.userId,
      receiverId: to.userId,
      lines,
    }).allocationId
  },
})

step('askStockTake', {
  title: '下达物资盘点',
  // The ids are of two sorts, warehouse ids and order codes, and `run` tells them apart by looking
  // them up.
  records: () => [
    ...warehouses
      .filter(({ closed }) => !closed)
      .map(({ warehouseId, warehouseName }) => ({ id: warehouseId, title: warehouseName })),
    ...worked(({ networkNo }) => [...stockAt(networkNo).values()].some(({ left }) => left > 0)),
  ],
  // Exactly one of the two lookups is expected to succeed. For a warehouse its manager counts, for
  // an order the engineer counts the stock of its site. `kinds` limits the number of products, so
  // a test can ask for a single one.
  run: (id, { kinds = 8 }: { kinds?: number }) => {
    const warehouse = warehouses.get(id)
    const order = orders.get(id)
    const place = warehouse?.warehouseId ?? order!.networkNo
    return requestCount(
      {
        inventoryName: `${warehouseNameOf(place)}库存盘点`,
        projectCode: (warehouse ?? order!).projectCode,
        creator: warehouse ? '罗青禾' : projectOf(order!).manager.name,
        userId: warehouse?.managerId ?? engineerOf(order!),
        ...(order && { orderCode: order.orderCode }),
        warehouseId: warehouse?.warehouseId ?? '',
        lastTime: now() + 3 * DAY,
      },
      [place],
      kinds,
    ).feedbackId
  },
})

step('auditStockTake', {
  title: '审核物资盘点',
  // Only counts that were fed back and wait for a decision can be audited.
  records: () =>
    stockTakes
      .filter(({ feedbackState }) => feedbackState === STOCK_TAKE.toAudit)
      .map(({ feedbackId, inventoryName }) => ({ id: feedbackId, title: `${feedbackId} ${inventoryName}` }))
      .reverse(),
  ways: [
    { title: '通过', more: {} },
    { title: '驳回', more: { reason: '剩余数量与出库记录不符，请重新清点并补充照片。' } },
  ],
  // The reason decides: an empty one accepts the count, any text rejects it and is passed on as
  // the explanation.
  run: (id, { reason = '' }: { reason?: string }) => audit(stockTakes.get(id)!, !reason, reason),
})
