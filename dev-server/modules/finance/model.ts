import { BUSINESS } from '../../../src/api/records/order'
import { INVOICE, NODE, type HandedInvoice, type InvoiceKind } from '../../../src/api/records/finance'
import type { BusinessCategory } from '../../../src/api/records/order'
import { ORDER, type OrderState } from '../../../src/api/records/states'
import { plus, sum } from '../../../src/lib/decimal'
import { now } from '../../clock'
import { leadsTo } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'
import { leadsProvider, users, type Role, type User } from '../../who'
import { holdsAccount } from '../accounts/security'
import { policies, priceOf } from '../insurance/policies'
import { tell } from '../notices/messages'
import { keepers, mayOpen, storedFiles } from '../files'
import { dues, owedFor } from '../orders/costs'
import { fines, whenFined, type Fine } from '../orders/fines'
import { nextCode, orders, type Order } from '../orders/model'
import { checkMove, move, type Move } from '../orders/moves'
import { administratorsOf, aloneAt, isLastAdministrator } from '../people/record'

/**
 * Accepted orders of one project that the maker pays together. A settlement has no state of its own: its orders move
 * together, and theirs counts.
 */
export interface Settlement {
  settlementNo: string
  supplierId: string
  projectCode: string
  firstBusCode: BusinessCategory
  companyName: string
  orderCodes: string[]
  createTime: number
  /** The insurance that the maker has paid for the orders, in yuan. */
  premium: number
  /** The id of the last submitted invoices. */
  billId: string
  /** Why these were returned. */
  returned: string
}

/** The invoices that were submitted together, for one settlement or several. */
export interface Bill {
  id: string
  settlementNos: string[]
  userId: string
  time: number
  invoiceType: InvoiceKind
  invoices: HandedInvoice[]
  trackingNumber: string
  expressCompany: string
}

export const settlements = collection<Settlement>('settlements', 'settlementNo')
export const bills = collection<Bill>('settlementInvoices')

leadsTo.push((text) =>
  orders.get(text)
    ? settlements.filter((one) => one.orderCodes.includes(text)).map((one) => one.settlementNo)
    : [],
)

/**
 * The desks that process a settlement, by the state of its orders. For some there is a code by which lists can be
 * filtered.
 */
const DESKS: Partial<Record<OrderState, { node: string; name: string; condition?: string }>> = {
  [ORDER.toSettle]: { node: 's1', name: '待结算' },
  [ORDER.branchAudits]: { node: 's2', name: '分公司审核' },
  [ORDER.officeAudits]: { node: 's3', name: '总部审核' },
  [ORDER.managerAudits]: { node: 's4', name: '总部经理审核' },
  [ORDER.toInvoice]: { node: NODE.toInvoice, name: '服务商开票', condition: '03' },
  [ORDER.invoiceAudits]: { node: NODE.invoiceAudits, name: '发票审核', condition: '04' },
  [ORDER.toPay]: { node: NODE.toPay, name: '财务报销', condition: '05' },
  [ORDER.done]: { node: NODE.paid, name: '付款完成', condition: '06' },
}

const firstOf = ({ orderCodes }: Settlement) => orders.get(orderCodes[0])!
export const ordersOf = ({ orderCodes }: Settlement): Order[] => orderCodes.map((code) => orders.get(code)!)
const stateOf = (one: Settlement): OrderState => firstOf(one).orderStatus
export const deskOf = (one: Settlement) => DESKS[stateOf(one)]!
export const isPaid = (one: Settlement) => stateOf(one) === ORDER.done
export const waits = (one: Settlement) => stateOf(one) === ORDER.toInvoice

/** The desks that have processed the settlement, the oldest first. */
export const wayOf = (one: Settlement): { name: string; time: number }[] => {
  const way = firstOf(one).road.filter(({ state }) => DESKS[state])
  return way.map(({ state, time }) => ({ name: DESKS[state]!.name, time: Math.max(time, one.createTime) }))
}

/** Sorted by the time at which they reached their present state, the newest first. */
export const newestFirst = (all: Settlement[]): Settlement[] =>
  all
    .map((one) => ({ one, time: firstOf(one).road.at(-1)!.time }))
    .sort((a, b) => b.time - a.time)
    .map(({ one }) => one)

// ---- Amounts ----

const finesOf = ({ settlementNo }: Settlement) => fines.filter((one) => one.settlementNo === settlementNo)
const amountOf = (all: Fine[]) => sum(all.map(({ amount }) => amount)) ?? 0
/** Additional payments for earlier orders. The settlement's own orders are paid by their invoiced price. */
export const duesOf = ({ settlementNo }: Settlement) =>
  dues.filter((one) => one.settlementNo === settlementNo)
