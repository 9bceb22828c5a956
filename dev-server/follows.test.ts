/*
 * Makes orders with open tasks, lets something happen to them, and then tries as several people
 * what can still be done. `laden` builds such an order through the switches, a handler and direct
 * calls into the modules, and returns its records with the numbers of its tasks; the helpers take
 * these and the last digits of a phone. A refusal is a result here like any other, so the table
 * lists who is let through. Records are reset before each test, and within a test the calls build
 * on each other.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { addCustomWorkLog } from '../src/api/attendance'
import { procjectChangeApply, procjectChangeDetail, supplierConfirm } from '../src/api/changes'
import {
  collectionApproval,
  getAppAllocationInfo,
  getAppInventoryInfo,
  getAppTaskCount,
  submitAllocation,
  submitCollection,
} from '../src/api/materials'
import { serviceInfoIsRead } from '../src/api/orders'
import { createAuotaOrder, quotaOrderDetail } from '../src/api/quotes'
import { saveReplace } from '../src/api/repairs'
import { ORDER, WORK } from '../src/api/records/states'
import { deleteSopResult, saveSopResult } from '../src/api/sop'
import { subOrderModify, supplieraddAttend } from '../src/api/workorders'
import { as } from './call'
import { signIn } from './modules/attendance/sign'
import { give as giveChange } from './modules/changes/given'
import { madeFile } from './modules/files'
import { collections, isOff } from './modules/materials/collections'
import { RANGE } from './modules/materials/range'
import { book, freeAt } from './modules/materials/stock'
import { messages } from './modules/notices/messages'
import { orders } from './modules/orders/model'
import { sopItems } from './modules/sop/model'
import { workOrders, type WorkOrder } from './modules/workorders/model'
import { assign, cancel, orderRectification, reject } from './modules/workorders/life'
import { hereFor } from './modules/workorders/seed'
import { reset } from './scenarios'
import { playServer, turn } from './testing'
import { who } from './who'

/** What hangs on an order follows it: to another engineer, to another provider, into the void. "01" is 13900000001. */

beforeAll(() => playServer())
beforeEach(() => reset())

const phone = (digits: string) => `139000000${digits}`
/**
 * Looks the user up at each call, since a record kept from before a reset could be out of date.
 */
const person = (digits: string) => who(phone(digits))!
const step = async (name: string, record: string, more = {}) =>
  (await turn('step', { step: name, record, ...more })) as string
const photo = (owner = '') => madeFile('照片.jpg', { svg: '<svg/>' }, { owner }).attachCode

/** An order that 01 works with 11, with all that can hang on it: each task is open, and the parcel has left. */
async function laden() {
  // The size of the map gives each order a site with another name, as one test needs three of
  // them.
  const { orderCode, workOrderCode } = (await turn('order', {
    site: `浒墅关文体中心${orders.size}`,
    helpers: [phone('11')],
    proven: true,
  })) as { orderCode: string; workOrderCode: string }
  const order = orders.get(orderCode)!
  const work = workOrders.find((one) => one.workOrderCode === workOrderCode)!
  signIn(work, person('11'), hereFor(order, person('11')))
  const collection = await step('askCollection', orderCode)
  const parcel = await step('raiseTransfer', orderCode)
  // 11 sends the parcel off, so what is left open is its arrival, which the task 'sign for the
  // parcel' asks for with `isOut: 0`.
  await as(phone('11'))(submitAllocation, {
    allocationId: parcel,
    isOut: 1,
    remark: '',
    fileList: [photo()],
    logisticType: 1,
    logisticNumber: 'SF1',
    outTime: '',
  })
  // Puts four pieces at the site under the order's `networkNo`, before the count is asked for. A
  // voided order has to send them back from there.
  book(order.networkNo, RANGE[0]!.sapCode, 4)
  const count = await step('askStockTake', orderCode)
  return { order, work, collection, parcel, count }
}
type Laden = Awaited<ReturnType<typeof laden>>

/**
 * The empty `attendList` drops the helper along with the change of engineer, which is why 11 loses
 * the parcel, the count and the collection together with 01.
 */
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
/**
 * Takes the first item of the order whose `evidence` is not '0'. The answer has the `id` of the
 * saved result, by which a later call can try to delete it.
 */
