/** The records of service orders, projects and sites. */
import { ORDER, RUNNING, type OrderState } from '../../../src/api/records/states'
import type { WatermarkConfig } from '../../../src/api/records/camera'
import {
  TASK,
  type BriefingFile,
  type BusinessCategory,
  type CheckItem,
  type OrderTag,
  type ParcelEvent,
  type QuotaItem,
  type TaskType,
  BUSINESS,
} from '../../../src/api/records/order'
import { date } from '../../../src/lib/date'
import { plus } from '../../../src/lib/decimal'
import { MINUTE } from '../../../src/lib/time'
import { orderStatusTrans } from '../../../src/lib/orders/status'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'

export interface Contact {
  name: string
  phone: string
  /** The chat account. */
  account: string
}

export interface Project {
  projectCode: string
  projectName: string
  customerName: string
  secondBizName: string
  businessSceneCode: string
  manager: Contact
  assistant: Contact
  technician: Contact
  /** Notices for everybody who works on the project, the newest first. */
  notices: { id: string; content: string }[]
  /** The project has a maintenance plan, so its providers can write maintenance orders. */
  maintained: boolean
}

export interface Site {
  networkNo: string
  networkName: string
  contact: string
  contactTel: string
  /** Province, city and district. */
  area: string[]
  address: string
  /** Longitude and latitude; null if they aren't known. */
  gpsX: number | null
  gpsY: number | null
}

export interface Order {
  orderCode: string
  orderStatus: OrderState
  /** All states that the order has had, with their times. */
  road: { state: OrderState; time: number }[]
  taskType: TaskType
  taskName: string
  taskSubcategory: string
  businessCategoryCode: BusinessCategory
  supplierId: string
  projectCode: string
  networkNo: string
  demandNo: string
  createTime: number
  creator: Contact
  /** "120": written by a provider. */
  orderSource: string
  /** For a rectification: the code of the order that it corrects. */
  parentOrderCode: string
  /** The order can be taken by an engineer who works alone: since when, who sees it first, and who has opened it. */
  pool: { since: number; exclusiveTo: string; seenBy: string[] } | null
  orderDes: string
  needVisitTime: number | null
  needCompletionTime: number | null
  /** The visit to which the customer has agreed. */
  confirmVisitTime: number | null
  /** An engineer has reported that the customer cancelled. */
  customerCancelled: boolean
  /** The visit is at the required time, without an appointment. */
  fixedVisit: boolean
  /** "勿进场，等通知": nobody may enter the site yet. */
  locked: boolean
  failedAppointments: { time: number; userId: string; problemType: string; problemDetails: string }[]
  urgent: boolean

  /** The greatest distance from the site for signing in, in kilometres. */
  signInRange: number | null
  /** The height, for work at height. */
  height: string
  safeFactor: string
  importantExplain: { title: string; text: string } | null
  briefing: BriefingFile | null
  tags: OrderTag[]
  mustInsure: boolean
  mustBindDevice: boolean
  exitCheck: boolean
  /** The kind of the exit check; "busy": no inspector is free for a video call. */
  exitCheckBy: 'video' | 'phone' | 'busy'
  /** The engineer must make a video call before he leaves the site. */
  leaveVideo: boolean
  /** A repair for a partner, who wants a list of all spare parts. */
  forPartner: boolean
  /** The order's photos get an AI quality check. */
  checksPhotos: boolean
  watermark: WatermarkConfig
  materials: QuotaItem[]
  parcels: { trackingNum: string; events: ParcelEvent[] }[]
  /** The lists that each user has opened, by his id: 1 materials, 2 deliveries. */
  read: Record<string, number[]>
  returned: { time: number; reason: string } | null
  refusals: { time: number; supplierId: string; reason: string }[]
  cancelled: { time: number; code: string; reason: string } | null
  /** "10" a total price, "20" a price by a framework contract. */
  priceMode: '10' | '20'
  dispatchCost: number
  /** The amount that an engineer who works alone gets. */
  individualPrice: number
  /** The sum of later changes of that amount. */
  individualChange?: number
  /** Whether a problem must be reported before the end, and whether that was done. */
  problem: { required: boolean; told: boolean }
  /** The maker must accept the work online, as for the first order of a project. */
  acceptOnline: boolean
  /** Whether results must be uploaded on a computer before the submission, and whether that was done. */
  outcomeDue: boolean
  outcomeDone: boolean
  /** The provider's report with the submitted result. */
  reported: Report | null
  /** An item that a switch keeps incomplete, for testing the check before the submission. */
  openItem: '' | CheckItem['id']
  /** An old order from the seeds, without steps and without messages. */
  past?: boolean
}

export interface Report {
  completionTime: number
  operateDes: string
  reasonId: string
  timeOutExplain: string
}

export const projects = collection<Project>('projects', 'projectCode')
export const sites = collection<Site>('sites', 'networkNo')
export const orders = collection<Order>('orders', 'orderCode')

const STREETS = ['松涛街', '仁爱路', '若水路', '苏虹中路', '葑亭大道', '星塘街', '东延路']

/** Adds a site near another one, with its own address and position. */
export function addSiteNear(near: string, networkNo: string, networkName: string): Site {
  const known = sites.get(near)!
  const turn = sites.size
  return sites.add({
    ...known,
    networkNo,
    networkName,
    address: `${STREETS[turn % STREETS.length]}${18 + turn * 4}号`,
    gpsX: known.gpsX && known.gpsX + ((turn % 7) - 3) * 0.0008,
    gpsY: known.gpsY && known.gpsY + ((turn % 5) - 2) * 0.0009,
  })
}