function earnedBy(one: Settlement): number {
  const owed = owedFor()
  const own = ordersOf(one).map(({ dispatchCost, orderCode }) =>
    plus(dispatchCost, -(owed.get(orderCode) ?? 0)),
  )
  return sum([...own, ...duesOf(one).map(({ amount }) => amount)]) ?? 0
}

/** The amount of a settlement: its orders, minus deductions, fines and insurance. */
export function amountsOf(one: Settlement) {
  const taken = finesOf(one)
  const deducted = taken.filter(({ kind }) => kind === 'order')
  const penalty = amountOf(taken.filter(({ kind }) => kind !== 'order'))
  const earned = earnedBy(one)
  const amount = [amountOf(deducted), penalty, one.premium].reduce((rest, less) => plus(rest, -less), earned)
  return {
    amount: Math.max(0, amount),
    deducted,
    deductedAmount: amountOf(deducted),
    penalty,
    premium: one.premium,
  }
}

/**
 * Whether an amount can be deducted from a settlement: there is no invoice yet, and the rest isn't negative. Otherwise
 * it waits for the next settlement.
 */
const canLower = (one: Settlement, amount: number) =>
  [ORDER.toSettle, ORDER.branchAudits, ORDER.officeAudits, ORDER.managerAudits, ORDER.toInvoice].some(
    (state) => state === stateOf(one),
  ) && amountsOf(one).amount >= amount

/** The codes of all orders that belong to a settlement. */
export const allSettled = () => new Set(settlements.all().flatMap(({ orderCodes }) => orderCodes))
const settledIn = (orderCode: string) => settlements.find(({ orderCodes }) => orderCodes.includes(orderCode))

whenFined((fine) => {
  const one = settledIn(fine.orderCode)
  if (one && canLower(one, fine.amount)) fine.settlementNo = one.settlementNo
})

/** Adds what is still open from earlier orders to the new settlement, and the insurance of its own orders. */
function takeAlong(one: Settlement, settled: Set<string>): void {
  const { settlementNo, supplierId, orderCodes } = one
  /**
   * The order can't get a settlement any more: it has one already, was cancelled or given to another provider, or has
   * ended without one, as projects do.
   */
  const isOver = (orderCode: string) => {
    const { orderStatus, supplierId: holder } = orders.get(orderCode) ?? {}
    const hasEnded = orderStatus === ORDER.void || orderStatus === ORDER.done
    return settled.has(orderCode) || hasEnded || (!!orderStatus && holder !== supplierId)
  }
  const isOpen = (record: { supplierId: string; settlementNo?: string }) =>
    record.supplierId === supplierId && !record.settlementNo
  // Additional payments come first, so that more can be deducted.
  for (const due of dues.filter(isOpen).sort((a, b) => b.amount - a.amount))
    if (due.amount > 0 || canLower(one, -due.amount)) due.settlementNo = settlementNo
  for (const policy of policies.filter(isOpen)) {
    if (!orderCodes.includes(policy.orderCode) && !isOver(policy.orderCode)) continue
    if (!canLower(one, priceOf(policy))) continue
    policy.settlementNo = settlementNo
    one.premium = plus(one.premium, priceOf(policy))
  }
  for (const fine of fines.filter(isOpen)) if (canLower(one, fine.amount)) fine.settlementNo = settlementNo
}

// ---- Processing ----

/** The paying company, by the kind of business. */
export const PAYERS = {
  main: '澜图科技股份有限公司',
  works: '澜图智能工程（杭州）有限公司',
}

/**
 * Creates a settlement from accepted orders, which must have the same provider, project and business. They move
 * together from then on.
 */
export function join(accepted: Order[]): Settlement {
  const [first] = accepted
  if (!first) refuse('没有可结算的服务单')
  if (aloneAt(first.supplierId)) refuse('途匠的收入进入钱包，不汇总结算单')
  const settled = allSettled()
  for (const order of accepted) {
    checkMove(order, 'audit')
    if (settled.has(order.orderCode)) refuse(`服务单 ${order.orderCode} 已在结算单中`)
    if (groupOf(order) !== groupOf(first)) refuse('只能合并同一项目的服务单')
  }
  const { supplierId, projectCode, businessCategoryCode } = first
  const codes = accepted.map(({ orderCode }) => orderCode)
  const one = settlements.add({
    settlementNo: nextCode('JS'),
    supplierId,
    projectCode,
    firstBusCode: businessCategoryCode,
    companyName: businessCategoryCode === BUSINESS.project ? PAYERS.works : PAYERS.main,
    orderCodes: codes,
    createTime: now(),
    premium: 0,
    billId: '',
    returned: '',
  })
  takeAlong(one, settled)
  return one
}

/** Orders with the same key can be in one settlement. */
export const groupOf = ({ supplierId, projectCode, businessCategoryCode }: Order) =>
  [supplierId, projectCode, businessCategoryCode].join(' ')

/** Settlements whose invoices were submitted together are processed together. */
const together = (one: Settlement) =>
  (bills.get(one.billId)?.settlementNos ?? [one.settlementNo]).map((no) => settlements.get(no)!)

