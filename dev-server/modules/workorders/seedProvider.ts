/*
 * Builds the orders of a provider and then the pool for engineers who work alone, both by
 * replaying operations at times relative to `now()`. The 'provider' seed needs the orders of
 * 'workorders' and carries some of them on; 'pool' runs after it. Small local helpers stack up:
 * `signed` extends `assigned`, and `taken` extends `offer`. Finished work goes through `workDay`
 * and then `report`, which submits the result and applies the moves of acceptance.
 */
import { DAY, HOUR, MINUTE } from '../../../src/lib/time'
import { ORDER } from '../../../src/api/records/states'
import { TASK, BUSINESS } from '../../../src/api/records/order'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who, type User } from '../../who'
import { since } from '../orders/lists'
import { appoint, appointmentFailed, createOrder, orders, type NewOrder, type Order } from '../orders/model'
import { move, type Move } from '../orders/moves'
import { grab, offerToPool } from '../orders/pool'
import { dispatcher, shopSites } from '../orders/seed'
import { assign, cancel, dispatch, feedBack, orderRectification, returnAcceptance, signFor } from './life'
import { orderOf, workOrdersOf } from './model'
import { atShop, install, sendOut, watermark, workDay } from './seed'

/** The deadline, given by the number of days from today. */
const due = (days: number) => ({
  needVisitTime: now() + (days - 1) * DAY,
  needCompletionTime: now() + days * DAY,
})

/** The orders of provider A: one in each state of his lists, and a history. */
seed('provider', ['workorders', 'persons'], () => {
  const admin = who('13900000000')!
  // The gaps in the pattern skip the second and fourth person, so the ids must keep their order.
  const [wang, , murong, , siqin] = ['200101', '200102', '200103', '200104', '200105'].map((id) => who(id)!)
  const assigned = (more: Partial<NewOrder>, minutesAgo: number, index = 0): Order =>
    at(now() - minutesAgo * MINUTE, () => {
      // Later spreads win: `due(4)` replaces the dates of `atShop`, and `more` replaces both.
      const order = createOrder({ ...atShop(admin, index), ...due(4), ...more })
      assign(order, admin.supplierId)
      return order
    })
  // Only creation and assignment are set back by `minutesAgo`; the signing happens at the current
  // time, because it runs outside `at`.
  const signed = (more: Partial<NewOrder>, minutesAgo: number, place?: number) => {
    const order = assigned(more, minutesAgo, place)
    signFor(order, admin, admin.roleList[0]!)
    return order
  }

  history(murong!)
  // Results that are more than a week old are submitted and accepted.
  for (const order of orders.filter((one) => one.orderStatus === ORDER.toFeedback)) {
    // `filter` has already made a new array, so changing an order's status in `report` doesn't
    // disturb the loop. The result is submitted one hour after the work was finished, and the two
    // moves follow 7 and 13 hours after it. Results from the last week stay unsubmitted.
    const finished = since(order, ORDER.toFeedback)!
    if (finished < now() - 7 * DAY) report(order, finished + HOUR, ACCEPTED)
  }

  // Work in progress, each order with something special.
  const late = at(now() - 9 * DAY, () =>
    sendOut(
      { ...atShop(wang!, 1), needVisitTime: now() - 8 * DAY, needCompletionTime: now() - 6.2 * DAY },
      wang!,
      ['200001'],
      now() - 8 * DAY,
    ),
  )
  // The work starts at the appointed time but isn't finished, so the order stays open past its
  // deadline of 6.2 days ago.
  workDay(late, wang!, now() - 8 * DAY, false)
  // Adds a second work order to the same order, which is possible only once the work has started,
  // hence after `workDay`.
  dispatch(orderOf(late), { operatorId: siqin!.id, workDes: '二层的三个点位，与王磊分头进行。' })
  const support = { taskType: TASK.support, taskName: '支持', taskSubcategory: '', networkNo: 'WD0002' }
  const helping = signed(
    { ...support, projectCode: 'XM260018', orderDes: '配合客流平台升级，按厂家远程指令操作。' },
    300,
  )
  // The day begins four hours ago and ends after three, so nothing is recorded in the future.
  workDay(dispatch(helping, { operatorId: murong!.id }), murong!, now() - 4 * HOUR, false)
  at(now() - 7 * HOUR, () =>
    cancel(
      orderOf(sendOut({ ...atShop(wang!, 5), ...due(2) }, wang!, [], now() + HOUR)),
      '1',
      '门店停业装修',
    ),
  )

  // Finished by the engineers.
  const done = (index: number, days: number) => {
    // The order is sent a day before the work and due two days after it. `done(2, 3)` is sent four
    // days ago, worked on three days ago and due yesterday.
    const start = now() - days * DAY
    const given = { ...atShop(siqin!, index), needCompletionTime: start + 2 * DAY }
    const work = at(start - DAY, () => sendOut(given, siqin!, [], start))
    workDay(work, siqin!, start, true)
    return orderOf(work)
  }
  const returned = done(2, 3)
  // The result must be submitted before it can be returned, so these two steps lie one day apart.
  at(now() - 2 * DAY, () => feedBack(returned))
  at(now() - DAY, () => returnAcceptance(returned, '录像机铭牌照片反光，看不清序列号，请补拍后重新提交。'))
  done(3, 2).openItem = 'ITEM_SCAN'
  const untidy = done(4, 4)
  at(now() - 5 * HOUR, () => orderRectification(untidy, '弱电井内线缆未绑扎、无标签，请整改后重新拍照。'))

  // Waiting for the provider.
  const survey = { taskType: TASK.survey, taskName: '勘测', taskSubcategory: '场馆点位勘测' }
  const hall = {
    projectCode: 'XM260031',
    networkNo: 'WD0003',
    orderDes: '勘测场馆顶部点位与取电位置。',
    watermark: watermark('鹿城体育中心'),
  }
  // From here on `minutesAgo` falls from 200 to 5, so each order is newer than the one before it.
  signed({ ...survey, ...hall, signInRange: 1 }, 200)
  appoint(signed({}, 170, 1), now() + DAY)
  signed({}, 150, 2).locked = true
  appointmentFailed(signed({}, 130, 3), admin.id, '用户取消', '店长表示设备暂不更换')
  // The category code also serves as the index, from which `atShop` picks a kind and a site by
  // remainder.
  for (const businessCategoryCode of [BUSINESS.product, BUSINESS.sale])
    assigned({ businessCategoryCode, priceMode: '20', dispatchCost: 420 }, 100, businessCategoryCode)
  assigned({ urgent: true }, 60, 4)
  // `install` contains all the fields that `atShop` had emptied, so spreading it here brings back
  // materials, parcels and briefing.
  assigned({ ...install(admin), networkNo: 'WD0001', needVisitTime: now() + DAY }, 5)
})

