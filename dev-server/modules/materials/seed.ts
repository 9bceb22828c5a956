/*
 * Fills the scenario with warehouses, their stock and material tasks in every state, and offers
 * serial numbers as labels. Stock is booked first, at a time before all tasks, since collections
 * and transfers draw on what is free. Tasks are then driven through the same functions for asking,
 * submitting, judging, sending and counting, so stock and reservations follow from them instead of
 * being written by hand. `at` sets the time at which each of these happens. The order of the calls
 * matters: a step that finds no free products would make an empty task.
 */
import { date } from '../../../src/lib/date'
import { DAY, HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { labels } from '../../labels'
import { seed } from '../../scenarios'
import { who, type User } from '../../who'
import { madeFile } from '../files'
import { library } from '../goods/library'
import { addSiteNear, nextCode, orders, siteOf, type Order } from '../orders/model'
import { photo } from '../sop/samples'
import { orderOf, workOrders } from '../workorders/model'
import { atShop, day, sendOut, workDay } from '../workorders/seed'
import { askCollection, judge, submit, type Collected } from './collections'
import { modelOf, RANGE } from './range'
import { book, devices, freeAt, serialsAt, warehouseNameOf, warehouses, type Warehouse } from './stock'
import { requestCount, audit, feedBack, type Counting } from './stockTakes'
import { dispatch, raise, receive, type Transfer } from './transfers'

const MAIN = 'CK0001'

// The list is given as a function because the stock doesn't exist yet when this module loads.
labels('仓库里的产品', () =>
  serialsAt(MAIN)
    .slice(0, 12)
    .map((serialNo) => {
      // Holds because the seed adds a device to the library before it books its serial number.
      const { productModel, productName } = library.get(serialNo)!
      return { text: serialNo, title: `${productModel} ${productName}` }
    }),
)

// A place that isn't a warehouse is a site. The last twelve such devices are offered, in reverse
// order.
labels('现场的产品', () =>
  [...devices()]
    .filter(([, place]) => !warehouses.get(place))
    .slice(-12)
    .reverse()
    .map(([serialNo, place]) => ({
      text: serialNo,
      title: `${library.get(serialNo)!.productModel} ${warehouseNameOf(place)}`,
    })),
)

const house = (
  warehouseId: string,
  warehouseName: string,
  projectCode: string,
  managerId: string,
  address: string,
  closed = false,
): Warehouse => ({ warehouseId, warehouseName, projectCode, managerId, address, closed })

seed('materials', ['workorders', 'goods', 'persons'], () => {
  const [engineer, manager] = [who('13900000001')!, who('13900000011')!]
  // Must lie before the oldest task of `past`, which is almost 100 days back, or that task would
  // draw on stock not yet booked.
  const since = now() - 120 * DAY
  const all = [
    house(MAIN, '云栖里项目中心仓', 'XM260018', manager.id, '江苏省苏州市吴中区金鸡湖大道99号西北区7幢'),
    house(
      'CK0002',
      '锦澜便利华东区设备周转仓（含冷链监测设备待检区）',
      'XM260023',
      manager.id,
      '江苏省苏州市相城区澄阳路116号物流园2号库东侧月台',
    ),
    house('CK0003', '鹿城体育中心临时仓', 'XM260031', manager.id, '江苏省苏州市昆山市前进中路266号', true),
  ]
  at(since, () => {
    for (const [place, { warehouseId }] of all.entries()) {
      warehouses.add(all[place]!)
      // The main warehouse, at index 0, gets the whole range, since `slice(0, undefined)` cuts
      // nothing off. The others get the first 24 models, and `past` relies on those.
      RANGE.slice(0, place ? 24 : undefined).forEach((model, index) => {
        // Only the first ten models of the main warehouse have serial numbers, two each.
        const serials = place || index >= 10 ? [] : [1, 2].map(() => nextCode('LTW'))
        for (const serialNo of serials) library.add({ ...model, serialNo })
        book(warehouseId, model.sapCode, serials.length, serials)
        // Books the rest without serial numbers. The total runs from 12 to 40: for index 5 it is
        // 12 + 35 % 29 = 18, of which 2 were booked above and 16 here.
        book(warehouseId, model.sapCode, 12 + ((index * 7) % 29) - serials.length)
      })
    }
  })
  // A closed warehouse has no stock.
  for (const [materialNo, left] of freeAt('CK0003'))
    at(now() - 100 * DAY, () => book('CK0003', materialNo, -left))

  // Each list needs five names, one for each order that `allStates` makes. The two users draw on
  // different warehouses, so their tasks don't compete for the same stock.
  allStates(engineer, ['胥口', '香山', '光福', '东渚', '通安'], 3 * HOUR, MAIN)
  allStates(manager, ['渭塘', '黄埭', '望亭', '阳澄湖度假区码头广场', '北桥'], 5 * HOUR, 'CK0002')
  past(engineer, manager)
})

const picture = (user: User, title: string) => photo(user.id, title, '项目物资')
const signature = (owner: string) =>
  madeFile(
    '签收签名.png',
    {
      svg: `<svg xmlns="http://www.w3.org/2000/svg" width="900" height="300" viewBox="0 0 90 30">
      <path d="M18 8c-3 8-6 13-8 14M12 12h14M20 6c1 8 5 14 10 16M36 7v16M34 13h12M44 8c0 8-3 13-8 15M50 12c6-3 12-4 18-3M58 5c-1 9-1 13 1 18M66 14c-4 4-9 7-14 8"
        fill="none" stroke="#1d2129" stroke-width="1.3" stroke-linecap="round"/></svg>`,
    },
    { owner },
  ).attachCode

/** Submits the collection with some of the available products. */
function take(one: Collected, user: User, kinds = 3, first = 0): void {
  // A collection without a warehouse is taken from what is at the order's own site.
  const place = one.warehouseId || orders.get(one.orderCode)!.networkNo
  // Takes `kinds` products from position `first` on, skipping those that are all reserved. The
  // quantities rise by one and are capped by what is free: three kinds give 1, 2 and 3 pieces.
  const detailList = [...freeAt(place)]
    .filter(([, free]) => free > 0)
    .slice(first, first + kinds)
    .map(([materialNo, free], index) => ({
      ...modelOf(materialNo)!,
      materialNo,
      thisCount: Math.min(free, 1 + index),
      canCollectionCount: free,
    }))
  submit(one, user.id, { collectionId: one.collectionId, engineerId: user.id, detailList })
}

/**
 * Type 1 carries a single parcel number, the others a note with two freight bills. The time is
 * read from the clock, so inside `at` it is that of the task.
 */
const send = (one: Transfer, user: User, type = 1) =>
  dispatch(one, {
    allocationId: one.allocationId,
    isOut: 1,
    logisticType: type,
    logisticNumber: type === 1 ? 'SF1390000271180' : '货运单 270118；货运单 270119',
    outTime: date(now(), 'yyyy-MM-dd hh:mm'),
    remark: '外箱已贴封条，请当面清点。',
    fileList: [picture(user, '打包照片')],
  })

const sign = (one: Transfer, user: User) =>
  receive(one, {
    allocationId: one.allocationId,
    isOut: 0,
    remark: '数量无误。',
    fileList: [picture(user, '签收照片')],
    signFile: signature(user.id),
  })

/**
 * Only the first row is short: with 9 expected and 2 lost it reports 7, and never less than 0. The
 * remark explains the loss, so it is empty where nothing is missing.
 */
const count = (one: Counting, user: User, lost = 0) =>
  feedBack(one, {
    feedbackId: one.feedbackId,
    detailList: one.rows.map(({ id, expected }, index) => ({
      detailId: id,
      remainingCount: index ? expected : Math.max(0, expected - lost),
    })),
    remark: lost ? '一件外箱破损，已单独存放。' : '',
    fileList: [picture(user, '库存照片')],
  })

/** One task in each state, for the user's own orders. */
function allStates(user: User, names: string[], ago: number, warehouseId: string): void {
  // The base for all times below. The last tasks come five hours later, still more than three days
  // before now.
  const time = now() - ago - 4 * DAY
  const order = (index: number, done = false): Order => {
    // The orders start on successive days: index 0 is 8 days before the base time, index 4 is 4
    // days before.
    const start = time - (8 - index) * DAY
    // Built from the end of the user's id, so the two users get different sites: an id that ends
    // in 01 gives WD0170 to WD0174.
    const networkNo = `WD${user.id.slice(-2)}7${index}`
    addSiteNear('WD0105', networkNo, `锦澜便利${names[index]}店`)
    const given = { ...atShop(user, index), networkNo }
    const visit = done ? start + 2 * HOUR : day(1 + (index % 3), 16)
    const work = at(start, () => sendOut(given, user, [], visit))
    if (done) workDay(work, user, start + 2 * HOUR, true)
    const own = orderOf(work)
    // Gives the site six models with 9 pieces each, shifted by one model per order. The collection
    // on site and the transfers from a site need this stock.
    for (const { sapCode } of RANGE.slice(index, index + 6)) at(start, () => book(own.networkNo, sapCode, 9))
    return own
  }
  const [open, onSite, waiting, passed, rejected] = [
    order(0),
    order(1, true),
    order(2),
    order(3, true),
    order(4),
  ] as [Order, Order, Order, Order, Order]

  // Within each collection, the request comes first, then the products, then the decision. The one
  // on site stays undecided here.
  at(time, () => {
    take(askCollection(onSite, user.id), user)
    const approved = askCollection(passed, user.id, warehouseId)
    take(approved, user, 4)
    judge(approved, true)
    const sentBack = askCollection(rejected, user.id, warehouseId)
    take(sentBack, user)
    judge(sentBack, false, '数量超出本次施工需要，请按点位表核对后重新提交。')
  })
  // Submitted but not judged, so its products stay reserved.
  at(time + HOUR, () => take(askCollection(waiting, user.id, warehouseId), user, 5))
  // Only requested: the user still has to choose products.
  at(time + 2 * HOUR, () => askCollection(open, user.id, warehouseId))

  // Transfers between his sites, and between these and a warehouse.
  const { managerId } = warehouses.get(warehouseId)!
  // Plans one piece of each of the first `kinds` free products. Fewer free products give fewer
  // lines.
  const move = (from: string, to: string, senderId: string, receiverId: string, kinds: number) =>
    raise({
      projectCode: open.projectCode,
      reason: '门店二次改造，点位减少，剩余设备调往下一家门店使用；请核对外箱标签与随箱清单是否一致。',
      from,
      to,
      senderId,
      receiverId,
      lines: [...freeAt(from)]
        .filter(([, free]) => free > 0)
        .slice(0, kinds)
        .map(([materialNo]) => ({ materialNo, count: 1 })),
    })
  // Leaves transfers at each stage: one signed for, two on the way, to the user and to the
  // warehouse, and two not sent yet. The last one keeps a piece of each of three products reserved
  // in the warehouse, which the stock-take tests meet as the older transfer.
  at(time + 3 * HOUR, () => {
    const arrived = move(open.networkNo, waiting.networkNo, user.id, user.id, 2)
    send(arrived, user, 2)
    sign(arrived, user)
    send(move(warehouseId, waiting.networkNo, managerId, user.id, 6), user)
    send(move(waiting.networkNo, warehouseId, user.id, managerId, 2), user, 3)
    move(rejected.networkNo, open.networkNo, user.id, user.id, 5)
    move(warehouseId, open.networkNo, managerId, user.id, 3)
  })

  // Read outside `at`, so that the deadlines lie in the days ahead, though the stock-takes are
  // requested in the past.
  const today = now()
  const ask = (index: number, places: string[], own = '') =>
    requestCount(
      {
        inventoryName: ['一季度门店余料', '年终库存', '改造剩余设备', '门店周转设备'][index]! + '盘点',
        projectCode: open.projectCode,
        creator: '罗青禾',
        userId: user.id,
        warehouseId: own,
        lastTime: today + (index + 1) * DAY,
      },
      places,
      own ? 12 : 5,
    )
  const places = [open.networkNo, rejected.networkNo]
  // Four stages for the two sites: accepted with a loss, rejected, waiting for the audit, and not
  // yet counted. A user who manages the warehouse also gets a count of it, with up to 12 kinds
  // instead of 5.
  at(time + 5 * HOUR, () => {
    const closed = ask(0, places)
    count(closed, user, 1)
    audit(closed, true)
    const again = ask(1, places)
    count(again, user, 2)
    audit(again, false, '剩余数量与出库记录不符，请重新清点并补充照片。')
    count(ask(2, places), user)
    ask(3, places)
    if (managerId === user.id) ask(1, [warehouseId], warehouseId)
  })
}

/** Tasks for orders that ended long ago, so that the list has several pages. */
function past(engineer: User, manager: User): void {
  // Needs at least one ended order, as the loop below goes round this list.
  const ended = workOrders
    .filter((work) => work.operatorId === engineer.id && !!work.completeTime)
    .map(orderOf)
    .filter((order) => siteOf(order).networkNo.startsWith('WD01'))
  for (let index = 0; index < 40; index++) {
    // Spreads the tasks from 6 to 99.6 days ago, 2.4 days apart.
    const time = now() - (6 + index * 2.4) * DAY
    const order = ended[index % ended.length]!
    at(time, () => {
      // Each ended order first gets one collection. When the orders are used up, the remaining
      // rounds add transfers to them.
      if (index < ended.length) {
        const one = askCollection(order, engineer.id, 'CK0002')
        take(one, engineer, 1 + (index % 3), index % 15)
        judge(one, true)
        return
      }
      // The index runs from 4 to 23, within the 24 models that CK0002 has.
      const one = raise({
        projectCode: order.projectCode,
        reason: '门店开业前补齐设备。',
        from: 'CK0002',
        to: order.networkNo,
        senderId: manager.id,
        receiverId: engineer.id,
        lines: [{ materialNo: RANGE[4 + (index % 20)]!.sapCode, count: 1 }],
      })
      send(one, manager, 1 + (index % 3))
      sign(one, engineer)
    })
  }
}
