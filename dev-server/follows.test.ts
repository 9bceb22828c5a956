import { beforeAll, beforeEach, expect, test } from 'vitest'
import { addCustomWorkLog } from '../src/api/attendance'
import {
  collectionApproval,
  getAppAllocationInfo,
  getAppInventoryInfo,
  getAppTaskCount,
  submitAllocation,
  submitCollection,
} from '../src/api/materials'
import { deleteSopResult, saveSopResult } from '../src/api/sop'
import { subOrderModify, supplieraddAttend } from '../src/api/workorders'
import { as } from './call'
import { signIn } from './modules/attendance/sign'
import { madeFile } from './modules/files'
import { collections, isOff } from './modules/materials/collections'
import { RANGE } from './modules/materials/range'
import { book, freeAt } from './modules/materials/stock'
import { orders } from './modules/orders/model'
import { sopItems } from './modules/sop/model'
import { workOrders, type WorkOrder } from './modules/workorders/model'
import { cancel } from './modules/workorders/life'
import { hereFor } from './modules/workorders/seed'
import { reset } from './scenarios'
import { playServer, turn } from './testing'
import { who } from './who'

/** What hangs on an order follows it: to another engineer, to another provider, into the void. "01" is 13900000001. */

beforeAll(() => playServer())
beforeEach(() => reset())

const phone = (digits: string) => `139000000${digits}`
const person = (digits: string) => who(phone(digits))!
const step = async (name: string, record: string, more = {}) =>
  (await turn('step', { step: name, record, ...more })) as string
const photo = (owner = '') => madeFile('照片.jpg', { svg: '<svg/>' }, { owner }).attachCode

/** An order that 01 works with 11, with all that can hang on it: each task is open, and the parcel has left. */
async function laden() {
  const { orderCode, workOrderCode } = (await turn('order', {
    site: '浒墅关文体中心',
    helpers: [phone('11')],
    proven: true,
  })) as { orderCode: string; workOrderCode: string }
  const order = orders.get(orderCode)!
  const work = workOrders.find((one) => one.workOrderCode === workOrderCode)!
  signIn(work, person('11'), hereFor(order, person('11')))
  const collection = await step('askCollection', orderCode)
  const parcel = await step('raiseTransfer', orderCode)
  await as(phone('11'))(submitAllocation, {
    allocationId: parcel,
    isOut: 1,
    remark: '',
    fileList: [photo()],
    logisticType: 1,
    logisticNumber: 'SF1',
    outTime: '',
  })
  book(order.networkNo, RANGE[0]!.sapCode, 4)
  const count = await step('askStockTake', orderCode)
  return { order, work, collection, parcel, count }
}
type Laden = Awaited<ReturnType<typeof laden>>

const give = ({ id, orderCode }: WorkOrder, digits: string) =>
  as(phone('00'))(subOrderModify, {
    id,
    orderCode,
    workDes: '继续施工',
    actualVisitTime: Date.now(),
    attendList: [],
    operatorId: person(digits).id,
  } as never)

const log = ({ work }: Laden, digits: string) =>
  as(phone(digits))(addCustomWorkLog, {
    workOrderCode: work.workOrderCode,
    feedbackInfo: '[]',
    feedbackInfoNew: '{}',
    detailAddress: '',
    simplifyAddress: '',
    workLogStatus: '0',
    isTriggerOnlineQuality: false,
  })
const prove = ({ order }: Laden, digits: string) => {
  const { id: itemId } = sopItems.find((one) => one.orderCode === order.orderCode && one.evidence !== '0')!
  return as(phone(digits))(saveSopResult, { itemId, attachCode: photo(), aiQualityState: false })
}
const collect = ({ collection: collectionId }: Laden, digits: string) =>
  as(phone(digits))(submitCollection, {
    collectionId,
    engineerId: '',
    scanList: [],
    detailList: [
      {
        ...RANGE[0]!,
        materialNo: RANGE[0]!.sapCode,
        thisCount: 1,
        canCollectionCount: 9,
      },
    ],
  })

const tasks: Record<string, (on: Laden, digits: string) => Promise<unknown>> = {
  'sign for the parcel': ({ parcel: allocationId }, digits) =>
    as(phone(digits))(getAppAllocationInfo, { allocationId, isOut: 0 }),
  'count the stock': ({ count: feedbackId }, digits) =>
    as(phone(digits))(getAppInventoryInfo, { feedbackId }),
  'collect products': collect,
  'write the log': log,
  'send a photo': prove,
}

/** Who can do what afterwards: 01 and 11 were there, 12 is new. */
test.each<[event: string, happen: (on: Laden) => unknown, may: Record<keyof typeof tasks, string[]>]>([
  [
    'goes to another engineer',
    ({ work }) => give(work, '12'),
    {
      'sign for the parcel': ['12'],
      'count the stock': ['12'],
      'collect products': ['12'],
      'write the log': ['01', '11', '12'],
      'send a photo': ['01', '11', '12'],
    },
  ],
  [
    'loses a helper',
    ({ work }) =>
      as(phone('01'))(supplieraddAttend, { workOrder: work.workOrderCode, attendList: [] } as never),
    {
      'sign for the parcel': ['01'],
      'count the stock': ['01'],
      'collect products': ['01'],
      'write the log': ['01', '11'],
      'send a photo': ['01', '11'],
    },
  ],
  [
    'is voided',
    ({ order }) => cancel(order, '1', '用户取消'),
    {
      // What has left the warehouse has to arrive somewhere, and what lies at the site is still there.
      'sign for the parcel': ['01'],
      'count the stock': ['01'],
      'collect products': [],
      'write the log': ['01', '11'],
      'send a photo': ['01', '11'],
    },
  ],
])('an order that %s', async (_, happen, may) => {
  const on = await laden()
  await happen(on)
  for (const [task, act] of Object.entries(tasks)) {
    const outcome = (digits: string) =>
      act(on, digits).then(
        () => digits,
        (error: Error) => (error.name === 'TypeError' ? String(error) : ''),
      )
    const done = []
    for (const digits of ['01', '11', '12']) done.push(await outcome(digits))
    expect([task, done.filter(Boolean)]).toEqual([task, may[task]])
  }
})

test('a voided order takes nothing out of the warehouse', async () => {
  const on = await laden()
  await collect(on, '01')
  const one = collections.get(on.collection)!
  const free = () => freeAt(one.warehouseId).get(RANGE[0]!.sapCode)!
  const [held, waiting] = [free(), (await as(phone('11'))(getAppTaskCount, { engineerId: '' })).waitCount]
  const sent = await step('raiseTransfer', on.order.orderCode)
  cancel(on.order, '1', '用户取消')
  expect(isOff(one)).toBe(true)
  expect(free()).toBe(held + 1)
  expect((await as(phone('11'))(getAppTaskCount, { engineerId: '' })).waitCount).toBe(waiting - 1)
  const approve = { collectionId: on.collection, approvalResult: 1 as const }
  await expect(as(phone('11'))(collectionApproval, approve)).rejects.toThrow('已作废')
  const parcel = { allocationId: sent, isOut: 1 as const, remark: '', fileList: [photo()] }
  await expect(
    as(phone('11'))(submitAllocation, { ...parcel, logisticType: 1, logisticNumber: 'SF1', outTime: '' }),
  ).rejects.toThrow('已作废')
})

test('who hands in later changes nothing that others did', async () => {
  const on = await laden()
  const { id } = await prove(on, '01')
  await give(on.work, '12')
  await expect(as(phone('01'))(deleteSopResult, { id })).rejects.toThrow('权限')
})
