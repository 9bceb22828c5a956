import { DAY, HOUR } from '../../../src/lib/time'
import { WORK } from '../../../src/api/records/states'
import { at } from '../../clock'
import type { User } from '../../who'
import { createOrder, type NewOrder, type Order } from '../orders/model'
import { move } from '../orders/moves'
import { dispatch } from './life'

/**
 * Creates an old order that was submitted two days after its start. It has no visits, photos or logs, so that a whole
 * year of them takes little memory. The caller moves it on from there.
 */
export function pastOrder(given: NewOrder, engineer: User, start: number): Order {
  const order = at(start - DAY, () => {
    const made = createOrder({ ...given, past: true })
    move(made, 'assign')
    move(made, 'signin')
    return made
  })
  const work = at(start - DAY + HOUR, () => dispatch(order, { operatorId: engineer.id }))
  at(start, () => move(order, 'arrive', { work }))
  at(start + 5 * HOUR, () => {
    Object.assign(work, { workStatus: WORK.done, completeTime: start + 5 * HOUR })
    move(order, 'finish')
  })
  at(start + DAY, () => move(order, 'feedback'))
  return order
}
