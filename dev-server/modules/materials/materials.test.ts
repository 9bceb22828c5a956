/*
 * Plays material collections, transfers and stock-takes from request to decision. The app's own
 * API functions are called as an engineer, a warehouse manager or an outsider, while `turn` plays
 * the maker's staff, who place orders, raise requests and audit counts. Answers are then compared
 * with the server's stock, orders and messages, which the tests read directly. The scenario is
 * reset before each test, so a test may use up stock and still count on the seeded quantities. A
 * request yields an id, and the later calls of the flow need that id.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  collectionApproval,
  collectionCheckSerialNum,
  getAppAllocationInfo,
  getAppCollectionInfo,
  getAppInventoryInfo,
  getAppNormalList,
  getAppTaskCount,
  getAppWarehouseList,
  getWaitCollectionProductList,
  getWarehouseManagerTaskList,
  submitAllocation,
  submitCollection,
  submitManagerFeedback,
} from '../../../src/api/materials'
import { checkSerialNum, getInventoryNew } from '../../../src/api/goods'
import { STOCK_TAKE, type AskedTasks, type AskedWarehouses } from '../../../src/api/records/material'
import { KIND } from '../../../src/api/records/sop'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { phoneOf, playServer, turn } from '../../testing'
import { madeFile } from '../files'
import { messages } from '../notices/messages'
import { orders } from '../orders/model'
import { cardsOf } from '../orders/work'
import { serialsAt, stockAt } from './stock'

/**
 * The seed gives field tasks to both the engineer and the manager, but all three warehouses to the
 * manager alone. The stranger has no part in the tasks and serves to check refusals.
 */
const engineer = as('13900000001')
const manager = as('13900000011')
const stranger = as('13900000005')

beforeAll(() => playServer())
beforeEach(() => reset())

/**
 * The page is large enough to hold all the rows of a user, as the first test looks for each state
 * on a single page.
 */
const list = { keyword: '', engineerId: '', pageNum: 1, pageSize: 200 }
const asked: AskedTasks = { ...list, waitProcessFlag: 0, isWarehouseManager: false }
/**
 * A product that the place has never had counts as 0, so a new site can be compared like a
 * warehouse.
 */
const left = (place: string, materialNo: string) => stockAt(place).get(materialNo)?.left ?? 0
const file = (owner = '') => madeFile('照片.jpg', { svg: '<svg/>' }, { owner }).attachCode

/** An order for this test only, with a request by the maker. */
async function ask(step: string, how: object = {}) {
  // Each call makes an order of its own, so two requests never meet on the same order. The step
  // returns the id of what it raised, a collection or a transfer, and `how` is passed on to it,
  // such as `kinds: 1`.
  const { orderCode } = (await turn('order', { site: '测试网点', proven: true })) as { orderCode: string }
  const id = (await turn('step', { step, record: orderCode, ...how })) as string
  return { id, orderCode, networkNo: orders.get(orderCode)!.networkNo }
}

// Depends on the seed, which must leave both users with a task in each of the states 1 to 13. A
// new state needs a seeded task and an entry here.
test('both have a task of every state, and the counts are those of the lists', async () => {
  for (const who of [engineer, manager]) {
    const { list: rows } = await who(getAppNormalList, asked)
    expect([...new Set(rows.map(({ state }) => state))].sort((a, b) => a - b)).toEqual([
      1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13,
    ])
    const counts = await who(getAppTaskCount, { engineerId: '' })
    const open = await who(getAppNormalList, { ...asked, waitProcessFlag: 1 })
    // The open tasks of the user's own list and those waiting in his warehouses are counted apart,
    // and `waitCount` is their sum.
    expect(counts.noManagerCount).toBe(open.total)
    const warehouses = await who(getAppWarehouseList, {
      ...list,
      stateList: [],
      isAll: '1',
    } as AskedWarehouses)
    const waiting = warehouses.list.reduce((sum, { waitTaskCount }) => sum + waitTaskCount, 0)
    expect(counts).toMatchObject({ asManagerCount: waiting, waitCount: open.total + waiting })
    // Three is the number of seeded warehouses, so the flag must be true for the manager and false
    // for the engineer.
    expect(counts.isWarehouseManager).toBe(warehouses.total === 3)
  }
  expect((await engineer(getAppNormalList, asked)).total).toBeGreaterThan(50)
})

