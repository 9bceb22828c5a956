/*
 * Replays a year of finance work on the development server by running the real order and
 * settlement steps at past times. `accepted` produces a finished order, `settle` joins several of
 * them and pushes the settlement from desk to desk, and `invoice` supplies what the invoicing desk
 * waits for. Each step runs inside `at`, so the times must be laid out in order: visit,
 * acceptance, fine, settlement. The seed and the scenario at the end only choose orders, dates and
 * the desk to stop at.
 */
import { BUSINESS } from '../../../src/api/records/order'
import { INVOICE } from '../../../src/api/records/finance'
import type { BusinessCategory } from '../../../src/api/records/order'
import { ORDER } from '../../../src/api/records/states'
import { DAY, HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { scenario, seed } from '../../scenarios'
import { who, type User } from '../../who'
import { madeFile } from '../files'
import { policies, type Policy } from '../insurance/policies'
import { fine } from '../orders/fines'
import { nextCode, orders, projects, type NewOrder, type Order } from '../orders/model'
import { move, type Move } from '../orders/moves'
import { since } from '../orders/lists'
import { workOrders } from '../workorders/model'
import { pastOrder } from '../workorders/past'
import { atShop } from '../workorders/seed'
import { amountsOf, approve, audit, deskOf, handIn, join, pay, sendBack, type Settlement } from './model'

/**
 * Looked up on each call, so nobody is searched for while the module loads.
 */
const admin = () => who('13900000000')!
/**
 * The ids 200101 to 200112. `accepted` looks each one up and relies on finding a person.
 */
const ENGINEERS = Array.from({ length: 12 }, (_, index) => String(200101 + index))

/** An accepted order for the statistics. Some were late, or needed a rectification first. */
function accepted(engineerId: string, place: number, day: number, more: Partial<NewOrder> = {}): Order {
  const visit = day + 2 * DAY
  // Costs run from 260 to 980 in steps of 45: place 1 gives 37 % 17 = 3, so 395. Places divisible
  // by 14 wanted the visit two days before it took place. `more` is spread last, so a caller can
  // override any of these.
  const given = {
    ...atShop(admin(), place),
    dispatchCost: 260 + ((place * 37) % 17) * 45,
    needVisitTime: visit - (place % 14 ? 0 : 2 * DAY),
    needCompletionTime: day + 5 * DAY,
    ...more,
  }
  const order = pastOrder(given, who(engineerId)!, visit)
  order.confirmVisitTime = visit - (place % 11 ? 0 : 2 * HOUR)
  // Places divisible by 23 go through the rectification first. They are accepted six days after
  // the visit instead of three, which is eight days after `day`.
  const mended: Move[] = place % 23 ? [] : ['rectify', 'finish', 'feedback']
  const steps: Move[] = [...mended, 'branchAccept', 'officeAccept']
  steps.forEach((name, index) => at(visit + (index + 2) * DAY, () => move(order, name)))
  return order
}

function insured(order: Order): void {
  const work = workOrders.find(({ orderCode }) => orderCode === order.orderCode)!
  // The cover starts at local midnight of the day on which work began and ends one second before
  // midnight three days later.
  const time = since(order, ORDER.working)!
  const start = new Date(time).setHours(0, 0, 0, 0)
  const { supplierId } = order
  policies.add({
    engineerId: work.operatorId,
    policyType: 1,
    start,
    end: start + 3 * DAY - 1000,
    workOrderCode: work.workOrderCode,
    demandNo: '',
    orderCode: order.orderCode,
    buyerId: admin().id,
    supplierId,
    time,
    document: '',
    saved: '',
  } as Partial<Policy> as Policy)
}

/** Submits invoices as a provider does: one or two PDFs, or by courier. */
function invoice(one: Settlement, user: User, paper: boolean): void {
  const { amount } = amountsOf(one)
  // The second half is the remainder, so both add up exactly: 4501 becomes 2250 and 2251. An
  // amount of exactly 4000 stays on one invoice.
  const parts = amount > 4000 ? [Math.floor(amount / 2), amount - Math.floor(amount / 2)] : [amount]
  const invoices = parts.map((part) => {
    const invoiceNo = nextCode('26332').padEnd(20, '0')
    const [invoiceAmount, fileName] = [part.toFixed(2), `发票${invoiceNo.slice(-11)}.pdf`]
    const text = [`发票号码|${invoiceNo}`, `购买方|${one.companyName}`, `价税合计|¥${invoiceAmount}`]
    const fileId = paper
      ? ''
      : madeFile(fileName, { pdf: [{ title: '电子发票', text }] }, { owner: user.id, guarded: true })
          .attachCode
    return { fileId, fileName: paper ? '' : fileName, invoiceNo, invoiceAmount }
  })
  handIn([one], {
    userId: user.id,
    invoiceType: paper ? INVOICE.paper : INVOICE.electronic,
    invoices,
    trackingNumber: paper ? `SF${nextCode('13')}` : '',
    expressCompany: paper ? '顺丰速运' : '',
  })
}

/**
 * `settle` compares these with the names from `deskOf`, so both must be spelled alike or its loop
 * doesn't stop where it should.
 */
type Desk =
  | '待结算'
  | '分公司审核'
  | '总部审核'
  | '总部经理审核'
  | '服务商开票'
  | '发票审核'
  | '财务报销'
  | '付款完成'

/** Creates a settlement and moves it to a desk; each step takes a day or two. */
function settle(of: Order[], from: number, to: Desk, paper = false): Settlement {
  let time = from
  // Advances the shared `time` before running the step. With one audit at each of the first four
  // desks, a settlement from day 26 is invoiced on day 32, approved on day 35 and paid on day 39.
  const later = (days: number, run: () => void) => at((time += days * DAY), run)
  const one = at(from, () => join(of))
  // The desk is read again after each step. `to` must be the current desk or a later one, because
  // no step here leads back.
  while (deskOf(one).name !== to) {
    const { name } = deskOf(one)
    if (name === '服务商开票') later(2, () => invoice(one, admin(), paper))
    else if (name === '发票审核') later(3, () => approve(one))
    else if (name === '财务报销') later(4, () => pay(one))
    else later(1, () => audit(one))
  }
  return one
}

/** The orders of each month: project, business, and number of orders. */
const MONTHLY: [project: number, business: BusinessCategory, count: number][] = [
  [0, BUSINESS.project, 9],
  [1, BUSINESS.project, 8],
  [0, BUSINESS.product, 5],
  [1, BUSINESS.sale, 3],
]

/** The desks at which settlements are, by the number of months since their orders. */
const STAND: Record<BusinessCategory, Desk[]> = {
  [BUSINESS.project]: ['服务商开票', '服务商开票', '财务报销'],
  [BUSINESS.product]: ['服务商开票', '服务商开票', '服务商开票', '发票审核'],
  [BUSINESS.sale]: ['服务商开票', '服务商开票', '服务商开票', '财务报销'],
}

const FINED = [
  ['rules', 50, '现场照片未佩戴安全帽'],
  ['order', 80, '未按约定时间上门'],
  ['complaint', 200, '客户投诉现场未清理'],
] as const

/** The settlements for a year of a provider's work. */
seed('settlements', ['provider', 'costs', 'persons', 'insurance'], () => {
  const month = (ago: number) => now() - ago * 30 * DAY
  const codes = projects.all().map(({ projectCode }) => projectCode)
  // Counts on across all groups, 25 orders a month and 300 in all. The special cases below use 500
  // and above to stay clear of these.
  let place = 0
  for (let ago = 12; ago >= 1; ago--)
    for (const [project, businessCategoryCode, count] of MONTHLY) {
      const of = Array.from({ length: count }, (_, index) => {
        place++
        // Spreads the starts over 18 days. The last of nine orders starts on day 16 and is
        // accepted by day 24, before the fine on day 25 and the settlement on day 26.
        const day = month(ago) + ((index * 18) / count) * DAY
        const more = { businessCategoryCode, projectCode: codes[project] }
        // The power favours the first engineers, so their statistics differ. Place 1 gives 0.618
        // ** 1.5 = 0.486, times 12 is 5.8, hence index 5. The fraction stays below 1, so the index
        // never passes 11.
        return accepted(ENGINEERS[Math.floor(12 * ((place * 0.618) % 1) ** 1.5)]!, place, day, more)
      })
      insured(of[0]!)
      const [kind, amount, reason] = FINED[place % 3]!
      if (ago % 2) at(month(ago) + 25 * DAY, () => fine(of[1]!, kind, amount, reason))
      // One month ago reads entry 0 of the list; months beyond its end are paid. Months 3, 7 and
      // 11 send their invoices on paper.
      settle(of, month(ago) + 26 * DAY, STAND[businessCategoryCode][ago - 1] ?? '付款完成', ago % 4 === 3)
    }

  // The engineers' own orders; the newest aren't in a settlement yet.
  const own = orders
    .filter((one) => one.orderStatus === ORDER.toSettle && one.supplierId === admin().supplierId)
    .filter((one) => since(one, ORDER.toSettle)! < now() - 9 * DAY)
  const parts: [count: number, to: Desk][] = [
    [6, '付款完成'],
    [2, '发票审核'],
    [2, '总部经理审核'],
    [2, '总部审核'],
    [2, '分公司审核'],
    [2, '待结算'],
  ]
  for (const [count, to] of parts) {
    // `splice` takes the orders out of `own`, so none lands in two settlements. Near the end it
    // may return fewer, or none.
    const of = own.splice(0, count)
    const last = Math.max(...of.map((order) => since(order, ORDER.toSettle)!))
    // Without orders `last` is -Infinity, hence the check before it is used.
    if (of.length) settle(of, last + HOUR, to)
  }

  const one = settle(
    Array.from({ length: 4 }, (_, index) =>
      accepted(ENGINEERS[index]!, 500 + index, now() - 40 * DAY, { projectCode: codes[2] }),
    ),
    now() - 20 * DAY,
    '发票审核',
  )
  // The invoice was handed in about two weeks ago, so returning it yesterday comes after that
  // step.
  at(now() - DAY, () => sendBack(one, '发票的备注栏缺少项目地址，请重新开具后提交。'))
  // Orders that cost nothing, to have a settlement without dispatch costs at the invoicing desk.
  const free = [600, 601].map((index) =>
    accepted(ENGINEERS[index % 12]!, index, now() - 38 * DAY, { projectCode: codes[2], dispatchCost: 0 }),
  )
  settle(free, now() - 18 * DAY, '服务商开票')
})

/** For testing that a settlement and a month with very many orders open quickly. */
scenario('many-settled', () => {
  const of = Array.from({ length: 1000 }, (_, index) =>
    accepted(ENGINEERS[index % 12]!, index, now() - 30 * DAY + index * 1000),
  )
  // A settlement belongs to one project, so the orders are split by project before they are
  // joined.
  for (const one of new Set(of.map(({ projectCode }) => projectCode)))
    settle(
      of.filter(({ projectCode }) => projectCode === one),
      now() - 15 * DAY,
      '服务商开票',
    )
})
