/** Quotations: a provider's prices for an order, from the maker's catalogue or entered by hand. */
import {
  createAuotaOrder,
  createAuotaOrderV2,
  getProvinceOrCity,
  getSublistByKey,
  quotaOrderDetail,
  quotaOrderDetailV2,
  sceneSolutionQuote,
  searchSupplierQuoteQuotaPool,
  updateQuotaOrder,
  updateQuotaOrderV2,
} from '../../../src/api/quotes'
import type {
  SavedPlainQuotation,
  SavedSolutionQuotation,
  SceneSolution,
  SolutionQuote,
} from '../../../src/api/records/quote'
import { quoteItemList } from '../../../src/api/goods'
import type { QuotedSolution } from '../../../src/api/records/quantity'
import { KIND } from '../../../src/api/records/sop'
import { plus, round } from '../../../src/lib/decimal'
import { profitOf, taxOf } from '../../../src/lib/quoted'
import { on, refuse, type Call } from '../../on'
import { facts } from '../orders/facts'
import { bySolution, quantities } from '../goods/quantities'
import { ordersAt } from '../goods/site'
import { orders, projectOf, type Order } from '../orders/model'
import { kind } from '../orders/work'
import { poolFor, pricedQuotas, proposed, provinces } from './catalogue'
import {
  amountsOf,
  asked,
  canQuote,
  mayQuote,
  orderToQuote,
  quotationFor,
  quotationOf,
  save,
  scenesOf,
  type Given,
  type Lists,
  type Quotation,
} from './quotations'
import './seed'
import './steps'

// ---- The task in an order ----

kind(KIND.price, {
  // Without a request for a quotation there is no card. The description stays empty until the
  // order's current provider has a quotation, and the list of solutions is empty for version "1".
  card(order) {
    const one = asked.get(order.orderCode)
    const quoted = quotationOf(order)
    return (
      one && {
        taskName: '服务报价',
        taskTitle: '报价',
        taskDes: quoted ? `${quoted.createUser}已报价` : '',
        mustSupplierQuoteVersion: one.version,
        projectQuotationMode: one.projectQuotationMode,
        projectQuoted: String(one.projectQuoted),
        supplierQuoteSolutions: scenesOf(one),
      }
    )
  },
  // Quotations are the work of the provider's office, so no engineer has to wait for them.
  required: () => [],
  // quotationOf looks for the current provider, so the task is open again when the order passes to
  // another one.
  done: (order) => !!quotationOf(order),
  seenBy: mayQuote,
})

facts('quotes', (order) => ({
  mustSupplierQuote: asked.get(order.orderCode) ? '1' : '0',
  supplierQuoteNo: quotationOf(order)?.quoteNo ?? '',
}))

/** The quoted services of an order without prices, or those that the maker has planned. */
function quotedFor(order: Order): QuotedSolution[] {
  const quoted = quotationOf(order)
  // Until something is quoted, the planned quantities are used; an order without them gives no
  // rows.
  if (!quoted)
    return bySolution(quantities.get(order.orderCode)?.rows ?? [], (row) => ({
      secondLevel: row.category,
      thirdLevel: row.service,
      brand: row.brand,
      specifications: row.standard,
      num: row.planned,
      unit: row.unit,
    })).map(({ name, rows: quoteItems }) => ({ projectSolutionName: name, quoteItems }))
  const names = new Map(scenesOf(asked.get(order.orderCode)!).map((one) => [one.projectSolutionId, one]))
  // Version "1" keeps its lists under an empty key, which has no solution name, so the name of the
  // task is used. The fields are copied one by one, which keeps prices and amounts out: users who
  // may not see them can read this too.
  return Object.entries(quoted.lists).map(([solution, lists]) => ({
    projectSolutionName: names.get(solution)?.projectSolutionName ?? order.taskName,
    quoteItems: Object.values(lists)
      .flat()
      .map((row) => ({
        secondLevel: row.className,
        thirdLevel: row.quotaName,
        brand: row.brand,
        specifications: row.specifications,
        num: row.quotaNum,
        unit: row.unit,
      })),
  }))
}

on(quoteItemList, (call) => {
  const there = ordersAt(call, call.data.networkNo)
  if (!there.length) refuse('您没有查看该网点的权限')
  return { quoteSolutionItems: there.flatMap(quotedFor).filter(({ quoteItems }) => quoteItems.length) }
})

// ---- The catalogue ----

/** Refuses users who may not write quotations, since the catalogue contains prices. */
function checkPrices({ user, role }: Pick<Call, 'user' | 'role'>): void {
  // One order on which the user may write a quotation is enough to open the whole catalogue.
  if (!asked.find(({ orderCode }) => mayQuote(orders.get(orderCode)!, user, role)))
    refuse('您没有查看报价的权限')
}

on(searchSupplierQuoteQuotaPool, (call) => {
  checkPrices(call)
  return poolFor(call.data)
})
on(getSublistByKey, (call) => {
  checkPrices(call)
  return pricedQuotas(call.data)
})
on(getProvinceOrCity, async ({ data: { provinceName } }) => {
  const all = await provinces()
  if (!provinceName) return all.map(({ label }) => ({ provinceName: label }))
  // An unknown province gives an empty list of cities, not an error.
  const { children = [] } = all.find(({ label }) => label === provinceName) ?? {}
  return children.map(({ label }) => ({ provinceName, cityName: label }))
})

// ---- The second version: a quotation for each solution ----

const solutionQuote = (
  { projectSolutionId, projectSolutionName }: SceneSolution,
  lists: Lists,
): SolutionQuote => ({
  projectSolutionId,
  projectSolutionName,
  materialQuotes: lists[1],
  laborQuotes: lists[2],
  otherQuotes: lists[3],
  ...amountsOf(lists),
})