test('a collection reserves what it takes, its rejection frees that, its approval lowers the stock once', async () => {
  const phone = await phoneOf('01')
  const first = await ask('askCollection')
  expect(JSON.stringify(phone.heard)).toContain(first.id)
  const second = await ask('askCollection')
  const groups = await engineer(getWaitCollectionProductList, { collectionId: first.id })
  const model = groups[0]!.modelList[0]!
  const most = model.canCollectionCount
  // Only the main warehouse has serial numbers with this prefix from the seed: two for each of its
  // first ten models.
  const serial = serialsAt('CK0001').find((one) => one.startsWith('LTW'))!
  const send = (one: typeof first, thisCount: number, serials: string[] = []) => {
    // A scanned device is a row of its own with a count of 1, besides the row for the quantity
    // typed in. Both rows carry the same model, so they draw on the same stock.
    const scanned = serials.map((productSerialNum) => ({ ...model, thisCount: 1, productSerialNum }))
    return engineer(submitCollection, {
      collectionId: one.id,
      engineerId: '',
      detailList: [{ ...model, thisCount }, ...scanned],
      scanList: scanned,
    })
  }
  const before = left('CK0001', model.materialNo)
  // The order's card for the collection must follow its state: finished once submitted, and open
  // again after a rejection.
  const isDone = () =>
    cardsOf(orders.get(first.orderCode)!).find(({ taskType }) => taskType === KIND.draw)!.isFinish

  // The quantity and the scanned device add up: `most` + 1 is one more than is available.
  await expect(send(first, most, [serial])).rejects.toThrow('只剩')
  await expect(stranger(getAppCollectionInfo, { collectionId: first.id })).rejects.toThrow('权限')
  expect(isDone()).toBe(false)
  // The same serial number sent twice counts once, so this is (`most` - 1) + 1 = `most`, just
  // within the limit. The rows read back after the rejection show it once, too.
  await send(first, most - 1, [serial, serial])
  expect(isDone()).toBe(true)
  await expect(send(first, 1)).rejects.toThrow('等待审批')
  // The first collection now reserves all that was available, though nothing has left the stock
  // yet. Quantity and serial number are both held against the second one.
  await expect(send(second, 1)).rejects.toThrow('只剩0件')
  const scan = { productSerialNum: serial, networkNo: '', scanUser: '' }
  await expect(engineer(collectionCheckSerialNum, { ...scan, collectionId: second.id })).rejects.toThrow(
    '其他领用单',
  )

  await expect(engineer(collectionApproval, { collectionId: first.id, approvalResult: 1 })).rejects.toThrow(
    '管理员',
  )
  await manager(collectionApproval, { collectionId: first.id, approvalResult: 0, rejectRemark: '太多了' })
  expect(isDone()).toBe(false)
  // A rejected collection keeps its rows, so that the engineer can correct them, while
  // `canCollectionCount` is back at `most` because the reservation has ended.
  expect(await engineer(getAppCollectionInfo, { collectionId: first.id })).toMatchObject({
    auditState: 2,
    rejectRemark: '太多了',
    detailList: [
      { thisCount: most - 1, canCollectionCount: most },
      { thisCount: 1, productSerialNum: serial },
    ],
  })
  // This one stays unapproved to the end, so its piece is reserved but must not show in the stock
  // below.
  await send(second, 1)
  await send(first, 2, [serial])
  await manager(collectionApproval, { collectionId: first.id, approvalResult: 1 })
  await expect(manager(collectionApproval, { collectionId: first.id, approvalResult: 1 })).rejects.toThrow(
    '已审批通过',
  )
  // Two pieces by quantity and one scanned make 3. The refused second approval must not take them
  // again.
  expect(left('CK0001', model.materialNo)).toBe(before - 3)
  expect(left(first.networkNo, model.materialNo)).toBe(3)
  // Products from the warehouse are on the site's list, where they can be registered.
  const registered = await engineer(checkSerialNum, { ...scan, networkNo: first.networkNo })
  expect(registered).toMatchObject({ scanState: '01', qvxFlag: '1' })
})

