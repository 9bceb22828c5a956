/**
 * Amounts that the maker deducts for an order: from the wallet of an engineer who works alone, otherwise from the
 * provider's settlement.
 */
import { ORDER, type OrderState } from '../../../src/api/records/states'
import { now } from '../../clock'
import { refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { tell } from '../notices/messages'
import { bossesOf } from './announced'
import { orders, projectOf, siteOf, stateName, type Order } from './model'

const step = makerSteps('订单')

/** The kinds of fines, as they are separated in the provider's statistics. */
export const FINES = { rules: '规范性处罚', order: '服务单异常扣款', complaint: '安全/投诉处罚' } as const

export interface Fine {
  id: string
  orderCode: string
  supplierId: string
  kind: keyof typeof FINES
  reason: string
  /** In yuan. */
  amount: number
  time: number
  /** The number of the settlement from which it was deducted; empty until there is one. */
  settlementNo: string
}
export const fines = collection<Fine>('fines')

type Follow = (fine: Fine, order: Order) => void
const followers: Follow[] = []

/** Registers a function that deducts the amount. Each module handles the orders whose income it manages. */
export const whenFined = (follow: Follow): void => void followers.push(follow)

export function fine(order: Order, kind: Fine['kind'], amount: number, reason: string): Fine {
  if (!(amount > 0)) refuse('请填写扣款金额')
  const { orderCode, supplierId } = order
  const one = fines.add({
    orderCode,
    supplierId,
    kind,
    reason,
    amount,
    time: now(),
    settlementNo: '',
  } as Fine)
  for (const follow of followers) follow(one, order)
  const content = `${siteOf(order).networkName}的服务单因${reason}扣款${amount}元。`
  tell(bossesOf(order), {
    title: '扣款通知',
    content,
    push: {
      noticeType: 22,
      orderCode,
      projectName: projectOf(order).projectName,
      taskType: order.taskName,
      ducMoney: amount,
      ducReason: reason,
    },
  })
  return one
}

const UNTOUCHED: OrderState[] = [ORDER.unassigned, ORDER.offered, ORDER.toDispatch, ORDER.toVisit, ORDER.void]

const WAYS: { title: string; more: { kind: Fine['kind']; amount: number; reason: string } }[] = [
  { title: '未戴安全帽 50 元', more: { kind: 'rules', amount: 50, reason: '现场照片未佩戴安全帽' } },
  { title: '上门超时 80 元', more: { kind: 'order', amount: 80, reason: '未按约定时间上门' } },
  { title: '客户投诉 200 元', more: { kind: 'complaint', amount: 200, reason: '客户投诉现场未清理' } },
]

step('fine', {
  title: '服务单扣款',
  records: () =>
    orders
      .filter((one) => !!one.supplierId && !UNTOUCHED.includes(one.orderStatus))
      .map((one) => ({
        id: one.orderCode,
        title: `${one.orderCode} ${stateName(one)} ${siteOf(one).networkName}`,
      }))
      .reverse(),
  ways: WAYS,
  run: (id, { kind, amount, reason }: (typeof WAYS)[number]['more']) =>
    fine(orders.get(id)!, kind, Number(amount), reason).id,
})
