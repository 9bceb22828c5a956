/*
 * Calls the goods endpoints as an engineer, an administrator and a stranger, and checks answers,
 * refusals and stored effects. Each test starts from reset data and creates its own order with
 * `order`, whose `step` then brings deliveries or requests for quantities to that order. Most
 * checks go through the API, but some reach into the models directly, for instance to complete a
 * work order.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  orderserialnumber,
  checkSerialNum,
  getInventoryNew,
  getManualList,
  getServiceTaskList,
  manualCreate,
  problemSubmit,
  serialNumberAdd,
  serviceTaskEdit,
  verScanWriteOff,
} from '../../../src/api/goods'
import { workorder } from '../../../src/api/workorders'
import type { QuantityList } from '../../../src/api/records/quantity'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'
import { orders } from '../orders/model'
import { complete } from '../workorders/life'
import { workOrders } from '../workorders/model'

const engineer = as('13900000001')
const administrator = as('13900000000')
/**
 * Somebody with an account but no part in these orders, whose calls must be refused.
 */
const stranger = as('13900000005')

beforeAll(() => playServer())
// Registered serial numbers would otherwise carry over and count as duplicates in the next test.
beforeEach(() => reset())

/** An order for this test only, with the given products. */
async function order(more: object = {}) {
  const codes = (await turn('order', { site: '测试网点', proven: true, ...more })) as {
    orderCode: string
    workOrderCode: string
  }
  // Creating the order returns only its codes, so the site and the demand are read from the store.
  const { networkNo, demandNo } = orders.get(codes.orderCode)!
  const step = (name: string, how: object) => turn('step', { step: name, record: codes.orderCode, ...how })
  // The empty keyword in `site` matches every product, so the lists come back unfiltered.
  return { ...codes, networkNo, site: { networkNo, demandNo, keyword: '' }, step }
}

test('products are registered once, on the list or beside it, and by who works there', async () => {
  const { networkNo, site, step } = await order()
  const serials = (await step('deliver', { count: 5 })) as string[]
  const scan = (productSerialNum: string, who = engineer) =>
    who(checkSerialNum, { productSerialNum, networkNo, scanUser: '' })

  // Before each of the five scans the site must still have something open. The loop ends after the
  // fifth, when that no longer holds.
  for (const serial of [...serials, serials[0]!]) {
    expect(await engineer(verScanWriteOff, { networkNo })).toBe('未全部核销')
    expect(await scan(serial)).toMatchObject({ qvxFlag: '1', scanState: '01' })
    if (serial === serials[4]) break
  }
  // Scanning a number again, even by someone else, must not count twice: the rows below still add
  // up to 2 + 1 + 1 + 1 = 5.
  await scan(serials[0]!, administrator)
  expect(await administrator(verScanWriteOff, { networkNo })).toBe('已全部核销')
  const rows = await engineer(getInventoryNew, site)
  expect(rows!.map(({ serviceQuantity, scanQuantity }) => [serviceQuantity, scanQuantity])).toEqual([
    [2, 2],
    [1, 1],
    [1, 1],
    [1, 1],
  ])

  // Three numbers that weren't delivered: one of the own products, which gets '02' instead of
  // '01', one known product with the flag '0', and one that has no name at all.
  expect(await scan('LT2651037')).toMatchObject({ qvxFlag: '1', scanState: '02', productName: '家用摄像机' })
  expect(await scan('YX88001517')).toMatchObject({ qvxFlag: '0', productName: '人体感应探测器' })
  expect(await scan('6900000427715')).toMatchObject({ qvxFlag: '0', productName: '' })
  // The newest registration comes first, so this is the number scanned last. The five delivered
  // ones don't appear in this list.
  const [unknown, ...others] = (await engineer(getManualList, site))!
  expect(others).toHaveLength(2)
  const told = { ...unknown!, productName: '既有门磁', ...site, productPhotos: '', scanUser: '' }
  // With its id the entry is changed. The same number without an id would be a second
  // registration, which is refused.
  await engineer(manualCreate, { ...told, orderCode: '', workOrderCode: '' })
  await expect(engineer(manualCreate, { ...told, id: '', orderCode: '', workOrderCode: '' })).rejects.toThrow(
    '已登记',
  )
  expect(await engineer(getManualList, { ...site, keyword: '门磁' })).toMatchObject([{ id: unknown!.id }])
  await expect(scan(serials[0]!, stranger)).rejects.toThrow('权限')
})

