import { BUSINESS } from '../../../src/api/records/order'
import { settlementDetail, settlementList, waitBillList } from '../../../src/api/finance'
import { type Deduction, type SettledOrder, type WaitingSettlement } from '../../../src/api/records/finance'
import { date } from '../../../src/lib/date'
import { plus } from '../../../src/lib/decimal'
import { on, page } from '../../on'
import { who, type Role, type User } from '../../who'
import { changedBy, owedFor, TAX_RATE } from '../orders/costs'
import { FINES, type Fine } from '../orders/fines'
import { orders, projectOf, projects, siteOf, type Order } from '../orders/model'
import { STAFF } from '../people'
import { todo } from '../workbench/todo'
import {
  amountsOf,
  bills,
  deskOf,
  duesOf,
  newestFirst,
  ordersOf,
  settlementFor,
  settlementsOf,
  waits,
  wayOf,
  type Settlement,
} from './model'

const shared = (one: Settlement) => {
  const { projectName, secondBizName } = projects.get(one.projectCode)!
  const { settlementNo, companyName, firstBusCode, createTime } = one
  return {
    settlementNo,
    projectName,
    companyName,
    secondBizName,
    firstBusCode,
    createTime: date(createTime),
  }
}

/**
 * One row for each of the settlement's orders, then one for each additional payment. The
 * thisAmount values add up to what the settlement earns before deductions, fines and insurance.
 */
function rowsOf(one: Settlement): SettledOrder[] {
  // Both maps are read once and serve all rows.
  const [changed, owed] = [changedBy(), owedFor()]
  const row = (
    order: Order,
    payStageName: string,
    thisAmount: number,
    changeAmount: number,
  ): SettledOrder => {
    // Missing parts of the area become empty strings.
    const { networkName, area } = siteOf(order)
    const [provinceName = '', cityName = '', districtName = ''] = area
    return {
      projectName: projectOf(order).projectName,
      taskNo: order.orderCode,
      networkName,
      provinceName,
      cityName,
      districtName,
      payStageName,
      payableRate: '100%',
      orderAmount: plus(thisAmount, -changeAmount),
      changeAmount,
      thisAmount,
      afterRate: TAX_RATE,
    }
  }
  return [
    ...ordersOf(one).map((order) => {
      // The part still owed isn't paid with the order itself, so it leaves both the amount and the
      // change. With a cost of 1000, a change of 200 and 50 owed, thisAmount is 950, changeAmount
      // 150 and orderAmount 800, the price before the change.
      const later = owed.get(order.orderCode) ?? 0
      const changeAmount = plus(changed.get(order.orderCode) ?? 0, -later)
      return row(order, '验收款', plus(order.dispatchCost, -later), changeAmount)
    }),
    ...duesOf(one).map(({ orderCode, amount }) => row(orders.get(orderCode)!, '变更款', amount, amount)),
  ]
}

const deductionOf = ({ orderCode, kind, reason, amount }: Fine): Deduction => ({
  projectName: projectOf(orders.get(orderCode)!).projectName,
  taskNo: orderCode,
  deductType: FINES[kind],
  deductReason: reason,
  amount,
})

/**
 * Without a bill, invoiceType is undefined and the rest is empty. A returned settlement keeps its
 * billId, so its old invoices show up here again.
 */
const handedIn = ({ billId }: Settlement) => {
  const { invoiceType, invoices = [], trackingNumber = '', expressCompany = '' } = bills.get(billId) ?? {}
  return { invoiceType, invoiceList: invoices, trackingNumber, expressCompany }
}

// ---- Settlements that wait for an invoice ----

function waiting(one: Settlement): WaitingSettlement {
  // Both amounts are the final one, after deductions. A settlement that waits has reached a desk,
  // so wayOf has a last entry to take the date from.
  const { amount } = amountsOf(one)
  return {
    ...shared(one),
    isRefuse: one.returned ? 0 : 1,
    refuseContent: one.returned,
    toDispatchInvoiceDate: date(wayOf(one).at(-1)!.time, 'yyyy-MM-dd'),
    thisAmount: amount,
    actualAmount: amount,
    invoiceType: bills.get(one.billId)?.invoiceType,
  }
}

