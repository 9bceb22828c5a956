/*
 * Takes orders from their making to their payment and checks, to the fen, what they come to on the
 * way. `as` calls the handlers directly as a person, while `turn` works the switches for the
 * maker's steps and the stages of a settlement. An order is made, reported where it is paid by the
 * piece, accepted and then settled, and the helpers count on that sequence. `grown` compares the
 * board and the exported file before and after a run, so that the seeds' own amounts drop out.
 */
import { read, utils } from '@e965/xlsx'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import {
  exportExcel,
  exportExcelLog,
  getDataBoardDetail,
  replyinvoice,
  settlementDetail,
} from '../src/api/finance'
import { getServiceTaskList, serviceTaskEdit } from '../src/api/goods'
import { insuranceCreate } from '../src/api/insurance'
import { getAmountRecord } from '../src/api/money'
import { orderProjectDetail } from '../src/api/orders'
import { workordercomplete } from '../src/api/workorders'
import { date } from '../src/lib/date'
import { as } from './call'
import { supplierConfirm, procjectChangeUpload } from '../src/api/changes'
import { madeFile } from './modules/files'
import { policies } from './modules/insurance/policies'
import { fine, fines } from './modules/orders/fines'
import { orders } from './modules/orders/model'
import { cancel } from './modules/workorders/life'
import { reset } from './scenarios'
import { playServer, turn } from './testing'
import { who } from './who'

/** Amounts that were worked out on paper: order, settlement, invoice, wallet, board and export say the same. */

beforeAll(() => playServer())
beforeEach(async () => {
  // The reset has to come first, since it puts the seeds back. `||=` then marks just those fines
  // and policies that have no settlement number yet.
  await reset()
  // What the seeds still owe would come with the next settlement.
  for (const one of [...fines.all(), ...policies.all()]) one.settlementNo ||= 'earlier'
})

/**
 * `as` looks the person up at the time of a call, so these can be made before the server plays and
 * still find the right user after each reset.
 */
const [admin, engineer, alone] = ['13900000000', '13900000001', '13900000005'].map((phone) => as(phone))
/**
 * A refused step answers `{ message }` in place of its result. Thrown here, it stops the test at
 * that step and not at some later amount that does not match.
 */
async function step(name: string, record: string, more = {}) {
  const answer = await turn('step', { step: name, record, ...more })
  const refusal = (answer as { message?: string } | null)?.message
  if (refusal) throw new Error(refusal)
  return answer
}

async function order(site: string, more: object = {}): Promise<string> {
  const made = { site, helpers: [], proven: true, ...more }
  return ((await turn('order', made)) as { orderCode: string; workOrderCode: string }).orderCode
}

/** All rows that the engineer can fill in say nothing but these. */
async function report(by: typeof engineer, orderCode: string, done: Record<string, string>) {
  await step('askQuantities', orderCode, { required: [] })
  // Rows are matched by name: a row that `done` does not name reports '0', and a name in `done`
  // without a row is dropped, which shows only in the total.
  const { orderServiceTaskList } = await by!(getServiceTaskList, { orderCode } as never)
  await by!(
    serviceTaskEdit,
    orderServiceTaskList!.map(({ id, name }) => ({
      id,
      actualAmount: done[name] ?? '0',
      supplierNote: '',
    })) as never,
  )
}

async function accepted(by: typeof engineer, orderCode: string, share?: number): Promise<void> {
  for (const { workOrderCode } of (await by!(orderProjectDetail, { orderCode })).workOrderList)
    await by!(workordercomplete, { workOrderCode } as never)
  await step('feedback', orderCode)
  // Comes before the two acceptances, after which the amount is compared: 0.8 turns 1766.75 into
  // 1413.40. Without a share the step is skipped and the reported quantities stand.
  if (share) await step('assessQuantities', orderCode, { share })
  for (const name of ['branchAccept', 'officeAccept']) await step(name, orderCode)
}

/** Brings it into a settlement of its own, invoices that with this amount, and has it paid. */
async function paid(orderCode: string, amount: string): Promise<void> {
  const settlementNo = (await turn('settle', { order: orderCode, to: '服务商开票' })) as string
  // The file is made in the records and not uploaded, so its owner has to be set to the person who
  // hands the invoice in.
  const file = Object.assign(madeFile('发票.pdf', { text: '' }), { owner: who('13900000000')!.id })
  await admin!(replyinvoice, {
    settlementNo,
    invoiceType: 1,
    submitDetails: [{ fileId: file.attachCode, invoiceNo: settlementNo, invoiceAmount: amount }],
    expressCompany: '',
    trackingNumber: '',
    fileId: '',
  })
  // Moves the settlement on once its invoice is in. The switch answers the settlement's number
  // here as well, by which the tests look it up after the payment.
  await turn('settle', { order: orderCode, to: '付款完成' })
}

const month = date(Date.now(), 'yyyy-MM')
const asked = {
  createTimeStart: month,
  createTimeEnd: month,
  facilitatorId: '',
  facilitatorName: '',
  createUser: '',
}
/** What the board and the file of paid orders come to, in fen. */
async function sums() {
  const board = await admin!(getDataBoardDetail, { ...asked, groupType: 1 })
  // The export adds an entry to the log, and the query below asks for a single row. It relies on
  // the newest entry coming first, so nothing else may export in between.
  await admin!(exportExcel, { ...asked, excelTypeList: ['50'] })
  const log = { pageNum: 1, pageSize: 1, createUser: '', facilitatorId: '' }
  const { fileUrl } = (await admin!(exportExcelLog, log)).list[0]!
  const { Sheets, SheetNames } = read(await (await fetch(fileUrl)).arrayBuffer())
  const rows = utils.sheet_to_json<Record<string, number>>(Sheets[SheetNames[0]!]!)
  // In floating point 1.15 × 100 is 114.99999999999999; rounding makes it 115. The differences in
  // `grown` are then exact whole numbers.
  const fen = (yuan: number) => Math.round(yuan * 100)
  return {
    all: fen(board.allAssignAmount),
    paid: fen(board.settledAmount),
    file: fen(rows.reduce((sum, row) => sum + row['金额（元）']!, 0)),
  }
}
async function grown<T>(run: () => Promise<T>) {
  const before = await sums()
  await run()
  const after = await sums()
  return { all: after.all - before.all, paid: after.paid - before.paid, file: after.file - before.file }
}