/** Moves all orders to the next desk, or none if one can't be moved. */
function advance(all: Settlement[], name: Move): void {
  const moved = all.flatMap(ordersOf)
  for (const order of moved) checkMove(order, name)
  for (const order of moved) move(order, name)
}

export function audit(one: Settlement): void {
  advance([one], 'audit')
  if (!waits(one)) return
  tellProvider(one, '结算单待开票', `结算单${one.settlementNo}已审核，请开票。`)
}

/**
 * Sends a notice to the provider's administrators. A tap opens the settlements that wait for an invoice, or the
 * messages.
 */
const tellProvider = ({ supplierId }: Settlement, title: string, content: string, noticeType: 6 | 24 = 6) =>
  tell(
    administratorsOf(supplierId).map(({ id }) => id),
    { title, content, push: { noticeType } },
  )

export type NewBill = Omit<Bill, 'id' | 'time' | 'settlementNos'>

/** The rule for invoices: only who has uploaded them and the provider's administrators can open them. */
const KEEPER = 'invoices'
keepers.set(KEEPER, ({ attachCode, owner }, userId) => {
  const reader = users.get(userId)
  const holds = ({ invoices }: Bill) => invoices.some(({ fileId }) => fileId === attachCode)
  const isTheirs = ({ settlementNos }: Bill) =>
    settlementNos.some((no) => settlements.get(no)?.supplierId === reader?.supplierId)
  return (
    owner === userId ||
    (!!reader?.supplierId && leadsProvider(reader) && bills.all().some((one) => holds(one) && isTheirs(one)))
  )
})

/** Whether the user can hand in this file as an invoice: his own upload, or one that was returned to his provider. */
export function mayHandIn(user: User, fileId: string): boolean {
  const file = storedFiles.get(fileId)
  return !!file && (file.owner === user.id || (file.keeper === KEEPER && mayOpen(file, user.id)))
}

/** Submits the provider's invoices, which `checkBill` must have checked before. */
export function handIn(all: Settlement[], bill: NewBill): void {
  for (const { fileId } of bill.invoices) {
    const file = storedFiles.get(fileId)
    if (file) Object.assign(file, { guarded: true, keeper: KEEPER })
  }
  advance(all, 'invoice')
  const settlementNos = all.map(({ settlementNo }) => settlementNo)
  const { id } = bills.add({ ...bill, settlementNos, time: now() } as Bill)
  for (const one of all) Object.assign(one, { billId: id, returned: '' })
}

export function sendBack(one: Settlement, reason: string): void {
  const all = together(one)
  advance(all, 'refuseInvoice')
  for (const each of all) each.returned = reason
  tellProvider(one, '发票被退回', `结算单${one.settlementNo}的发票被退回：${reason}`)
}

export function approve(one: Settlement): void {
  advance(together(one), 'approveInvoice')
  tellProvider(one, '发票审核通过', `结算单${one.settlementNo}的发票已通过，等待付款。`, 24)
}
export function pay(one: Settlement): void {
  advance(together(one), 'pay')
  tellProvider(one, '结算单已付款', `结算单${one.settlementNo}已付款${amountsOf(one).amount}元。`, 24)
}

/** Enters invoices that the maker has got by mail, and that the provider hasn't registered in the app. */
export function enterMailed(one: Settlement): void {
  const { amount } = amountsOf(one)
  const number = nextCode('2').slice(-8)
  handIn([one], {
    userId: '',
    invoiceType: INVOICE.paper,
    invoices: amount
      ? [{ fileId: '', fileName: '', invoiceNo: number, invoiceAmount: amount.toFixed(2) }]
      : [],
    trackingNumber: `SF${number}`,
    expressCompany: '顺丰速运',
  })
}

// ---- Permissions ----

/**
 * Only administrators may see a provider's finances, and only those of their own provider, whatever the request names.
 */
export const mayRead = (user: User, role: Role) => !!user.supplierId && leadsProvider(user, role)

// The last administrator can't delete his account while invoices or contracts are open, since nobody else could handle
// them.
holdsAccount.push((user) => {
  if (!isLastAdministrator(user)) return undefined
  const open = settlements.filter((one) => one.supplierId === user.supplierId && !isPaid(one)).length
  return open ? `您是服务商唯一的管理员，还有${open}张结算单没有付款，暂不能注销账号` : undefined
})

export const settlementsOf = (user: User, role: Role): Settlement[] =>
  mayRead(user, role) ? settlements.filter((one) => one.supplierId === user.supplierId) : []

export function settlementFor(user: User, role: Role, settlementNo: unknown): Settlement {
  const one = settlements.get(String(settlementNo))
  if (!one || !mayRead(user, role) || one.supplierId !== user.supplierId) refuse('结算单不存在')
  return one
}
