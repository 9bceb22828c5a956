import { ORDER } from '../../../src/api/records/states'
import { beforeAll, expect, test } from 'vitest'
import { getOrderTaskList } from '../../../src/api/sop'
import { checkItem, workorder, subOrderDetail } from '../../../src/api/workorders'
import { KIND } from '../../../src/api/records/sop'
import { queryTodo } from '../../../src/api/workbench'
import { as } from '../../call'
import { playServer } from '../../testing'
import { who } from '../../who'
import { todo } from '../workbench/todo'
import { complete, mayEnd } from '../workorders/life'
import { workOrders } from '../workorders/model'
import { facts } from './facts'
import { orders } from './model'
import { kind, problemTold, type Waits } from './work'

beforeAll(() => playServer())

test('what a module adds stands on every screen that counts, checks or shows it', async () => {
  const engineer = as('13900000001')
  const order = orders.find((one) => one.orderStatus === ORDER.working)!
  const work = workOrders.find((one) => one.orderCode === order.orderCode)!
  const codes = { orderCode: order.orderCode, workOrderCode: work.workOrderCode }
  const list = () => engineer(getOrderTaskList, { ...codes, type: 1 })
  // Collects what still blocks: `end` for finishing the work order, `feedback` for handing in the
  // result of the order.
  const asked = async () => ({
    end: (await engineer(workorder, codes)).items.filter((item) => item.required && !item.completed),
    feedback: (await engineer(checkItem, codes)).items.filter((item) => item.required && !item.completed),
  })
  const before = await list()

  // The functions registered below read these variables at each call, so assigning to them changes
  // the kind without registering it again.
  let [waits, done]: [Waits[], boolean] = [[], false]
  kind(KIND.workList, {
    card: (one) =>
      one.orderCode === order.orderCode ? { taskName: '工量反馈', taskTitle: '', taskDes: '' } : undefined,
    required: () => waits,
    done: () => done,
  })
  expect((await list()).itemList).toContainEqual(
    expect.objectContaining({ taskType: KIND.workList, isRequire: false }),
  )
  // An optional task that isn't done must not lower the progress.
  expect((await list()).speed).toBe(before.speed)
  expect(await asked()).toEqual({ end: [], feedback: [] })

  waits = ['feedback']
  expect(await asked()).toMatchObject({ end: [], feedback: [{ id: 'ITEM_WORK' }] })
  // The wait moves from the feedback to the end of the work order, and the reported problem joins
  // it there.
  waits = ['list', 'end']
  order.problem.required = true
  expect(await asked()).toMatchObject({ end: [{ id: 'ITEM_PROBLEM' }, { id: 'ITEM_WORK' }], feedback: [] })
  expect(() => complete(work)).toThrow(/必做任务.*工量反馈、问题反馈/)
  done = true
  problemTold(order)
  // Both are settled now, one through `done` and the other through `problemTold`, and the progress
  // rises above its first value.
  expect(await asked()).toEqual({ end: [], feedback: [] })
  expect((await list()).speed).toBeGreaterThan(before.speed)

  // The check answers with a text to stop the completion, or with `false` to let it pass.
  mayEnd('test', (one) => one.id === work.id && '还在质检')
  // These two kinds are emptied so that no open task stops the completion before the check from
  // `mayEnd` does.
  kind(KIND.template, { card: () => undefined, required: () => [], done: () => true })
  kind(KIND.before, { card: () => undefined, required: () => [], done: () => true })
  expect(() => complete(work)).toThrow('还在质检')
  // The refused completion must leave the work order as it was.
  expect(work.workStatus).toBe(20)

  // The added fact gets the work order and the user of the request, and the built-in fields stay
  // beside it.
  facts('test', (_, { work: own, user }) => ({ collectionId: `${own?.id} ${user.id}` }))
  expect(await engineer(subOrderDetail, { ...codes, id: work.id })).toMatchObject({
    collectionId: `${work.id} ${who('13900000001')!.id}`,
    mustSupplierQuote: '0',
  })
  todo('parkCount', () => 7)
  expect((await engineer(queryTodo, { roleCode: '', accountNo: '' })).mobileEjectVO.parkCount).toBe(7)
})
