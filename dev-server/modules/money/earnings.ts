/** The income of engineers who work alone, from their orders. */
import { AMOUNT, type AmountKind } from '../../../src/api/records/money'
import { freeFrom } from '../orders/lists'
import { agreedWith, siteOf, type Order } from '../orders/model'
import { whenFined } from '../orders/fines'
import { whenMoved } from '../orders/moves'
import { aloneAt } from '../people/record'
import { book, centsOf } from './amounts'

/** Changes the income of an order. The amount becomes available together with the order's income. */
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

/** A fine is deducted at the next withdrawal, whenever its order is paid. */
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
