/** The prices of orders, and their changes by the maker. */
import { HOUR } from '../../../src/lib/time'
import { TASK } from '../../../src/api/records/order'
import { ORDER, type OrderState } from '../../../src/api/records/states'
import type { CostChange } from '../../../src/api/records/notice'
import { AMOUNT } from '../../../src/api/records/money'
import { date } from '../../../src/lib/date'
import { plus } from '../../../src/lib/decimal'
import { grabPrice } from '../../../src/lib/orders/grabPrice'
import { at, now } from '../../clock'
import { seed, makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { downloadAddress, madeFile } from '../files'
import { about, tell } from '../notices/messages'
import { bookFor } from '../money/earnings'
import { administratorsOf, aloneAt } from '../people/record'
import { since } from './lists'
import { agreedWith, isNobodys, orders, projectOf, siteOf, type Order } from './model'

const step = makerSteps('订单')

/** The tax rate of invoices for services, in per cent. */
export const TAX_RATE = 6

/** A change of an order's price by the maker. */
interface Change {
  id: string
  orderCode: string
  before: number
  after: number
  reason: string
  /** File codes. */
  pictures: string[]
  documents: string[]
  quote: string
}
const changes = collection<Change>('costChanges')

const byOrder = (all: { orderCode: string; amount: number }[]): Map<string, number> => {
  const sums = new Map<string, number>()
  for (const { orderCode, amount } of all) sums.set(orderCode, plus(sums.get(orderCode) ?? 0, amount))
  return sums
}

/** The sum of all price changes, by order code. */
export const changedBy = () =>
  byOrder(changes.all().map(({ orderCode, before, after }) => ({ orderCode, amount: plus(after, -before) })))

/** An additional payment in the provider's next settlement, for a price change that came after the invoice. */
export interface Due {
  id: string
  orderCode: string
  supplierId: string
  /** In yuan; negative if money is taken back. */
  amount: number
  reason: string
  time: number
  /** The number of that settlement; empty until there is one. */
  settlementNo: string
}
export const dues = collection<Due>('dues')

/** The price changes that aren't part of an order's own settlement, by order code. */
export const owedFor = () => byOrder(dues.all())

function owe({ orderCode, supplierId }: Order, amount: number, reason: string): void {
  dues.add({ orderCode, supplierId, amount, reason, time: now(), settlementNo: '' } as Due)
}

const MESSAGE = 28000

/** The amount that the order's provider gets. */
export function priceOf(order: Order): number {
  const alone = aloneAt(order.supplierId)
  return alone ? plus(agreedWith(order), order.individualChange ?? 0) : order.dispatchCost
}

/** Sets the real price, which replaces the estimated one. Later price changes are added to it. */
export function reprice(order: Order, amount: number): void {
  const { supplierId, taskName, priceMode, orderCode } = order
  if (!aloneAt(supplierId)) order.dispatchCost = plus(amount, changedBy().get(orderCode) ?? 0)
  else {
    order.individualPrice = amount
    order.dispatchCost = plus(grabPrice(amount, taskName, priceMode), order.individualChange ?? 0)
  }
}

export function changeCost(order: Order, by: number, reason: string, rings = false): void {
  const before = priceOf(order)
  const after = plus(before, by)
  const { networkName } = siteOf(order)
  const evidence = {
    picture: { scene: 'cabinet', title: '现场核实', line: networkName, hue: 30, taken: true },
  } as const
  const protocol = {
    title: '费用变更确认单',
    text: [`服务单 ${order.orderCode}`, `由 ${before} 元调整为 ${after} 元。`, reason],
  }
  const change = changes.add({
    orderCode: order.orderCode,
    before,
    after,
    reason,
    pictures: [madeFile('现场核实照片.jpg', evidence).attachCode],
    documents: [madeFile('费用变更确认单.pdf', { pdf: [protocol] }).attachCode],
    quote: madeFile('报价单.png', { svg: quoteOf(order, after) }).attachCode,
  } as Change)
  const alone = aloneAt(order.supplierId)
  order.dispatchCost = plus(order.dispatchCost, by)
  if (alone) {
    order.individualChange = plus(order.individualChange ?? 0, by)
    // The income of an accepted order is in the wallet already, so the change is a record of its own.
    if (since(order, ORDER.toSettle)) bookFor(order, AMOUNT.change, by)
  } else if (order.taskType !== TASK.project && INVOICED.includes(order.orderStatus)) owe(order, by, reason)
  tell(alone ? alone.id : administratorsOf(order.supplierId).map(({ id }) => id), {
    title: '服务单成本变更',
    content: `${networkName}的服务单金额由 ${before} 元变更为 ${after} 元，请查看变更说明。`,
    scene: MESSAGE,
    extCode: change.id,
    ...(rings && { push: { noticeType: 24 } }),
  })
}

about([MESSAGE], ({ extCode }, origin): CostChange | undefined => {
  const change = changes.get(extCode)
  const order = orders.get(change?.orderCode)
  if (!change || !order) return undefined
  const { projectName, manager } = projectOf(order)
  const { networkName, area, address } = siteOf(order)
  const file = (attachName: string, suffixName: string) => (code: string) => ({
    attachName,
    suffixName,
    downloadUrl: origin + downloadAddress(code),
  })
  return {
    orderCode: order.orderCode,
    businessCategoryCode: String(order.businessCategoryCode),
    projectName,
    networkName,
    address: area.join('') + address,
    projectManage: manager.name,
    projectManageTel: manager.phone,
    updatePreAmount: change.before,
    updateAftAmount: change.after,
    pmCostRemark: change.reason,
    pmCostFile: [
      ...change.pictures.map(file('现场核实照片.jpg', 'jpg')),
      ...change.documents.map(file('费用变更确认单.pdf', 'pdf')),
    ],
    file: { url: origin + downloadAddress(change.quote) },
  }
})

function quoteOf(order: Order, amount: number): string {
  const work = Math.round(amount * 0.7)
  const rows = [
    ['项目', '数量', '金额（元）'],
    [order.taskSubcategory || order.taskName, '1', work],
    ['高空作业与交通', '1', plus(amount, -work)],
    ['合计', '', amount],
  ]
  const line = (cells: (string | number)[], row: number) =>
    `<path d="M40 ${190 + row * 70}H710" stroke="#dfe3e8"/>` +
    cells.map((cell, at) => `<text x="${[60, 430, 560][at]}" y="${235 + row * 70}">${cell}</text>`).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="560" font-family="Noto Sans CJK SC, PingFang SC, sans-serif" font-size="26" fill="#1d2129">
    <rect width="750" height="560" fill="#fff"/><text x="40" y="80" font-size="38" font-weight="700">服务报价单</text>
    <text x="40" y="130" fill="#5f6a79">${order.orderCode}　${date(now(), 'yyyy-MM-dd')}</text>${rows.map(line).join('')}</svg>`
}

/** The states in which the order's invoice was sent or paid. */
const INVOICED: OrderState[] = [ORDER.invoiceAudits, ORDER.toRebate, ORDER.toPay, ORDER.done]

const COSTS = [
  { title: '增加 300 元', more: { by: 300, reason: '现场需要搭设脚手架，经项目经理核实后增加高空作业费。' } },
  { title: '减少 120 元', more: { by: -120, reason: '两个点位由用户自行完成，相应扣减。' } },
]

step('changeCost', {
  title: '变更服务单成本',
  records: () =>
    orders
      .filter((one) => !isNobodys(one) && !INVOICED.includes(one.orderStatus))
      // Orders that are paid by quantity have no price before the work.
      .filter((one) => priceOf(one) > 200 || (one.priceMode === '20' && !priceOf(one)))
      .map((one) => ({
        id: one.orderCode,
        title: `${one.orderCode} ${siteOf(one).networkName} ${priceOf(one)} 元`,
      }))
      .reverse(),
  ways: COSTS,
  run: (id, { by, reason }: { by: number; reason: string }) =>
    changeCost(orders.get(id)!, Number(by), reason, true),
})

seed('costs', ['provider', 'files'], () => {
  const changed = orders.filter((one) => one.orderStatus === ORDER.toSettle && one.dispatchCost > 300)
  changed
    .slice(-2)
    .forEach((order, index) =>
      at(now() - (5 + 30 * index) * HOUR, () =>
        changeCost(order, COSTS[index]!.more.by, COSTS[index]!.more.reason),
      ),
    )
})
