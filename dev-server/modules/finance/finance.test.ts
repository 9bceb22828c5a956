/*
 * Drives the finance handlers through their API calls, as a provider's administrator and as users
 * who may not see the finances. Provider actions go through the caller that as() returns, while
 * the maker's side is played with turn and a named step. The server is set up once and nothing
 * here resets records between tests, so each test picks its settlements and contracts from what is
 * waiting at that moment. Expected refusals are matched by a part of their message.
 */
import { beforeAll, expect, test } from 'vitest'
import {
  contractList,
  electronicSign,
  exportExcel,
  exportExcelLog,
  getAddress,
  getDataBoardDetail,
  replyinvoice,
  settlementDetail,
  settlementList,
  submitBill,
  waitBillList,
} from '../../../src/api/finance'
import { queryTodo } from '../../../src/api/workbench'
import { date } from '../../../src/lib/date'
import { as } from '../../call'
import { playServer, turn } from '../../testing'
import { madeFile } from '../files'
import { fine } from '../orders/fines'
import { ordersOf, settlements } from './model'

beforeAll(() => playServer())

const admin = as('13900000000')
const waiting = async (firstBusCode: 10 | 20 | 30) =>
  (await admin(waitBillList, { firstBusCode, current: 1, pageSize: 50 })).list
/**
 * The owner has to be the user behind admin, because mayHandIn accepts a fresh upload only from
 * the one who made it.
 */
const fileId = () => madeFile('发票.pdf', { text: '' }, { owner: '100000' }).attachCode
const bill = (settlementNo: string, ...invoices: [invoiceNo: string, amount: number][]) => ({
  settlementNo,
  invoiceType: 1 as const,
  submitDetails: invoices.map(([invoiceNo, amount]) => ({
    fileId: fileId(),
    invoiceNo,
    invoiceAmount: String(amount),
  })),
  expressCompany: '',
  trackingNumber: '',
  fileId: '',
})

test('invoices count once, for their amount, with numbers of their own', async () => {
  // Amounts above 1000 leave room for the fine of 80 below, which is attached to a settlement only
  // if the rest doesn't become negative.
  const [first, second] = (await waiting(20)).filter(({ actualAmount }) => actualAmount > 1000)
  const { settlementNo, actualAmount } = first!
  const refused = (...invoices: [string, number][]) =>
    expect(admin(replyinvoice, bill(settlementNo, ...invoices))).rejects
  // One cent too little is enough for a refusal, since checkBill compares whole cents.
  await refused(['A1', actualAmount - 0.01]).toThrow('结算金额')
  // The two amounts add up correctly, so the repeated number is the only reason left to refuse.
  await refused(['A1', 1], ['A1', actualAmount - 1]).toThrow('重复')

  // A fine lowers the amount of its order's settlement, as long as that hasn't been invoiced.
  const [order] = ordersOf(settlements.get(settlementNo)!)
  fine(order!, 'order', 80, '未按约定时间上门')
  await refused(['A1', actualAmount]).toThrow('结算金额')
  // The fine has lowered the sum by 80, and 0.1 plus the amount less 80.1 meets it exactly: for
  // 1200 that is 0.1 + 1119.9 = 1120.
  await admin(replyinvoice, bill(settlementNo, ['A1', 0.1], ['A2', actualAmount - 80.1]))

  // A second administrator of the same provider is told who was faster, instead of getting the
  // refusal for an unknown settlement.
  const other = as('13900000012', '0')
  await expect(other(replyinvoice, bill(settlementNo, ['A3', actualAmount - 80]))).rejects.toThrow(
    '已由沈慕白',
  )
  // The leading space checks that numbers are trimmed before they are compared.
  await expect(
    admin(replyinvoice, bill(second!.settlementNo, [' A1', second!.actualAmount])),
  ).rejects.toThrow('已用于其他结算单')

  await turn('step', { step: 'refuseInvoice', record: settlementNo, reason: '税率有误' })
  const back = (await admin(waitBillList, { firstBusCode: 20, current: 1, pageSize: 10, settlementNo }))
    .list[0]
  // isRefuse is 0 for a returned settlement and 1 otherwise. The returned invoices stay attached,
  // so both come back for correction.
  expect(back).toMatchObject({
    isRefuse: 0,
    refuseContent: '税率有误',
    invoiceList: [{ invoiceNo: 'A1' }, {}],
  })
  // A1 can be used again because a settlement's own earlier invoices aren't held against it. The
  // amount is still the one after the fine.
  await admin(replyinvoice, bill(settlementNo, ['A1', actualAmount - 80]))
  // The order matters: payment follows approval, so the steps run one after the other.
  for (const name of ['approveInvoice', 'pay']) await turn('step', { step: name, record: settlementNo })
  // toMatchObject also compares array lengths, so this proves that the second bill replaced the
  // first with its two invoices.
  expect(await admin(settlementDetail, { settlementNo, conditionCode: '' })).toMatchObject({
    flowNode: 's8',
    invoiceList: [{ invoiceNo: 'A1' }],
  })
  expect(ordersOf(settlements.get(settlementNo)!).every(({ orderStatus }) => orderStatus === 120)).toBe(true)
})

