/** What a provider has done well or badly. Both kinds of points are computed from it. */
import { ORDER } from '../../../src/api/records/states'
import { now } from '../../clock'
import { collection } from '../../store'
import { who } from '../../who'
import { visits } from '../attendance/records'
import { since } from '../orders/lists'
import { siteOf, type Order } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { whenFined } from '../orders/fines'
import { aloneAt } from '../people/record'
import { workOrdersOf } from '../workorders/model'

interface Rule {
  /** The points in the weekly reports. */
  points: number
  action: string
  about: string
  /** The points for the provider's grade. */
  grade: number
  scene: string
  condition: string
}

export const RULES = {
  onTime: {
    points: 2,
    action: '按时完工',
    about: '在要求完成时间之前提交完工反馈并通过验收，每单奖励2分。',
    grade: 10,
    scene: '订单履约',
    condition: '按时完成并通过验收',
  },
  done: {
    points: 1,
    action: '完成服务单',
    about: '超过要求完成时间，但通过验收的服务单，每单奖励1分。',
    grade: 5,
    scene: '订单履约',
    condition: '完成并通过验收',
  },
  returned: {
    points: -1,
    action: '验收退回',
    about: '验收资料不全、照片不清晰等原因被退回，每次扣1分。',
    grade: -5,
    scene: '服务质量',
    condition: '验收被退回',
  },
  rectified: {
    points: -2,
    action: '现场整改',
    about: '现场施工不符合规范，需要再次上门整改，每次扣2分。',
    grade: -10,
    scene: '服务质量',
    condition: '现场需要整改',
  },
  order: {
    points: -3,
    action: '服务单异常',
    about: '未按约定时间上门、擅自改期等异常，每次扣3分。',
    grade: -10,
    scene: '服务规范',
    condition: '服务单异常扣款',
  },
  rules: {
    points: -5,
    action: '规范性处罚',
    about: '未佩戴安全帽、未穿工作服等违反现场规范的行为，每次扣5分。',
    grade: -20,
    scene: '服务规范',
    condition: '违反现场规范',
  },
  complaint: {
    points: -10,
    action: '安全/投诉处罚',
    about: '发生安全事故，或客户投诉经核实成立，每次扣10分。',
    grade: -50,
    scene: '服务规范',
    condition: '客户投诉成立',
  },
} satisfies Record<string, Rule>

export type Deed = keyof typeof RULES

export interface Conduct {
  id: string
  supplierId: string
  deed: Deed
  time: number
  orderCode: string
  /** The place where it happened. */
  place: string
  /** The person who has caused it. */
  person: string
}
export const conduct = collection<Conduct>('conduct')

/**
 * The id of who has caused it, which needn't be the order's present engineer: who came to the first visit if it was late,
 * who was at the last one, or who has finished the work. Helpers count only where nobody else was.
 */
function causedBy({ orderCode }: Order, deed: Deed): string | undefined {
  const works = workOrdersOf(orderCode)
  const helpers = works.flatMap(({ attendList }) => attendList.map(({ attendId }) => attendId))
  const all = visits.filter((one) => one.orderCode === orderCode).sort((a, b) => a.in.time - b.in.time)
  const led = all.filter(({ userId }) => !helpers.includes(userId))
  const there = led.length ? led : all
  if (there.length && deed === 'order') return there[0]!.userId
  if (there.length && ['rules', 'complaint'].includes(deed)) return there.at(-1)!.userId
  const [last = works[0]] = works.sort((a, b) => (b.completeTime ?? 0) - (a.completeTime ?? 0))
  return last?.operatorId
}

function note(order: Order, deed: Deed): void {
  // Engineers who work alone have no points, but a wallet.
  if (!order.supplierId || aloneAt(order.supplierId)) return
  conduct.add({
    deed,
    supplierId: order.supplierId,
    time: now(),
    orderCode: order.orderCode,
    place: siteOf(order).networkName,
    person: who(causedBy(order, deed))?.name ?? '',
  } as Conduct)
}

whenMoved('officeAccept', ({ order }) => {
  const handedIn = since(order, ORDER.branchAccepts) ?? 0
  note(order, handedIn <= (order.needCompletionTime ?? Infinity) ? 'onTime' : 'done')
})
whenMoved('returnAcceptance', ({ order }) => note(order, 'returned'))
whenMoved('rectify', ({ order }) => note(order, 'rectified'))
whenFined(({ kind }, order) => note(order, kind))

export const conductOf = (supplierId: string): Conduct[] =>
  conduct.filter((one) => one.supplierId === supplierId).sort((a, b) => b.time - a.time)