test('a transfer leaves one place when it is sent and reaches the other when it is signed for', async () => {
  const { id, networkNo, orderCode } = await ask('raiseTransfer')
  const out = await manager(getAppAllocationInfo, { allocationId: id, isOut: 1 })
  expect(out).toMatchObject({ taskState: 0, demandNetworkName: '云栖里项目中心仓' })
  // The receiver has no task until the products are sent, so his side of the transfer can't be
  // found yet.
  await expect(engineer(getAppAllocationInfo, { allocationId: id, isOut: 0 })).rejects.toThrow('不存在')
  const total = (place: string) => [...stockAt(place).values()].reduce((sum, one) => sum + one.left, 0)
  // The step takes up to three kinds with at most two pieces of each, so the sum is read from the
  // task rather than fixed here.
  const [before, moved] = [total('CK0001'), out.detailList.reduce((sum, { count }) => sum + count, 0)]

  const given = { allocationId: id, remark: '当面清点', fileList: [file()] }
  const parcel = { ...given, isOut: 1, logisticType: 1, logisticNumber: 'SF1', outTime: '' } as const
  // This way of sending needs a time from the sender. With type 1 the empty `outTime` is accepted,
  // and the answer further down shows a date all the same.
  await expect(manager(submitAllocation, { ...parcel, logisticType: 2 })).rejects.toThrow('请选择调出时间')
  await manager(submitAllocation, parcel)
  await expect(manager(submitAllocation, parcel)).rejects.toThrow('已发货')
  // On the way, the products belong to neither place: the sender's stock is lower and the site
  // still has none.
  expect([total('CK0001'), total(networkNo)]).toEqual([before - moved, 0])
  const arrives = await engineer(getAppAllocationInfo, { allocationId: id, isOut: 0 })
  // The receiver doesn't get the sender's remarks and photos as his own.
  expect(arrives).toMatchObject({ taskState: 0, outRemark: '', fileList: [], logisticNumber: 'SF1' })
  expect(arrives).toMatchObject({ outDemandNetworkName: '云栖里项目中心仓' })
  expect(arrives.outTime).toMatch(/^\d{4}-/)
  await engineer(submitAllocation, { ...given, isOut: 0, signFile: file('100001') })
  expect(total(networkNo)).toBe(moved)
  expect(messages.all().at(-1)!.content).toContain('已签收您调出的产品')

  // The product is on the site's list and can be registered there; after its return it is in neither.
  const listed = async () => {
    const rows = await engineer(getInventoryNew, { networkNo, demandNo: '', keyword: '' } as never)
    return rows!.reduce((sum, { serviceQuantity }) => sum + Number(serviceQuantity), 0)
  }
  expect(await listed()).toBe(moved)
  // The site already has stock from the transfer, so this request brings nothing new and the sums
  // stay comparable.
  const onSite = (await turn('step', { step: 'askCollection', record: orderCode, onSite: true })) as string
  const [device = ''] = serialsAt(networkNo)
  const scan = { productSerialNum: device, networkNo, scanUser: '', collectionId: onSite }
  expect(await engineer(collectionCheckSerialNum, scan)).toMatchObject({ canCollectionCount: 1 })
  await engineer(checkSerialNum, scan)
  // One kind goes back, with two pieces. Registering the device before didn't lower the stock, so
  // list, stock and serial numbers must all end at `moved` - 2.
  const back = (await turn('step', {
    step: 'raiseTransfer',
    record: orderCode,
    back: true,
    kinds: 1,
  })) as string
  await engineer(submitAllocation, { ...parcel, allocationId: back })
  expect([await listed(), total(networkNo)]).toEqual([moved - 2, moved - 2])
  expect(serialsAt(networkNo)).toHaveLength(moved - 2)
})