/** A settlement with all data for its invoices. */
function whole(one: Settlement): WaitingSettlement {
  // Only fines on orders are listed one by one; the other kinds appear just as the total in
  // rewardTotalAmount.
  const { deducted, deductedAmount, penalty, premium } = amountsOf(one)
  const { name, phone } = who(STAFF.assistant.id)!
  return {
    ...waiting(one),
    ...handedIn(one),
    networkList: [{ beforeRate: TAX_RATE, afterRate: TAX_RATE }],
    orderDetails: rowsOf(one),
    deductList: deducted.map(deductionOf),
    deductTotalAmount: deductedAmount,
    policyAmount: premium,
    rewardTotalAmount: penalty,
    addressee: name,
    phone,
    provinceName: '浙江省',
    cityName: '杭州市',
    districtName: '滨江区',
    detailedAddress: '长河路1187号澜图科技园2号楼11层财务共享中心',
  }
}

/**
 * firstBusCode may arrive as a number or as text, and Number() makes "20" match 20.
 */
const waitingFor = (user: User, role: Role, firstBusCode: unknown) =>
  settlementsOf(user, role).filter((one) => one.firstBusCode === Number(firstBusCode) && waits(one))

on(waitBillList, ({ data, user, role }) => {
  const found = waitingFor(user, role, data.firstBusCode)
  // A given number selects the whole form. One that isn't waiting, or isn't the provider's, gives
  // an empty list and no refusal.
  if (data.settlementNo) {
    const one = found.filter(({ settlementNo }) => settlementNo === data.settlementNo)
    return { list: one.map(whole), total: one.length }
  }
  // Sorting has to come before paging, or each page would be sorted only within itself.
  const { list, total } = page(newestFirst(found), data)
  return { list: list.map(waiting), total }
})

todo('projectInvoiceCount', (user, role) => waitingFor(user, role, BUSINESS.project).length)
// Project settlements are left out because projectInvoiceCount counts them.
todo('invoiceCount', (user, role) =>
  [BUSINESS.product, BUSINESS.sale].reduce<number>(
    (count, business) => count + waitingFor(user, role, business).length,
    0,
  ),
)

// ---- All settlements ----

const desk = (one: Settlement) => ({ flowNode: deskOf(one).node, flowNodeName: deskOf(one).name })

on(settlementList, ({ data, user, role }) => {
  // Splitting an empty string gives one empty entry, so filter(Boolean) is what turns "no
  // condition" into an empty list. "03,04" gives two codes.
  const codes = data.conditionCode.split(',').filter(Boolean)
  const word = data.keyword.trim().toLowerCase()
  // The four desks before invoicing have no condition code. They compare as an empty string, which
  // codes never contains, so they show up only when no code is asked for. A blank keyword matches
  // every project name.
  const found = settlementsOf(user, role).filter(
    (one) =>
      (!codes.length || codes.includes(deskOf(one).condition ?? '')) &&
      projects.get(one.projectCode)!.projectName.toLowerCase().includes(word),
  )
  const { list, total } = page(newestFirst(found), data)
  return {
    total,
    list: list.map((one) => ({
      ...shared(one),
      ...desk(one),
      lastFlowNodeTime: date(wayOf(one).at(-1)!.time),
      setAmount: amountsOf(one).amount,
    })),
  }
})

// Unlike the lists, this refuses when the number is unknown or belongs to another provider.
on(settlementDetail, ({ data, user, role }) => {
  const one = settlementFor(user, role, data.settlementNo)
  const { amount, deducted, deductedAmount, penalty, premium } = amountsOf(one)
  return {
    ...shared(one),
    ...desk(one),
    ...handedIn(one),
    flowList: wayOf(one).map(({ name, time }) => ({ flowNodeName: name, createTime: date(time) })),
    orderDetails: rowsOf(one),
    actualAmount: amount,
    deductList: deducted.map(deductionOf),
    deductTotalAmount: deductedAmount,
    policyAmount: premium,
    rewardTotalAmount: penalty,
  }
})