const shown = async (by: typeof admin, orderCode: string) =>
  (await by!(orderProjectDetail, { orderCode })).dispatchCost
const settled = async (settlementNo: string) =>
  (await admin!(settlementDetail, { settlementNo, conditionCode: '' })).actualAmount

// 6 × 65 + 305 × 2.35, and what the maker has fixed: 1 × 120 + 24 × 22.50
const WORK = { 枪式摄像机安装: '6', 超五类网线敷设: '305' }

test('work that is paid by the piece is paid by the piece: 390.00 + 716.75 + 120.00 + 540.00 = 1766.75', async () => {
  const framework = { priceMode: '20', dispatchCost: 420, individualPrice: 0 }
  expect(
    await grown(async () => {
      const orderCode = await order('金鸡湖图书馆', framework)
      await report(engineer, orderCode, WORK)
      // The agreed 420 stands although the quantities have been reported; the acceptance replaces
      // it with what the pieces come to.
      expect(await shown(admin, orderCode)).toBe(420)
      await accepted(engineer, orderCode)
      expect(await shown(admin, orderCode)).toBe(1766.75)
      await paid(orderCode, '1766.75')
    }),
  ).toEqual({ all: 176_675, paid: 176_675, file: 176_675 })

  // Who works alone gets it into his wallet; of the second order the maker accepts 80 per cent.
  const his = { ...framework, dispatchCost: 0, engineer: '13900000005', projectCode: 'XM260023' }
  for (const [site, share, amount] of [
    ['独墅湖书店', undefined, '1766.75'],
    ['石湖书店', 0.8, '1413.40'],
  ] as const) {
    const own = await order(site, his)
    await report(alone, own, WORK)
    await accepted(alone, own, share)
    expect(await shown(alone, own)).toBe(Number(amount))
    // Nothing has been settled here: the acceptance alone has to book the amount, and just once,
    // since the list must have exactly one entry for this order.
    const { list } = await alone!(getAmountRecord, { pageNo: 1, pageSize: 10, taskNo: own } as never)
    expect(list.map(({ amountStr }) => amountStr)).toEqual([`+${amount}`])
  }
})

test('a change that comes after the payment is paid with the next settlement: 1680.00, then 860.00 + 6000.50', async () => {
  const first = await order('沧浪亭展厅')
  const changeNo = (await step('giveChange', first, { by: 6000.5 })) as string
  await admin!(supplierConfirm, { changeNo, supplierApproval: '1', reason: '' })
  await accepted(engineer, first)
  await paid(first, '1680.00')
  const owner = who('13900000000')!.id
  const fileIdList = [madeFile('证明.jpg', { svg: '<svg/>' }, { owner }).attachCode]
  await admin!(procjectChangeUpload, { changeNo, facilitatorName: '', fileIdList })
  // The change was confirmed before the payment but is approved after it. So the board's total
  // grows by 6000.50 at once, while the paid sum and the file stay as they were.
  expect(await grown(() => step('judgeChange', changeNo, { way: 'approve' }))).toEqual({
    all: 600_050,
    paid: 0,
    file: 0,
  })
  expect(await shown(admin, first)).toBe(7680.5)
  const old = (await turn('settle', { order: first, to: '付款完成' })) as string
  expect(await settled(old)).toBe(1680)

  // The total grows by the second order alone, as the change was counted at its approval; the
  // payment covers both, 860.00 + 6000.50 = 6860.50.
  expect(
    await grown(async () => {
      const second = await order('平江路驿站', { dispatchCost: 860 })
      await accepted(engineer, second)
      await paid(second, '6860.50')
    }),
  ).toEqual({ all: 86_000, paid: 686_050, file: 686_050 })
  expect(await settled(old)).toBe(1680)
})

test('a fine and insurance are taken off: 1680.00 - 80.00 - 3 × 16.00 - 2 × 16.00 = 1520.00', async () => {
  const [orderCode, other] = [await order('石湖剧场'), await order('石湖展厅')]
  const start = new Date().setHours(0, 0, 0, 0)
  // The end is a millisecond before midnight: 3 days from 0:00 today end with the day after
  // tomorrow, which makes three days at 16.00 and not four.
  const insure = (code: string, engineerId: string, days: number) => {
    const insured = { policyType: 2, policyStartTime: start, policyEndTime: start + days * 86_400_000 - 1 }
    const { demandNo: orderId } = orders.get(code)!
    return admin!(insuranceCreate, { orderId, engineers: [{ ...insured, engineerId }] } as never)
  }
  await insure(orderCode, '200106', 3)
  // Of an order that will never be settled it comes with the next one.
  await insure(other, '200107', 2)
  cancel(orders.get(other)!, '1', '用户取消')
  fine(orders.get(orderCode)!, 'order', 80, '未按约定时间上门')
  await accepted(engineer, orderCode)
  await paid(orderCode, '1520.00')
  expect(await settled((await turn('settle', { order: orderCode, to: '付款完成' })) as string)).toBe(1520)
})