const prove = ({ order }: Laden, digits: string) => {
  const { id: itemId } = sopItems.find((one) => one.orderCode === order.orderCode && one.evidence !== '0')!
  return as(phone(digits))(saveSopResult, { itemId, attachCode: photo(), aiQualityState: false })
}
/**
 * Asks for one piece, which is the +1 that the warehouse gets back when the order is voided.
 */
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

/**
 * The keys have to match those in the table of expectations, and the tasks run in this sequence on
 * the same order. The first two send just an id and hand nothing in: being given the task's data
 * counts as being allowed to do it.
 */
const tasks: Record<string, (on: Laden, digits: string) => Promise<unknown>> = {
  'sign for the parcel': ({ parcel: allocationId }, digits) =>
    as(phone(digits))(getAppAllocationInfo, { allocationId, isOut: 0 }),
  'count the stock': ({ count: feedbackId }, digits) =>
    as(phone(digits))(getAppInventoryInfo, { feedbackId }),
  'collect products': collect,
  'write the log': log,
  'send a photo': prove,
  'report spare parts': ({ order }, digits) =>
    as(phone(digits))(saveReplace, {
      taskNo: order.orderCode,
      itemList: [],
      repairAttachCodeList: [],
      useReplacementFlag: '0',
    }),
}

/** Who can do what afterwards: 01 and 11 were there, 12 is new, and an administrator. */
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
      'report spare parts': ['01', '11', '12'],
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
      'report spare parts': ['01', '11', '12'],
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
      'report spare parts': ['01', '11', '12'],
    },
  ],
])('an order that %s', async (_, happen, may) => {
  const on = await laden()
  await happen(on)
  for (const [task, act] of Object.entries(tasks)) {
    // Someone who is let through leaves his digits, someone refused an empty text, which is
    // filtered out. A TypeError is kept as text, so that a mistake in the code fails the
    // comparison and does not pass for a refusal. After the order goes to 12, the parcel yields
    // '', '' and '12', hence ['12'].
    const outcome = (digits: string) =>
      act(on, digits).then(
        () => digits,
        (error: Error) => (error.name === 'TypeError' ? String(error) : ''),
      )
    const done = []
    // One after another, since all three work on the same records and their sequence should be the
    // same in each run.
    for (const digits of ['01', '11', '12']) done.push(await outcome(digits))
    expect([task, done.filter(Boolean)]).toEqual([task, may[task]])
  }
})