/** The last moves of the newest orders; all others are accepted and wait for their settlement. */
const NEWEST: Move[][] = [[], [], ['branchAccept']]
const ACCEPTED: Move[] = ['branchAccept', 'officeAccept']

function history(engineer: User): void {
  // Runs from the oldest to the newest: index 18 starts 48 days ago, index 0 starts 12 days ago.
  for (let index = 18; index >= 0; index--) {
    const start = now() - (12 + 2 * index) * DAY
    const given = {
      ...atShop(engineer, index),
      priceMode: index % 4 ? '10' : '20',
      dispatchCost: 320 + 35 * index,
    }
    const work = at(start - DAY, () =>
      sendOut({ ...given, needCompletionTime: start + 3 * DAY } as NewOrder, engineer, [], start),
    )
    workDay(work, engineer, start, true)
    // Indexes 0 and 1 find an empty list and are only submitted, index 2 gets the first
    // acceptance, and from index 3 on the missing entry falls back to `ACCEPTED`.
    report(orderOf(work), start + DAY, NEWEST[index] ?? ACCEPTED)
  }
}

/**
 * Submits at `from` and applies the moves 6, 12 and so on hours later. The work must be finished
 * by then, and `from` must lie far enough back for the last move.
 */
function report(order: Order, from: number, steps: Move[]): void {
  at(from, () => feedBack(order))
  steps.forEach((name, index) => at(from + (index + 1) * 6 * HOUR, () => move(order, name)))
}

/** The pool for engineers who work alone, and the orders that one of them has taken before. */
seed('pool', ['provider'], () => {
  const alone = who('13900000005')!
  const offer = (index: number, more: Partial<NewOrder> = {}, exclusiveTo?: string) => {
    const framework = index % 3 === 0
    // The price runs from 180 to 540 in steps of 45: index 4 gives 20 % 9 = 2, hence 270. `more`
    // comes last so that a caller can replace it, even with 0. No provider is set, since the order
    // goes to the pool.
    const order = createOrder({
      ...atShop(alone, index),
      ...due(2 + (index % 5)),
      supplierId: '',
      creator: dispatcher,
      priceMode: framework ? '20' : '10',
      individualPrice: 180 + 45 * ((index * 5) % 9),
      networkNo: shopSites[index % shopSites.length]!,
      ...more,
    })
    offerToPool(order, exclusiveTo)
    return order
  }
  const taken = (index: number, daysAgo: number, steps?: Move[]) => {
    const start = now() - daysAgo * DAY
    // Three hours before the visit the order is offered, taken, signed for and appointed, in this
    // order. There is no separate dispatch here: the work order read below must result from these
    // steps.
    const order = at(start - 3 * HOUR, () => {
      const one = offer(index)
      grab(one, alone)
      signFor(one, alone, alone.roleList[0]!)
      appoint(one, start)
      return one
    })
    const [work] = workOrdersOf(order.orderCode)
    workDay(work!, alone, start, true)
    // An empty list counts as given, so the result is submitted but not accepted; without `steps`
    // it isn't submitted at all. The day ends after three hours, so five hours leaves room.
    if (steps) report(order, start + 5 * HOUR, steps)
  }
  taken(1, 40, ['branchAccept', 'officeAccept'])
  taken(3, 24, ['branchAccept', 'officeAccept'])
  taken(4, 6, ['branchAccept', 'officeAccept'])
  taken(6, 4, [])
  taken(7, 1)

  // The offers are spaced 47 minutes apart, from 658 minutes ago to 47, so the pool shows a range
  // of ages.
  for (let index = 14; index > 0; index--)
    at(now() - index * 47 * MINUTE, () =>
      offer(
        index,
        index === 9 ? { taskType: TASK.rectify, taskName: '整改', taskSubcategory: '线缆整理' } : {},
      ),
    )
  // Orders by a framework contract, with and without an estimated price.
  at(now() - 30 * MINUTE, () => offer(15, { individualPrice: 0 }))
  // Passing the engineer's id as `exclusiveTo` offers this one to him alone.
  offer(16, { urgent: true }, alone.id)
})
