/** The actions of the maker's staff for products and quantities, on the page `/dev`. */
import { BUSINESS } from '../../../src/api/records/order'
import { ORDER } from '../../../src/api/records/states'
import { round, times } from '../../../src/lib/decimal'
import { makerSteps } from '../../scenarios'
import { tellOrder } from '../orders/announced'
import { reprice } from '../orders/costs'
import { isOpen, orders, siteOf, type Order } from '../orders/model'
import type { Waits } from '../orders/work'
import { USUAL } from './library'
import { quantities, workedFor } from './quantities'
import { quantitiesOf } from './samples'
import { deliver, deliveredTo } from './site'

/**
 * Each `step` below registers one action: `records` lists the orders it is offered for, `ways` are
 * variants whose `more` values arrive as the second argument of `run`, and `run` gets the order
 * code that `line` puts into `id`.
 */
const step = makerSteps('产品与工量')

const line = (order: Order) => ({
  id: order.orderCode,
  title: `${order.orderCode} ${siteOf(order).networkName}`,
})
/**
 * An order must be open and have a supplier before its own condition `which` is asked. The list is
 * reversed after mapping, so the orders stored last come first.
 */
const open = (which: (order: Order) => boolean) =>
  orders
    .filter((order) => isOpen(order) && !!order.supplierId && which(order))
    .map(line)
    .reverse()

step('deliver', {
  title: '发货到现场',
  // Deliveries are looked up by `networkNo`, not by order, so a project order drops out as soon as
  // its site has any delivery.
  records: () =>
    open(
      ({ businessCategoryCode, networkNo }) =>
        businessCategoryCode === BUSINESS.project && !deliveredTo(networkNo).length,
    ),
  ways: [
    { title: '5件', more: { count: 5 } },
    { title: '20件', more: { count: 20 } },
  ],
  run: (orderCode, { count = 5, required = [] }: { count?: number; required?: Waits[] }) => {
    const order = orders.get(orderCode)!
    const kinds = USUAL.slice(0, 4)
    tellOrder(order, { title: '产品已发货', what: `${count}件产品已发往现场，请注意查收` })
    return kinds.flatMap((material, index) => {
      // Splits the pieces evenly and gives the remainder to the first kinds: 5 pieces over 4 kinds
      // become 2, 1, 1, 1, and 20 become 5 each. With 3 pieces the last kind gets 0, and no
      // delivery is made for it.
      const sent = Math.floor(count / kinds.length) + (index < count % kinds.length ? 1 : 0)
      return sent ? deliver(order, material, { sent, required }) : []
    })
  },
})

step('assessQuantities', {
  title: '核定工量金额',
  records: () =>
    orders
      .filter(
        (order) =>
          (order.orderStatus === ORDER.branchAccepts || order.orderStatus === ORDER.officeAccepts) &&
          order.priceMode === '20' &&
          !!quantities.get(order.orderCode)?.sent,
      )
      .map(line),
  ways: [{ title: '核减一成', more: { share: 0.9 } }],
  run: (orderCode, { share = 0.9 }: { share?: number }) => {
    const order = orders.get(orderCode)!
    // `share` is the part that remains, not the part cut off: 0.9 turns 1000 into 900. The order
    // is repriced with the same rounded amount that the message names.
    const amount = round(times(workedFor(quantities.get(orderCode)!), share))
    reprice(order, amount)
    tellOrder(order, { title: '工量已核定', what: `核定金额${amount}元`, to: 'bosses' })
  },
})

step('askQuantities', {
  title: '下达工量清单',
  // An order that already has quantities isn't offered again, so `run` doesn't add a second record
  // for it.
  records: () => open(({ orderCode }) => !quantities.get(orderCode)),
  ways: [
    { title: '可填写', more: {} },
    { title: '数量已锁定', more: { isNewQuota: true } },
  ],
  // `count` is taken out because `quantitiesOf` expects it separately. The rest, such as
  // `isNewQuota`, is passed on as one object.
  run: (orderCode, { count, ...more }: { count?: number; isNewQuota?: boolean; required?: Waits[] }) => {
    quantities.add(quantitiesOf(orderCode, count, more))
    tellOrder(orders.get(orderCode)!, { title: '工量清单已下达', what: '请核对数量' })
  },
})
