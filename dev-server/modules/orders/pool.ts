import { grabPrice } from '../../../src/lib/orders/grabPrice'
import { control } from '../../controls'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { STATE, type Order } from './model'
import { checkMove, move } from './moves'

/** Shows an order to everybody who works alone, until one of them takes it. */
export function offerToPool(order: Order): void {
  if (order.orderStatus !== STATE.unassigned) refuse('只有待指派的订单可以放入抢单池')
  order.inPool = true
}

const pauses = collection<{ id: 'now'; text: string }>('poolPause')

/** Nobody can take anything until it is turned back; who tries reads `text`. */
control('pool', ({ paused, text = '' }: { paused: boolean; text?: string }) => {
  if (paused) pauses.add({ id: 'now', text })
  else pauses.clear()
})

/** "抢单": the first one has it, at a price that the server works out itself. */
export function grab(order: Order, user: User): void {
  const pause = pauses.get('now')
  if (pause) refuse(pause.text, '888')
  if (!order.inPool) refuse('该订单已被抢走，请选择其他订单')
  checkMove(order, 'assign')
  order.inPool = false
  order.supplierId = user.supplierId
  order.dispatchCost = grabPrice(order.individualPrice, order.taskName, order.priceMode)
  move(order, 'assign')
}
