import { TASK } from '../../../src/api/records/order'
import { KIND } from '../../../src/api/records/sop'
import type { NewQuantity, QuantityGroup, QuantityList, QuantityRow } from '../../../src/api/records/quantity'
import { getServiceTaskList, getSubmitLimit, newTaskDetails, serviceTaskEdit } from '../../../src/api/goods'
import { plus, round, times } from '../../../src/lib/decimal'
import { convertFields } from '../../convert'
import { on, refuse, type Call } from '../../on'
import { collection } from '../../store'
import { seesPrices, type Role, type User } from '../../who'
import { billSection } from '../acceptance'
import { reprice } from '../orders/costs'
import { isOpen, projectOf, stateName, type Order } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { kind, type Waits } from '../orders/work'
import { orderFor, orderOf, workOrderFor } from '../workorders/model'

/** A service in an order, with the quoted and the real quantity. */
export interface Quantity {
  id: string
  /** The solution in the quotation to which it belongs. */
  solution: string
  category: string
  service: string
  brand: string
  standard: string
  unit: string
  planned: number
  done: string
  price: number
  taxRate: string
  makerNote: string
  note: string
  /** The quantity can't be changed. */
  locked: boolean
}

export interface Quantities {
  orderCode: string
  serviceTypeName: string
  /** No quantity of the list can be changed. */
  isNewQuota: boolean
  rows: Quantity[]
  required: Waits[]
  /** The list was submitted. */
  sent: boolean
}

export const quantities = collection<Quantities>('quantities', 'orderCode')

kind(KIND.workList, {
  card({ orderCode }) {
    const list = quantities.get(orderCode)
    if (!list) return undefined
    const filled = list.rows.filter(({ done }) => Number(done)).length
    // After submitting, rows without a quantity count as answered, too.
    const taskDes = `共${list.rows.length}项，${list.sent ? `${filled}项有数量` : `已填写${filled}项`}`
    return { taskName: '工量反馈', taskTitle: '工量反馈', taskDes }
  },
  // If the order can't end without the quantities, they also count for its progress.
  required({ orderCode }) {
    const { required } = quantities.get(orderCode)!
    return required.includes('end') ? [...new Set([...required, 'list' as const])] : required
  },
  done: ({ orderCode }) => quantities.get(orderCode)!.sent,
})

/** The payment for the reported quantities by the framework contract. */
export const workedFor = ({ rows }: Pick<Quantities, 'rows'>): number =>
  round(rows.reduce((sum, { done, price }) => plus(sum, times(Number(done) || 0, price)), 0))

/** If an order is paid by quantity, its price is set when the provider submits the result. */
whenMoved(['feedback', 'handOver'], ({ order }) => {
  const list = quantities.get(order.orderCode)
  if (list?.sent && order.priceMode === '20') reprice(order, workedFor(list))
})

billSection('工量反馈', ({ orderCode }) =>
  (quantities.get(orderCode)?.rows ?? [])
    .filter(({ done }) => Number(done))
    .map(({ service, brand, standard, done, unit }) => ({
      name: [service, brand, standard].filter(Boolean).join(' '),
      answer: `${done}${unit}`,
    })),
)

const shown = (row: Quantity, priced: boolean): QuantityRow => ({
  id: row.id,
  name: row.service,
  thirdLevel: row.service,
  brand: row.brand,
  standard: row.standard,
  unit: row.unit,
  estimatedAmount: row.planned,
  actualAmount: row.done,
  taxRate: row.taxRate,
  ...(priced && { unitPrice: row.price }),
  qvxNote: row.makerNote,
  supplierNote: row.note,
  lockAmount: row.locked,
})

/** Groups the rows by solution, in their order. */
export function bySolution<T>(rows: Quantity[], each: (row: Quantity) => T): { name: string; rows: T[] }[] {
  const groups = new Map<string, T[]>()
  for (const row of rows) groups.set(row.solution, [...(groups.get(row.solution) ?? []), each(row)])
  return [...groups].map(([name, some]) => ({ name, rows: some }))
}

function listOf(order: Order, user: User, role: Role): QuantityList {
  const { rows = [], isNewQuota = false, serviceTypeName = '' } = quantities.get(order.orderCode) ?? {}
  const priced = seesPrices(user, role)
  const total = rows.reduce((sum, { planned, price }) => sum + planned * price, 0)
  return {
    biz: projectOf(order).secondBizName,
    // A project of a chain store has no name for its task.
    taskName: order.taskType === TASK.project ? '' : order.taskName,
    serviceTypeName,
    isNewQuota,
    ...(priced && { serviceEstimatedAmount: Math.round(total * 100) / 100 }),
    orderServiceTaskGroupList: bySolution(rows, (row) => shown(row, priced)).map((group): QuantityGroup => ({
      projectSolutionName: group.name,
      orderServiceTaskList: group.rows,
    })),
    orderServiceTaskList: rows.map((row) => shown(row, priced)),
  }
}

on(getServiceTaskList, ({ data, user, role }) => listOf(orderFor(user, data.orderCode, role), user, role))
on(newTaskDetails, ({ data, user, role }) => listOf(orderFor(user, data.orderCode, role), user, role))

const orderNamed = ({ data, user, role }: Call<{ orderCode?: string; workOrderCode?: string }>) =>
  data.workOrderCode
    ? orderOf(workOrderFor(user, data.workOrderCode, role))
    : orderFor(user, data.orderCode, role)

/** Only projects of chain stores are stopped while they are locked. */
const isLocked = ({ locked, taskType }: Order) => locked && taskType === TASK.project

on(getSubmitLimit, (call) => {
  const order = orderNamed(call as Call<{ orderCode: string }>)
  return isOpen(order) && !isLocked(order)
})

const NUMBER = /^\d{1,9}(\.\d*)?$/

/** The request has no order code of its own, but its rows have. */
on(serviceTaskEdit, ({ data, user, role }) => {
  if (!Array.isArray(data) || !data.length) refuse('没有可提交的工量')
  const given = data.map((row) =>
    convertFields({ id: 'text', 'actualAmount?': 'text', 'supplierNote?': 'text' }, row as NewQuantity),
  )
  const orderCode = given[0]!.id.replace(/-\d+$/, '')
  const order = orderFor(user, orderCode, role)
  if (!isOpen(order)) refuse(`订单${stateName(order)}，不能再修改工量`)
  if (isLocked(order)) refuse('项目暂时不具备执行条件，请等待通知')
  const list = quantities.get(orderCode) ?? refuse('该订单没有工量清单')
  const changes = given.map(({ id, actualAmount, supplierNote = '' }) => {
    const row = list.rows.find((one) => one.id === id) ?? refuse('工量清单已更新，请核对后再提交')
    const amount = actualAmount?.trim() || '0'
    const stands = row.locked || list.isNewQuota
    if (!stands && !NUMBER.test(amount)) refuse(`“${row.service}”的实际数量不是数字`)
    return { row, done: stands ? row.done : String(Number(amount)), note: supplierNote }
  })
  for (const { row, done, note } of changes) Object.assign(row, { done, note })
  list.sent = true
})