test('a voided order takes nothing out of the warehouse', async () => {
  const on = await laden()
  await collect(on, '01')
  const one = collections.get(on.collection)!
  const free = () => freeAt(one.warehouseId).get(RANGE[0]!.sapCode)!
  // Both numbers are taken after the collection and before the second transfer. For the count to
  // end at `waiting - 1`, whatever that transfer adds has to be gone as well as the collection.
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

test('all products at the site of a voided order go back to the warehouse', async () => {
  const { order } = await laden()
  // A second product beside the four pieces from `laden`, so that the return has to take more than
  // one kind.
  const [, second] = RANGE
  book(order.networkNo, second!.sapCode, 1)
  cancel(order, '1', '用户取消')
  expect(messages.filter(({ content }) => content.endsWith('仍请签收'))).toHaveLength(1)
  const allocationId = await step('raiseTransfer', order.orderCode, { back: true })
  const sent = { allocationId, isOut: 1 as const, remark: '', fileList: [photo()] }
  await as(phone('01'))(submitAllocation, { ...sent, logisticType: 1, logisticNumber: 'SF2', outTime: '' })
  // Of the four pieces and the one, nothing is free at the site as soon as the return has left;
  // nobody has to sign for it first.
  expect([...freeAt(order.networkNo).values()].every((count) => count === 0)).toBe(true)
})

test('nothing is to be mended at a voided order', async () => {
  const { order } = await laden()
  // The void is called on the first order alone; the order for the mending and its work are
  // records of their own and have to follow it.
  const { order: mending, work } = orderRectification(order, '支架松动', person('01').id)
  cancel(order, '1', '用户取消')
  expect([mending.orderStatus, work!.workStatus]).toEqual([ORDER.void, WORK.void])
})

test('who hands in later changes nothing that others did', async () => {
  const on = await laden()
  // The photo is 01's own. He may still add photos after the order has gone to 12, as the table
  // shows, but he can no longer delete even this one.
  const { id } = await prove(on, '01')
  await give(on.work, '12')
  await expect(as(phone('01'))(deleteSopResult, { id })).rejects.toThrow('权限')
})

test('the next provider begins with a quotation of his own', async () => {
  const orderCode = await step('newOrder', 'WD0001', { taskType: '2200' })
  const order = orders.get(orderCode)!
  assign(order, person('00').supplierId)
  await step('askQuotation', orderCode, { version: '1' })
  const row = {
    id: '1',
    quotaName: '布线',
    className: '',
    brand: '',
    specifications: '',
    provinceName: '',
    cityName: '',
    unit: '米',
    price: '12.5',
    quotaNum: '40',
    quotaConfigId: '',
    standardCode: '',
    quoteSource: '',
  }
  const quotation = { taskNo: orderCode, remark: '', version: 0, profitRate: '8', taxRate: '6' }
  const lists = { materialQuoteList: [], manualQuoteList: [row], otherQuoteList: [] }
  const quote = (digits: string) =>
    as(phone(digits))(createAuotaOrder, { ...quotation, ...lists } as never) as Promise<{ quoteNo: string }>
  const reads = (digits: string, asked: object) => as(phone(digits))(quotaOrderDetail, asked as never)
  const { quoteNo } = await quote('00')
  // Without a reading first, `order.read` might be empty anyway, and the check after the next
  // assignment would prove nothing.
  await as(phone('00'))(serviceInfoIsRead, { orderCode, showType: 1 } as never)
  reject(order, '费用不合适')
  assign(order, person('05').supplierId)
  expect(order.read).toEqual({})
  // The new provider gets null and no refusal, by the order's code as well as by the number of the
  // earlier quotation. The one who wrote it is refused once the order is no longer his.
  expect(await reads('05', { taskNo: orderCode })).toBeNull()
  expect(await reads('05', { quoteNo })).toBeNull()
  await expect(reads('00', { quoteNo })).rejects.toThrow('权限')
  expect((await quote('05')).quoteNo).not.toBe(quoteNo)
})

test('changes of a price see each other, and end with their order', async () => {
  const [first, second, third] = [await laden(), await laden(), await laden()].map(({ order }) => order)
  const detail = (changeNo: string) => as(phone('00'))(procjectChangeDetail, { changeNo })
  const site = async (changeNo: string) => (await detail(changeNo))!.networkLists?.[0]
  const more = await step('giveChange', first!.orderCode, { by: 300 })
  const less = await step('giveChange', first!.orderCode, { by: -100 })
  await as(phone('00'))(supplierConfirm, { changeNo: more, supplierApproval: '1', reason: '' })
  // `less` was made before `more` was confirmed, and yet it starts from 1680 + 300 = 1980 and ends
  // at 1880. `more` keeps its own start of 1680.
  expect(await site(less)).toMatchObject({ beforeChangeMoney: 1980, afterChangeMoney: 1880 })
  expect(await site(more)).toMatchObject({ beforeChangeMoney: 1680, afterChangeMoney: 1980 })

  const own = (await as(phone('01'))(procjectChangeApply, {
    changeOrderNo: second!.orderCode,
    changeIncomeNo: '',
    applyType: 0,
    attachCodes: '',
    changeContent: '',
    changeRemark: '实施方案',
    costMoney: '80',
  })) as string
  // Called directly because the switch for steps takes a single record, and this change spans two
  // orders.
  const both = giveChange([second!, third!], 50).changeNo
  cancel(second!, '1', '用户取消')
  expect(await as(phone('01'))(procjectChangeDetail, { changeNo: own })).toMatchObject({
    changeStateName: '已作废',
  })
  // One of its two orders is left, so the change stays open with its full 50. Once the other is
  // void too, it can no longer be confirmed.
  expect(await detail(both)).toMatchObject({ costMoney: 50, changeStateName: '待审核' })
  cancel(third!, '1', '用户取消')
  await expect(
    as(phone('00'))(supplierConfirm, { changeNo: both, supplierApproval: '1', reason: '' }),
  ).rejects.toThrow('撤回')
})
