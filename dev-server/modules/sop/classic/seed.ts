/*
 * Creates example orders with classic steps and offers a scenario step that switches further
 * orders to them. Both replace an order's ordinary steps with the plan; the seed then answers some
 * of them through the model's own functions, so its data passes the same checks as an engineer's.
 * Steps must be switched before they are filled in, because `fill` works on what it finds at the
 * order.
 */
import { BUSINESS } from '../../../../src/api/records/order'
import { HOUR } from '../../../../src/lib/time'
import { ORDER } from '../../../../src/api/records/states'
import { ENTRY, STEP, type StepEntry } from '../../../../src/api/records/classicSop'
import { at, now } from '../../../clock'
import { seed, makerSteps } from '../../../scenarios'
import { who, type User } from '../../../who'
import { addSiteNear, orders, siteOf, type NewOrder, type Order } from '../../orders/model'
import { orderOf, type WorkOrder } from '../../workorders/model'
import { atShop, endDay } from '../../workorders/seed'
import { removeTasks, stepsOf } from '../model'
import { photo } from '../samples'
import { begun } from '../seed'
import { classicSteps, fillCheck, fillWork, finishReading, addClassicSteps, read } from './model'
import { recorderPlan } from './plan'

const step = makerSteps('SOP')

/** Replaces the steps of an order by classic ones. */
function switchToClassicSteps(order: Order): void {
  // The ordinary steps go first, so that the order doesn't end up with both kinds.
  removeTasks(stepsOf(order.orderCode))
  addClassicSteps(order, recorderPlan())
}

step('classicSop', {
  title: '改用经典SOP模板',
  // Orders that already have classic steps aren't offered, since switching again would add the
  // plan a second time.
  records: () =>
    orders
      .filter((order) => order.orderStatus === ORDER.toVisit && !classicSteps(order).length)
      .map((order) => ({
        id: order.orderCode,
        title: `${order.orderCode} ${siteOf(order).networkName}`,
      })),
  run: (id) => switchToClassicSteps(orders.get(id)!),
})

/** Fills in the first steps completely. The last of them is only saved, unless all are finished. */
function fill(work: WorkOrder, engineer: User, count: number): void {
  const order = orderOf(work)
  const { networkName } = siteOf(order)
  const all = classicSteps(order)
  const enter = (title: string, words: string, entries: StepEntry[]): StepEntry[] =>
    entries.map((entry) =>
      entry.operateType === ENTRY.text
        ? { ...entry, value: words }
        : {
            ...entry,
            fileList: [0, 1].map(() => ({
              uid: photo(engineer.id, title, networkName),
              url: '',
            })),
          },
    )
  all.slice(0, count).forEach((one, index) => {
    // With a count of 2 the first step is submitted and the second only saved, which gives 8 of 17
    // parts or 47 per cent. With 4 of 4 the last is submitted too, and with 0 the loop doesn't
    // run.
    const handedIn = index < count - 1 || count === all.length
    if (one.type === STEP.read) {
      // Each text has to be marked as read first, or `finishReading` refuses.
      one.readType!.forEach(({ readTypeId }) => read(one, work, readTypeId))
      finishReading(one, work)
    } else if (one.type === STEP.check)
      fillCheck(
        one,
        work,
        one.checkType!.checkTypeDetailDTOList.map((row, at) => ({ ...row, optionStatus: at !== 2 })),
        handedIn,
      )
    else {
      // The same words go into each text field of the step.
      const words =
        one.type === STEP.improve
          ? '客户端账号待用户开通，已约定明天上午远程处理。'
          : '16 路录像机，硬盘 2 块，第 7 路无画面。'
      // Reading and check steps are dealt with above, so a step without work options must have
      // improvements here.
      const entries =
        one.implementType?.map((option) =>
          enter(option.implementOption, words, option.implementTypeDetailDTOList),
        ) ??
        one.improveType!.map((option) => enter(option.improveOption, words, option.improveTypeDetailDTOList))
      fillWork(one, work, entries, handedIn)
    }
  })
}

/** Orders with classic steps: not started, half finished, and submitted by an engineer who has left. */
seed('classic', ['steps'], () => {
  const engineer = who('13900000001')!
  const ways: [networkNo: string, networkName: string, filled: number, more?: Partial<NewOrder>][] = [
    ['WD0007', '胥江文化馆', 4],
    ['WD0008', '平江路邮政所', 2, { businessCategoryCode: BUSINESS.product }],
    ['WD0009', '石湖水务泵站', 0],
  ]
  ways.forEach(([networkNo, networkName, filled, more], index) => {
    addSiteNear('WD0001', networkNo, networkName)
    // The three visits begin 6, 5 and 4 hours ago, so the orders don't share a starting time.
    const since = now() - (6 - index) * HOUR
    const given = { ...atShop(engineer, 1), networkNo, projectCode: 'XM260018', signInRange: null }
    // `more` is spread last so that a site can override the common values, as the second does with
    // its business category.
    const work = begun({ ...given, taskSubcategory: '录像机更换', ...more }, engineer, [], since)
    switchToClassicSteps(orderOf(work))
    at(since + HOUR, () => {
      fill(work, engineer, filled)
      // Only the order with all four steps filled in is ended; the other two work orders aren't
      // ended here.
      if (filled === 4) endDay(work, engineer, true)
    })
  })
})