test('settlements of one invoice go on together', async () => {
  const before = (await admin(queryTodo, {} as never)).mobileEjectVO!
  const two = (await waiting(10)).slice(0, 2)
  const settlementLists = two.map(({ settlementNo }) => settlementNo)
  const amount = String(two[0]!.actualAmount + two[1]!.actualAmount)
  const invoiceLists = [{ amount, invoiceCode: 'B1', fileId: fileId() }]
  await admin(submitBill, { settlementLists, invoiceLists })
  // The repeated request fails in checkOpen, the first check of checkBill, before any number or
  // amount is looked at.
  await expect(admin(submitBill, { settlementLists, invoiceLists })).rejects.toThrow('已由沈慕白')
  expect((await admin(queryTodo, {} as never)).mobileEjectVO!.invoiceCount).toBe(before.invoiceCount - 2)
  // Only the first settlement is named, yet both must come back, because they share one bill.
  await turn('step', { step: 'refuseInvoice', record: settlementLists[0]! })
  expect((await waiting(10)).filter(({ isRefuse }) => isRefuse === 0)).toHaveLength(2)
})

test('a contract is sealed once, on a page that knows who came by its ticket alone', async () => {
  const contracts = async () => (await admin(contractList, { current: 1, pageSize: 50 })).list
  const all = await contracts()
  const { code } = all.find(({ signType }) => signType === 20)!
  const paper = all.find(({ signType }) => signType === 10)!
  await expect(admin(electronicSign, { code: paper.code })).rejects.toThrow('纸质签章')
  const address = await admin(electronicSign, { code })
  const page = await fetch(address)
  // The key is cut out of the page's own script, since the page is the only place where the test
  // can get it.
  const [, key] = /body: "(\w+)"/.exec(await page.text())!
  // The address works for a single visit, so the second fetch finds it gone.
  expect((await fetch(address)).status).toBe(410)
  const seal = () => fetch('/partner/seal', { method: 'POST', body: key })
  // Array elements are evaluated in order: the first request seals the contract, and the second
  // finds the key used up.
  expect([(await seal()).status, (await seal()).status]).toEqual([200, 410])
  expect(await contracts()).toHaveLength(all.length - 1)
  await expect(admin(electronicSign, { code })).rejects.toThrow('已签章')
})

test('board, files and lists add up the same records, and only for who leads the provider', async () => {
  const time = Date.now()
  const asked = {
    createTimeStart: date(time - 300 * 86_400_000, 'yyyy-MM'),
    createTimeEnd: date(time, 'yyyy-MM'),
    facilitatorId: '80010005',
    facilitatorName: '',
    createUser: '',
  }
  const [byMonth, byPerson] = await Promise.all(
    ([1, 2] as const).map((groupType) => admin(getDataBoardDetail, { ...asked, groupType })),
  )
  const sum = (list: { dispatchCost: number }[]) => list.reduce((all, one) => all + one.dispatchCost, 0)
  const { allAssignAmount, executingAmount, completedAmount, settlementAmount, settledAmount } = byMonth!
  expect(allAssignAmount).toBeGreaterThan(100_000)
  // Grouping by month or by person must not lose or double an order, and the four partial amounts
  // must split the whole without overlap.
  expect([
    sum(byMonth!.workOrderVOList),
    sum(byPerson!.workOrderVOList),
    executingAmount + completedAmount + settlementAmount + settledAmount,
  ]).toEqual([allAssignAmount, allAssignAmount, allAssignAmount])

  await admin(exportExcel, { ...asked, excelTypeList: ['10', '60'] })
  const log = { pageNum: 1, pageSize: 10, createUser: '', facilitatorId: '' }
  const { list } = await admin(exportExcelLog, log)
  // One log entry is expected for each of the two requested file types.
  expect(list).toHaveLength(2)
  const file = await fetch(list[0]!.fileUrl)
  expect([file.status, (await file.arrayBuffer()).byteLength > 1000]).toEqual([200, true])

  // For these users lists come back empty, while requests for the board or a single record are
  // refused.
  for (const stranger of [as('13900000002'), as('13900000001'), as('13900000005')]) {
    await expect(stranger(getDataBoardDetail, { ...asked, groupType: 1 })).rejects.toThrow('仅服务商管理员')
    expect((await stranger(exportExcelLog, log)).total).toBe(0)
    const all = { pageNum: 1, pageSize: 10, keyword: '', conditionCode: '' }
    expect((await stranger(settlementList, all)).total).toBe(0)
    // The number is a real one, so the refusal comes from the missing permission although it reads
    // like that for an unknown number.
    const { settlementNo } = settlements.all()[0]!
    await expect(stranger(settlementDetail, { settlementNo, conditionCode: '' })).rejects.toThrow('不存在')
    await expect(stranger(electronicSign, { code: '' })).rejects.toThrow()
    const orders = [{ taskNo: settlements.all()[0]!.orderCodes[0]!, invoiceCode: '1' }] as never
    await expect(stranger(getAddress, orders)).rejects.toThrow('没有可导出')
  }
})
