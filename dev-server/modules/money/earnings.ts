/** Where the amounts of a wallet come from: the orders of whoever works alone. */
import { AMOUNT, type AmountKind } from '../../../src/api/records/money'
import { freeFrom } from '../orders/lists'
import { agreedWith, siteOf, type Order } from '../orders/model'
import { whenFined } from '../orders/fines'
import { whenMoved } from '../orders/moves'
import { aloneAt } from '../people/record'
import { book, centsOf } from './amounts'

/** Adds to what an order has brought in, or takes from it; it is free when the order's income is. */
export function bookFor(order: Order, kind: AmountKind, yuan: number): void {
  const user = aloneAt(order.supplierId)
  if (!user) return
  const { orderCode } = order
  book({
    userId: user.id,
    kind,
    cents: centsOf(yuan),
    orderCode,
    remark: siteOf(order).networkName,
    free: freeFrom(order),
  })
}

whenMoved('officeAccept', ({ order }) => {
  bookFor(order, AMOUNT.income, agreedWith(order))
  bookFor(order, AMOUNT.change, order.individualChange ?? 0)
})

/** Taken off what he can withdraw next, whenever its order is paid. */
whenFined(({ kind, amount, reason }, order) => {
  const user = aloneAt(order.supplierId)
  if (!user) return
  const { orderCode } = order
  const cents = -centsOf(amount)
  book({
    userId: user.id,
    kind: kind === 'order' ? AMOUNT.deduction : AMOUNT.penalty,
    cents,
    orderCode,
    remark: reason,
  })
})