on(sceneSolutionQuote, ({ data, user, role }) => {
  // The request names a scene but no order, so an order of version "2" with this scene that the
  // user may quote serves as permission.
  const one =
    asked.find(
      ({ orderCode, version, projectSceneId }) =>
        version === '2' &&
        projectSceneId === data.projectSceneId &&
        mayQuote(orders.get(orderCode)!, user, role),
    ) ?? refuse('您没有查看该报价的权限')
  // The ids come as one text joined by commas. The answer follows the order of the scene, not that
  // of the ids, and ids that the scene doesn't have are ignored.
  const ids = String(data.projectSolutionIds).split(',')
  return scenesOf(one)
    .filter(({ projectSolutionId }) => ids.includes(projectSolutionId))
    .map((solution) => solutionQuote(solution, proposed(solution)))
})

const common = ({ quoteNo, remark, createUser, orderCode, version }: Quotation) => {
  const order = orders.get(orderCode)!
  const { projectName, projectCode: projectNo } = projectOf(order)
  // Tells the app whether the quotation can be changed now; save refuses when this is false, while
  // reading stays possible.
  const canOperate = canQuote(order)
  return {
    quoteNo,
    adjustType: '1',
    remark,
    createUser,
    projectName,
    projectNo,
    taskNo: orderCode,
    version,
    canOperate,
  }
}
/**
 * Used for a solution without saved lists. The object is shared between answers, so it must not be
 * changed.
 */
const NONE: Lists = { 1: [], 2: [], 3: [] }

on(quotaOrderDetailV2, ({ data, user, role }) => {
  const one = quotationFor(user, data, role)
  // Null means that there is no quotation yet; a user without the right to the order has already
  // been refused in orderToQuote.
  if (!one) return null
  const solutions = scenesOf(asked.get(one.orderCode)!)
  return {
    ...common(one),
    quoteType: '2',
    solutionQuotes: solutions.map((solution) =>
      solutionQuote(solution, one.lists[solution.projectSolutionId] ?? NONE),
    ),
  }
})

/**
 * Translates the names in the request to the kinds that save and amountsOf work with: 1 for
 * materials, 2 for labour, 3 for others.
 */
const listsOf = ({
  materialQuoteList,
  manualQuoteList,
  otherQuoteList,
}: Pick<SavedPlainQuotation, 'materialQuoteList' | 'manualQuoteList' | 'otherQuoteList'>): Lists => ({
  1: materialQuoteList,
  2: manualQuoteList,
  3: otherQuoteList,
})

function ofSolutions({ data, user, role }: Call<SavedSolutionQuotation>, quoteNo?: string) {
  const order = orderToQuote(user, data.taskNo, role)
  const known = scenesOf(asked.get(order.orderCode) ?? refuse('该订单无需报价'))
  // A solution sent twice keeps only its last lists, since both have the same key.
  const lists = Object.fromEntries(data.solutionQuoteList.map((one) => [one.projectSolutionId, listsOf(one)]))
  // Equal counts with no known solution missing mean that exactly the scene's solutions were sent.
  // save replaces all lists at once, so a solution left out would lose its rows.
  if (known.length !== Object.keys(lists).length || known.some((one) => !lists[one.projectSolutionId]))
    refuse('报价方案有误，请刷新后重试')
  return save(order, user, { remark: data.remark, version: data.version, lists }, quoteNo)
}
// Without a number, save accepts only the first quotation of the order's current provider; with
// one, it must be the number of the existing quotation.
on(createAuotaOrderV2, (call) => ofSolutions(call))
on(updateQuotaOrderV2, (call) => ofSolutions(call, call.data.quoteNo))

// ---- The first version: with profit and tax ----

on(quotaOrderDetail, ({ data, user, role }) => {
  const one = quotationFor(user, data, role)
  if (!one) return null
  // Version "2" stores its lists under the solution ids, so its quotations have no empty key and
  // are refused here.
  const lists = one.lists[''] ?? refuse('该报价单属于新版报价，请从任务清单打开')
  const { materialAmount, laborAmount: manualAmount, otherAmount } = amountsOf(lists)
  const costAmount = plus(plus(materialAmount, manualAmount), otherAmount)
  // Both are taken from the cost, not one on top of the other. A cost of 1000 with the rates 10
  // and 6 gives a profit of 100, a tax of 56.6 and a total of 1156.6.
  const [profitAmount, taxAmount] = [profitOf(costAmount, one.profitRate), taxOf(costAmount, one.taxRate)]
  return {
    ...common(one),
    quoteType: '1',
    profitRate: one.profitRate,
    taxRate: one.taxRate,
    costAmount,
    profitAmount,
    taxAmount,
    totalAmount: round(costAmount + profitAmount + taxAmount),
    materialAmount,
    manualAmount,
    otherAmount,
    materialQuoteList: lists[1],
    manualQuoteList: lists[2],
    otherQuoteList: lists[3],
  }
})

function plain({ data, user, role }: Call<SavedPlainQuotation>, quoteNo?: string) {
  const order = orderToQuote(user, data.taskNo, role)
  if (asked.get(order.orderCode)?.version !== '1') refuse('该订单需使用新版报价')
  if (!data.manualQuoteList.length) refuse('请至少添加一条人工报价')
  // The rates go to save as they were sent; it turns them into text and refuses what is neither
  // empty nor an amount. The lists get the empty key under which quotaOrderDetail looks for them.
  const { remark, version, profitRate, taxRate } = data
  const given: Given = { remark, version, profitRate, taxRate, lists: { '': listsOf(data) } }
  return save(order, user, given, quoteNo)
}
on(createAuotaOrder, (call) => plain(call))
on(updateQuotaOrder, (call) => plain(call, call.data.quoteNo))