const counts = collection<{ id: string; last: number }>('counts')

/** The next code, such as "FW202701010007": a prefix, the day and a number. */
export function nextCode(prefix: string): string {
  const count = counts.get(prefix) ?? counts.add({ id: prefix, last: 0 })
  count.last += 1
  const day = new Date(now())
  const date = [day.getFullYear(), day.getMonth() + 1, day.getDate()]
  return (
    prefix + date.map((part) => String(part).padStart(2, '0')).join('') + String(count.last).padStart(4, '0')
  )
}

export type NewOrder = Pick<
  Order,
  'taskType' | 'taskName' | 'supplierId' | 'projectCode' | 'networkNo' | 'creator' | 'orderDes'
> &
  Partial<Order>

export function createOrder(given: NewOrder): Order {
  const time = now()
  return orders.add({
    taskSubcategory: '',
    businessCategoryCode: BUSINESS.project,
    demandNo: nextCode('XQ'),
    needVisitTime: null,
    needCompletionTime: null,
    urgent: false,
    signInRange: null,
    height: '',
    safeFactor: '',
    importantExplain: null,
    briefing: null,
    tags: [],
    mustInsure: false,
    mustBindDevice: false,
    exitCheck: false,
    exitCheckBy: 'video',
    leaveVideo: false,
    forPartner: false,
    checksPhotos: false,
    watermark: { markTitle: '', itemList: [] },
    materials: [],
    parcels: [],
    priceMode: '10',
    dispatchCost: 0,
    individualPrice: 0,
    orderSource: '',
    parentOrderCode: '',
    fixedVisit: false,
    locked: false,
    problem: { required: false, told: false },
    acceptOnline: false,
    outcomeDue: false,
    outcomeDone: false,
    openItem: '',
    ...given,
    orderCode: nextCode('FW'),
    createTime: time,
    orderStatus: ORDER.unassigned,
    road: [{ state: ORDER.unassigned, time }],
    confirmVisitTime: null,
    customerCancelled: false,
    failedAppointments: [],
    read: {},
    returned: null,
    pool: null,
    refusals: [],
    cancelled: null,
    reported: null,
  })
}

export function stateName({ orderStatus, taskType }: Pick<Order, 'orderStatus' | 'taskType'>): string {
  if (orderStatus === ORDER.rectifying) return '整改中'
  // Projects of chain stores have a manager instead of work orders.
  if (taskType === TASK.project && orderStatus === ORDER.toDispatch) return '待确定项目经理'
  return orderStatusTrans(orderStatus)!
}
/** The provider still has something to do. */
export const isOpen = ({ orderStatus }: Order) => RUNNING.includes(orderStatus)

/** The order was cancelled or rejected. Tasks that belong to it are closed until another provider gets it. */
export const isNobodys = ({ orderStatus, supplierId }: Order) => orderStatus === ORDER.void || !supplierId

/** The lists that the user has opened; in the others, new entries are marked. */
export const readBy = (order: Order, { id }: { id: string }): number[] => order.read[id] ?? []

/** The visit is agreed, or the order needs no appointment. */
export const isAppointed = (order: Order) =>
  !!order.confirmVisitTime || order.fixedVisit || order.taskType === TASK.support

export const LOCKED = '服务单暂不具备进场条件，请等待通知'
/** The customer himself may have told the maker, or a colleague. */
export const CANCELLED = '已反馈用户取消，请联系项目经理确认'

export function appoint(order: Order, confirmVisitTime: number): void {
  if (!isOpen(order)) refuse(`订单${stateName(order)}，无需预约`)
  if (order.locked) refuse(LOCKED)
  if (!Number.isFinite(confirmVisitTime) || confirmVisitTime <= 0) refuse('请选择上门时间')
  if (order.customerCancelled) refuse(CANCELLED)
  // A colleague has made the appointment already, and the customer expects him at that time.
  const agreed = order.confirmVisitTime
  if (agreed)
    refuse(`已预约${date(agreed, 'M月d日 hh:mm')}上门，如需改期，请管理员在服务单的“确认上门时间”处修改`)
  order.confirmVisitTime = confirmVisitTime
}

/** The engineer may come so much later than agreed. */
const GRACE = 30 * MINUTE
/** An appointment that has passed before anybody could come is dropped, so that the customer is asked for a new one. */
export function dropMissedVisit(order: Order): void {
  const begun = order.road.some(({ state }) => state === ORDER.working)
  if (!begun && order.confirmVisitTime && order.confirmVisitTime < now() - GRACE)
    order.confirmVisitTime = null
}

export function appointmentFailed(
  order: Order,
  userId: string,
  problemType: string,
  problemDetails: string,
): void {
  if (!isOpen(order)) refuse(`订单${stateName(order)}，无需预约`)
  if (!problemType) refuse('请选择失败原因')
  order.failedAppointments.push({ time: now(), userId, problemType, problemDetails })
  if (problemType === '用户取消') order.customerCancelled = true
}

/** The amount that was agreed with an engineer who works alone, without later changes. */
export const agreedWith = ({ individualPrice, dispatchCost, individualChange = 0 }: Order): number =>
  individualPrice || plus(dispatchCost, -individualChange)

export const projectOf = (order: Order) => projects.get(order.projectCode)!
export const siteOf = (order: Order) => sites.get(order.networkNo)!