test('outside of projects a serial number stands with its order, once', async () => {
  const { orderCode } = await order({ businessCategoryCode: 10 })
  // The name and model are sent empty, yet the list shows them, because they are taken from the
  // library.
  const serial = {
    orderCode,
    itemSerial: 'LT2611037',
    itemType: '1' as const,
    productName: '',
    productModel: '',
  }
  await engineer(serialNumberAdd, serial)
  // The second address adds the same number again. It answers without an error, and the number is
  // still listed once.
  await engineer(orderserialnumber, serial)
  // Without `itemSerial` the same endpoint lists instead of adding.
  expect(await engineer(orderserialnumber, { orderCode })).toEqual([
    { itemSerial: 'LT2611037', productName: '枪式摄像机 4MP', productModel: 'LT-C420' },
  ])
})

test('quantities hold up the end until they are sent; only open amounts and notes are taken', async () => {
  const { orderCode, workOrderCode, step } = await order()
  await step('askQuantities', { required: ['end'] })
  const work = workOrders.find((one) => one.workOrderCode === workOrderCode)!
  // Called on the model directly, so it throws here instead of returning a refusal through the
  // API.
  expect(() => complete(work)).toThrow('工量反馈')

  const list = (who: typeof engineer) =>
    who(getServiceTaskList, { orderCode }).then((one: QuantityList) => one.orderServiceTaskList!)
  // The first row can be edited and the fourth can't. Only the administrator sees unit prices.
  const [open, , , locked] = await list(engineer)
  expect([open!.unitPrice, (await list(administrator))[0]!.unitPrice]).toEqual([undefined, 65])
  // Also sends a note and a price that the engineer may not set; both must come out unchanged.
  const row = (id: string, actualAmount: string) => ({
    id,
    actualAmount,
    supplierNote: '已核对',
    qvxNote: '改',
    unitPrice: '1',
  })
  // '1e3' would be a number to JavaScript, but amounts must be plain decimals.
  await expect(engineer(serviceTaskEdit, [row(open!.id, '6'), row(open!.id, '1e3')])).rejects.toThrow(
    '不是数字',
  )
  await expect(stranger(serviceTaskEdit, [row(open!.id, '6')])).rejects.toThrow('权限')
  // The locked row is skipped without an error, so the open one beside it is still saved, with
  // 6.50 shortened to 6.5.
  await engineer(serviceTaskEdit, [row(open!.id, '6.50'), row(locked!.id, '99')])
  const [first, second, , fourth] = await list(administrator)
  expect(first).toMatchObject({ actualAmount: '6.5', supplierNote: '已核对', qvxNote: '', unitPrice: 65 })
  expect([second!.actualAmount, fourth!.actualAmount]).toEqual(['0', locked!.actualAmount])
  complete(work)
})

test('the first problem closes what the end asks for', async () => {
  const { orderCode, workOrderCode } = await order({ problem: { required: true, told: false } })
  // Loads the work order again on each call, so it shows the state after the problem was
  // submitted.
  const asked = async () => (await engineer(workorder, { workOrderCode })).items[0]
  expect(await asked()).toMatchObject({ id: 'ITEM_PROBLEM', completed: false })
  const problem = {
    orderCode,
    workOrderCode,
    productType: 20,
    productName: '',
    productModel: '',
    itemSerial: '',
    itemSerialType: '2' as const,
    reasonId: '1003',
    description: '左下角一列不亮',
    pictureList: [],
  }
  // Product type 10 needs a serial number; type 20 is accepted without one.
  await expect(engineer(problemSubmit, { ...problem, productType: 10 })).rejects.toThrow('序列号')
  await engineer(problemSubmit, problem)
  expect(await asked()).toMatchObject({ completed: true })
})
