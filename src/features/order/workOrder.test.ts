/*
 * Opens orders of the dev server through openOrder and checks which buttons actionsOf offers when
 * the questions about the appointment fail or come back without data. The first test puts faults
 * into the server, the second replaces the global fetch. Both share the server and the login that
 * beforeAll sets up, so each undoes its change at its end.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { appointmentStatus, orderOperateFlag } from '@/api/orders'
import { subTaskList } from '@/api/workorders'
import { codeLogin } from '@/api/accounts'
import { logIn, session } from '@/session'
import { faults } from '../../../dev-server/faults'
import { playServer } from '../../../dev-server/testing'
import { actionsOf } from '@/features/work-orders/actions'
import { openOrder } from './workOrder'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages')

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  logIn((await codeLogin({ phone: '13900000001', verificationCode: '246810' })).data, 'code')
})

/** The buttons of the first order in a state: 4 waits for its appointment, 2 for the visit. */
async function buttons(state: 4 | 2): Promise<string[]> {
  const { list } = (await subTaskList({ current: 1, pageSize: 1, disposeStateList: [state] })).data
  const { id, orderCode } = list[0]!
  const keys = { id, orderCode, operatorId: session.user.id, businessCategoryCode: '10' }
  // The scope stands in for the component that would otherwise own the computed values.
  const order = effectScope().run(() => openOrder(keys))!
  await order.init()
  expect(order.actable).toBe(true)
  // The spread reads the computed values once, so it has to come after `init`, which also fills
  // `dataModel`.
  return actionsOf({ ...order, isFinish: true, record: order.dataModel! }).map(({ text }) => text)
}

it('an order keeps its next step when the questions about its appointment fail', async () => {
  for (const key of ['appointmentStatus', 'orderOperateFlag', 'getOrderTaskList'])
    faults().push({ key, as: '500' })
  expect([await buttons(4), await buttons(2)]).toEqual([['预约'], ['开始任务']])
  // Empties the shared list in place, so that the next test meets no faults.
  faults().length = 0
})

it('an answer without data means an appointment to make, and no cancellation', async () => {
  // Held before the stub replaces it: other requests still go through it, and the end of the test
  // puts it back.
  const answer = fetch
  const silent = [appointmentStatus, orderOperateFlag].map(({ address }) => address)
  vi.stubGlobal('fetch', (address: string, options?: RequestInit) =>
    silent.some((one) => address.startsWith(one)) ? Response.json({ status: 0 }) : answer(address, options),
  )
  // Here even the order in state 2 shows 预约, whereas after the failed requests above it kept 开始任务.
  expect([await buttons(4), await buttons(2)]).toEqual([['预约'], ['预约']])
  vi.stubGlobal('fetch', answer)
})
