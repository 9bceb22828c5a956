import {
  CHANGED,
  type OfQuotation,
  type QuotationRow,
  type QuotationSaved,
  type QuotedAmounts,
  type QuotedKind,
  type SceneSolution,
} from '../../../src/api/records/quote'
import { ORDER } from '../../../src/api/records/states'
import { UserRole } from '../../../src/lib/roles'
import { amountOf, isAmount, quotedSum } from '../../../src/lib/quoted'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import { seesPrices, type Role, type User } from '../../who'
import { isOpen, nextCode, orders, type Order } from '../orders/model'
import { isMember, workOrdersOf } from '../workorders/model'
import { solutionsOf } from './catalogue'

/** An order that needs a quotation. */
export interface QuotationAsked {
  orderCode: string
  /** "1" with profit and tax, "2" with a quotation for each solution of a scene. */
  version: '1' | '2'
  projectSceneId: string
  projectQuotationMode: string
  /** The project has a price already, so no rows are proposed. */
  projectQuoted: boolean
}

export type Lists = Record<QuotedKind, QuotationRow[]>

export interface Quotation {
  quoteNo: string
  orderCode: string
  /** The provider of the quotation. If the order gets another provider, that one starts a new quotation. */
  supplierId: string
  /** Increased with each save. */
  version: number
  remark: string
  createUser: string
  savedTime: number
  /** The lists by solution; the first version has one solution without a name. */
  lists: Record<string, Lists>
  profitRate: string
  taxRate: string
}

export const asked = collection<QuotationAsked>('quotationsAsked', 'orderCode')
export const quotations = collection<Quotation>('quotations', 'quoteNo')

export const quotationOf = ({ orderCode, supplierId }: Order) =>
  quotations.find((one) => one.orderCode === orderCode && one.supplierId === supplierId)
export const scenesOf = ({ version, projectSceneId }: QuotationAsked): SceneSolution[] =>
  version === '2' ? solutionsOf(projectSceneId) : []

export const ask = (order: Order, how: Partial<QuotationAsked> = {}): QuotationAsked =>
  asked.add({
    version: '2',
    projectSceneId: 'CJ2601',
    projectQuotationMode: '0',
    projectQuoted: false,
    ...how,
    orderCode: order.orderCode,
  })

/**
 * Administrators of the order's provider and its engineers on the order can write the quotation. People who have left
 * or joined by an invitation can't, and regional administrators may not see amounts.
 */
export const mayQuote = (order: Order, user: User, role?: Role): boolean =>
  role?.roleDistribute !== UserRole.SERVICE_PROVIDER_REGION_ADMIN &&
  !!user.supplierId &&
  order.supplierId === user.supplierId &&
  (seesPrices(user, role) || workOrdersOf(order.orderCode).some((work) => isMember(work, user.id)))

export function orderToQuote(user: User, orderCode: unknown, role?: Role): Order {
  const order = orders.get(String(orderCode)) ?? refuse('订单不存在')
  if (!mayQuote(order, user, role)) refuse('您没有查看该订单报价的权限')
  return order
}

/** Finds the quotation of an order, by the order's code or its own number. */
export const quotationFor = (user: User, { taskNo, quoteNo }: OfQuotation, role?: Role) =>
  quotationOf(orderToQuote(user, taskNo ?? quotations.get(String(quoteNo))?.orderCode, role))

export const canQuote = (order: Order) => isOpen(order) && order.orderStatus !== ORDER.rectifying

export interface Given extends Pick<Quotation, 'remark' | 'lists'> {
  profitRate?: unknown
  taxRate?: unknown
  /** The version on which the changes are based. */
  version: number
}

function checked(row: QuotationRow): QuotationRow {
  if (!row.quotaName.trim()) refuse('报价项目缺少名称')
  if (!isAmount(row.quotaNum) || (row.price !== '' && !isAmount(row.price)))
    refuse(`${row.quotaName}的单价或数量有误`)
  return { ...row, quotaAmount: amountOf(row) }
}

const rate = (given: unknown): string => {
  const text = String(given ?? '')
  return text === '' || isAmount(text) ? text : refuse('利润率或税率有误')
}

/** Saves the whole quotation. It is refused if somebody else has saved a newer version. */
export function save(order: Order, user: User, given: Given, quoteNo?: string): QuotationSaved {
  if (!asked.get(order.orderCode)) refuse('该订单无需报价')
  if (!canQuote(order)) refuse('订单当前状态不能修改报价')
  const before = quotationOf(order)
  if (quoteNo ? before?.quoteNo !== quoteNo : before)
    refuse('该订单已有报价单', CHANGED, before && { quoteNo: before.quoteNo })
  if (before && before.version !== given.version)
    refuse('报价单刚刚被他人修改，请核对后再提交', CHANGED, { quoteNo: before.quoteNo })
  const lists = Object.fromEntries(
    Object.entries(given.lists).map(([solution, kinds]) => [
      solution,
      { 1: kinds[1].map(checked), 2: kinds[2].map(checked), 3: kinds[3].map(checked) },
    ]),
  )
  const ids = Object.values(lists).flatMap((kinds) =>
    Object.values(kinds).flatMap((rows) => rows.map(({ id }) => id)),
  )
  if (new Set(ids).size !== ids.length) refuse('报价项目重复，请刷新后重试')
  const kept = quotations.add({
    quoteNo: before?.quoteNo ?? nextCode('BJ'),
    orderCode: order.orderCode,
    supplierId: order.supplierId,
    version: (before?.version ?? 0) + 1,
    remark: given.remark,
    createUser: user.name,
    savedTime: now(),
    lists,
    profitRate: rate(given.profitRate),
    taxRate: rate(given.taxRate),
  })
  return { quoteNo: kept.quoteNo }
}

export const amountsOf = (lists: Lists): QuotedAmounts => ({
  materialAmount: quotedSum(lists[1]),
  laborAmount: quotedSum(lists[2]),
  otherAmount: quotedSum(lists[3]),
})
