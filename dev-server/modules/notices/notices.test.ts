/*
 * Checks which phones hear about an order while it is assigned, signed for, dispatched, handed
 * over and grabbed. Four accounts listen at the same time, and after each group of steps the kinds
 * of notices they received are compared, in the order boss, one, other, alone.
 */
import { beforeAll, expect, it } from 'vitest'
import { phoneOf, playServer } from '../../testing'
import { who } from '../../who'
import { createOrder, orders } from '../orders/model'
import { grab, offerToPool } from '../orders/pool'
import { assign, changeTask, dispatch, signFor } from '../workorders/life'
import { messages } from './messages'

beforeAll(() => playServer())

const person = (digits: string) => who(`139000000${digits}`)!

function newOrder() {
  const { projectCode, networkNo, creator } = orders.all()[0]!
  const about = { taskType: '2200', taskName: '安装', orderDes: '', supplierId: '' } as const
  return createOrder({ ...about, projectCode, networkNo, creator })
}

/** The kinds of notices since the last call. */
async function watched(digits: string) {
  const { heard } = await phoneOf(digits)
  // Emptying `heard` makes each call report only what is new; frames other than pushed notices are
  // dropped.
  return () =>
    heard.splice(0).flatMap((frame) => {
      const { event, data } = frame as { event?: string; data?: { extras: { noticeType: number } } }
      return event === 'pushed' ? data!.extras.noticeType : []
    })
}

it('those concerned hear what happens to an order, once, and not what they did themselves', async () => {
  const [boss, one, other, alone] = await Promise.all(['00', '01', '11', '05'].map(watched))
  const told = () => [boss, one, other, alone].map((news) => news!())
  const order = newOrder()
  // Discards what creating the order may have sent.
  told()
  assign(order, person('00').supplierId)
  expect(messages.all().at(-1)).toMatchObject({ scene: 90000, extCode: order.orderCode })
  signFor(order, person('00'), person('00').roleList[0]!)
  const work = dispatch(order, { operatorId: person('01').id })
  expect(told()).toEqual([[10], [13], [], []])
  changeTask(work, { operatorId: person('11').id })
  // The engineer who lost the task gets kind 24, the new one gets 13 as on a dispatch.
  expect(told()).toEqual([[], [24], [13], []])

  const offered = newOrder()
  offerToPool(offered)
  grab(offered, person('05'))
  signFor(offered, person('05'), person('05').roleList[0]!)
  expect(told()).toEqual([[], [], [], []])
})