// Three requests want the same product: each collection 1 piece, the new transfer 2. The seed has
// an older transfer that also waits for 1.
test('where a count finds less, the sender sends less and the manager decides who gets the rest', async () => {
  const [first, second] = [await ask('askCollection'), await ask('askCollection')]
  const { id: transfer } = await ask('raiseTransfer', { kinds: 1 })
  const groups = await engineer(getWaitCollectionProductList, { collectionId: first.id })
  const materialNo = [...stockAt('CK0001').keys()][0]!
  const model = groups.flatMap(({ modelList }) => modelList).find((one) => one.materialNo === materialNo)!
  for (const { id: collectionId } of [first, second])
    await engineer(submitCollection, {
      collectionId,
      engineerId: '',
      detailList: [{ ...model, thisCount: 1 }],
    })
  // Sets the stock of the warehouse's first product by the regular way: request, feedback,
  // accepted audit. `kinds: 1` limits the stock-take to that product.
  const count = async (left: number) => {
    const id = (await turn('step', { step: 'askStockTake', record: 'CK0001', kinds: 1 })) as string
    const [row] = (await manager(getAppInventoryInfo, { feedbackId: id })).detailList[0]!.detailList
    const detailList = [{ detailId: row!.id, remainingCount: left }]
    await manager(submitManagerFeedback, { feedbackId: id, detailList, remark: '', fileList: [] })
    await turn('step', { step: 'auditStockTake', record: id })
  }
  const parcel = {
    allocationId: transfer,
    remark: '',
    fileList: [file()],
    logisticNumber: 'SF1',
    outTime: '',
  }
  const send = () => manager(submitAllocation, { ...parcel, isOut: 1, logisticType: 1 })
  const judge = (collectionId: string) => manager(collectionApproval, { collectionId, approvalResult: 1 })

  // One of the two is reserved for an older transfer.
  await count(2)
  expect(messages.all().at(-1)!.content).toContain('改为1件')
  expect(
    (await manager(getAppAllocationInfo, { allocationId: transfer, isOut: 1 })).detailList,
  ).toMatchObject([{ count: 1 }])
  // Of 2 pieces, the older transfer holds one and the new one the other, so nothing is left for a
  // collection. The request itself stays as it was, with only its available count at 0.
  await expect(judge(first.id)).rejects.toThrow('只剩0件，请驳回')
  const waiting = await manager(getAppCollectionInfo, { collectionId: first.id })
  expect(waiting.detailList).toMatchObject([{ thisCount: 1, canCollectionCount: 0 }])
  await send()
  // Sending left 1 piece, and this count finds 2 again. One is still held for the older transfer,
  // so just one collection can be approved. The other pending one doesn't block it: whichever is
  // judged first gets the piece.
  await count(2)
  await judge(second.id)
  await expect(judge(first.id)).rejects.toThrow('只剩0件，请驳回')
  expect(left('CK0001', materialNo)).toBe(1)
})

// The same stock-take is fed back twice: rejected with 5 missing of each product, then accepted
// with 1 missing.
test('an accepted stock-take corrects the books, also when something left meanwhile', async () => {
  const id = (await turn('step', { step: 'askStockTake', record: 'CK0001', kinds: 2 })) as string
  const count = async (lost: number) => {
    const { detailList } = await manager(getAppInventoryInfo, { feedbackId: id })
    const rows = detailList.flatMap((site) => site.detailList)
    await manager(submitManagerFeedback, {
      feedbackId: id,
      detailList: rows.map((row) => ({ detailId: row.id, remainingCount: row.expectedCount - lost })),
      remark: '',
      fileList: [],
    })
    return rows
  }
  const audit = (more = {}) => turn('step', { step: 'auditStockTake', record: id, ...more })
  await count(5)
  // A reason makes the step reject; without one it accepts.
  await audit({ reason: '请重新清点' })
  expect(await manager(getAppInventoryInfo, { feedbackId: id })).toMatchObject({
    feedbackState: STOCK_TAKE.rejected,
    rejectReason: '请重新清点',
  })
  const before = [...stockAt('CK0001')].slice(0, 2)
  await count(1)
  const transfer = await ask('raiseTransfer', { kinds: 1 })
  const sent = {
    allocationId: transfer.id,
    remark: '',
    fileList: [file()],
    logisticNumber: 'SF1',
    outTime: '',
  }
  // Leaves between the count and its approval, with 2 pieces of the first product.
  await manager(submitAllocation, { ...sent, isOut: 1, logisticType: 1 })
  await audit()
  const now = stockAt('CK0001')
  // The first product falls by 2 sent + 1 missing = 3, the second by 1 missing. Writing the
  // counted quantity into the books instead would undo the transfer.
  expect(before.map(([materialNo, one]) => one.left - now.get(materialNo)!.left)).toEqual([3, 1])
  const rows = await manager(getWarehouseManagerTaskList, {
    ...list,
    warehouseId: 'CK0001',
    createTime: '',
    stateList: [12],
    isAll: '1',
  })
  expect(rows.list.some(({ dataId }) => dataId === id)).toBe(true)
})

// With a real delivery of 5, the on-site request must book just these 5, not the sample products
// that it brings to a site without deliveries.
test('what the maker has sent to a site can be taken and scanned there', async () => {
  const { orderCode: record } = (await turn('order', { site: '测试网点', proven: true })) as {
    orderCode: string
  }
  const [productSerialNum = ''] = (await turn('step', { step: 'deliver', record, count: 5 })) as string[]
  const collectionId = (await turn('step', { step: 'askCollection', record, onSite: true })) as string
  const groups = await engineer(getWaitCollectionProductList, { collectionId })
  expect(groups.reduce((sum, { productCount }) => sum + productCount, 0)).toBe(5)
  const scan = { productSerialNum, networkNo: '', scanUser: '', collectionId }
  expect(await engineer(collectionCheckSerialNum, scan)).toMatchObject({ canCollectionCount: 1 })
})
