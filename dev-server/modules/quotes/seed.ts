/*
 * Fills the development data with six shop orders at different stages of quoting. `open` sends out
 * an order dated in the past, `ask` then requests a quotation for it, and `save` stores one for
 * some of them, in that order. The shared `index` gives each order its own site number and age.
 */
import { REMARK } from '../../../src/lib/quoted'
import { DAY } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { addSiteNear, type NewOrder, type Order } from '../orders/model'
import { feedBack } from '../workorders/life'
import { orderOf, workOrdersOf } from '../workorders/model'
import { atShop, day, sendOut, workDay } from '../workorders/seed'
import { proposed, rowsOf, solutionsOf } from './catalogue'
import { ask, save } from './quotations'

seed('quotes', ['workorders', 'provider'], () => {
  const [admin, engineer] = [who('13900000000')!, who('13900000001')!]
  let index = 0
  const given = (name: string): NewOrder => {
    index += 1
    const networkNo = `WD76${index}`
    addSiteNear('WD0105', networkNo, name)
    return { ...atShop(engineer, 0), networkNo, taskSubcategory: '门店监控新建' }
  }
  // The default visit and the age are worked out before `given` raises `index`: the first order is
  // six days old and gets site WD761, the second is seven days old and gets WD762.
  const open = (name: string, visit = day(1 + (index % 3), 14)): Order => {
    const start = now() - (6 + index) * DAY
    const order = given(name)
    return orderOf(at(start, () => sendOut(order, engineer, [], visit)))
  }
  const price = (order: Order): void => {
    ask(order)
    const lists = Object.fromEntries(
      solutionsOf('CJ2601').map((one) => [one.projectSolutionId, proposed(one)]),
    )
    save(order, admin, { remark: REMARK, version: 0, lists })
  }

  ask(open('锦澜便利蠡口店'))
  ask(open('锦澜便利太平店'), { projectQuotationMode: '1', projectQuoted: true })
  ask(open('锦澜便利浒墅关店'), { projectSceneId: 'CJ2602' })
  price(open('锦澜便利甪直古镇旗舰店（含二层仓库）'))
  const plain = open('锦澜便利木渎店')
  ask(plain, { version: '1' })
  const lists = {
    1: rowsOf('1', plain.orderCode, 4),
    2: rowsOf('2', plain.orderCode, 3).map((row) => ({ ...row, provinceName: '江苏省', cityName: '苏州市' })),
    3: rowsOf('3', plain.orderCode, 1),
  }
  save(plain, admin, { remark: REMARK, version: 0, lists: { '': lists }, profitRate: '10', taxRate: '6' })

  // The quotation was written while the order was open; then the result was submitted.
  const start = now() - 4 * DAY
  // `index` is 5 here, so the order is 11 days old, but its visit is set to four days ago to match
  // the work day below. The result follows one day after that visit.
  const locked = open('锦澜便利横塘店', start)
  price(locked)
  workDay(workOrdersOf(locked.orderCode)[0]!, engineer, start, true)
  at(start + DAY, () => feedBack(locked))
})
