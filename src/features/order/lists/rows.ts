import { workTime } from '@/api/records/cardTimes'
import { TASK, TASK_NAMES, type TaskType, BUSINESS } from '@/api/records/order'
import type { ServiceOrderItem } from '@/api/records/serviceOrder'
import type { ListedOrder, WorkOrderItem } from '@/api/records/workOrder'
import { sayTime } from '@/lib/day'
import { money } from '@/lib/decimal'
import { UserRole } from '@/session'

export const taskTypeName = (taskType: unknown): string => TASK_NAMES[String(taskType) as TaskType] ?? ''

type Named = ListedOrder &
  Partial<Pick<WorkOrderItem, 'businessCategory' | 'taskName' | 'workDes' | 'workOrderCode'>>

/** The name by which engineers know the order. */
export function orderNameOf(row: Named): string {
  const { workOrderCode = row.orderCode } = row
  if (String(row.taskType) === TASK.project) return row.networkName
  if (Number(row.businessCategory) === BUSINESS.sale) return row.taskName || workOrderCode
  return row.projectName || row.workDes || workOrderCode
}

/** Stands for a time that isn't known yet. */
export const UNKNOWN = '暂无'
/** The next relevant time, as a text. */
export function timeOf(row: WorkOrderItem) {
  const { label, time } = workTime(row)
  return { label, time: time ? sayTime(time) : UNKNOWN }
}

/** Keeps a house number as "12号" in one line, by a character that forbids a line break. */
const inLines = (address: string): string => address.replace(/(\d)(?=[号栋幢层楼室])/g, '$1\u2060')
/** The site's area, then its street, if they are known. */
export const siteLinesOf = ({ areaName, address }: ListedOrder): string[] =>
  [areaName, inLines(address ?? '')].filter(Boolean)

const LOGISTICS = ['已发货', '部分到货', '全部到货', '部分收货', '全部收货']
export const logisticsOf = ({ productLogisticsState }: ListedOrder) =>
  LOGISTICS.find((state) => state === productLogisticsState)

type Priced = Pick<
  ServiceOrderItem,
  | 'taskType'
  | 'priceMode'
  | 'frameworkPriceStatus'
  | 'totalEstimatedPrice'
  | 'supplierPrice'
  | 'dispatchCost'
  | 'individualTotalPrice'
  | 'individualChangeAmount'
>

/** The amount that a service order has at present, and what it is called. */
export function currentAmount(row: Priced, roleKind: string): [label: string, amount?: number] {
  if (String(row.priceMode) !== '20')
    return ['预计金额', roleKind === UserRole.WT_ARTISAN ? row.individualTotalPrice : row.dispatchCost]
  if (Number(row.frameworkPriceStatus) === 0) return ['预计金额', row.totalEstimatedPrice]
  return Number(row.frameworkPriceStatus) === 1
    ? ['反馈金额', row.supplierPrice]
    : ['实际金额', row.dispatchCost]
}

/** The price of a service order, if the role may see it. A rectification isn't paid. */
export function priceOf(row: Priced, roleKind: string): string {
  if (roleKind === UserRole.SERVICE_PROVIDER_REGION_ADMIN || String(row.taskType) === TASK.rectify) return ''
  const artisan = roleKind === UserRole.WT_ARTISAN
  const [label, amount] = currentAmount(row, roleKind)
  const mode = { 10: '总价型 ', 20: '框架型 ' }[String(row.priceMode)] ?? ''
  const by = artisan ? Number(row.individualChangeAmount) || 0 : 0
  const change = by && ` ${by < 0 ? '-' : '+'} 变更${money(Math.abs(by))}元`
  // The price isn't known until the quantities were measured.
  const isOpen = String(row.priceMode) === '20' && label === '预计金额' && !Number(amount)
  return `${label}：${mode}${isOpen ? '据实结算' : `${money(amount)}元`}${change || ''}`
}

/** Whether nobody may enter the site yet. */
export const isLocked = ({ payLockFlag, chainParkFlag }: ListedOrder) =>
  Number(payLockFlag) === 1 && chainParkFlag !== '1'
