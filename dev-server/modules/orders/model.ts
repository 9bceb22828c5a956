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
import { orderStatusTrans } from '../../../src/lib/orders/status'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'

export interface Contact {
  name: string
  phone: string
  /** The account to chat with. */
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
  /** What everybody on the project has to know, newest first. */
  notices: { id: string; content: string }[]
  /** Its providers can write maintenance orders themselves. */
  maintained: boolean
}

export interface Site {
  networkNo: string
  networkName: string
  contact: string
  contactTel: string
  /** Province, city, district. */
  area: string[]
  address: string
  /** Longitude and latitude; null where nobody has measured the site. */
  gpsX: number | null
  gpsY: number | null
}

export interface Order {
  orderCode: string
  orderStatus: OrderState
  /** When it came into each state. */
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
  /** "120": a provider wrote it himself. */
  orderSource: string
  /** Of a rectification: the order that it puts right. */
  parentOrderCode: string
  /** Whoever comes first can take it: since when, who is asked first, and who has looked at it. */
  pool: { since: number; exclusiveTo: string; seenBy: string[] } | null
  orderDes: string
  needVisitTime: number | null
  needCompletionTime: number | null
  /** The visit that the customer agreed to. */
  confirmVisitTime: number | null
  /** An engineer reported that the customer doesn't want it any more. */
  customerCancelled: boolean
  /** The engineer has to come at the required time; nobody appoints. */
  fixedVisit: boolean
  /** "勿进场，等通知": the site isn't ready. */
  locked: boolean
  failedAppointments: { time: number; userId: string; problemType: string; problemDetails: string }[]
  urgent: boolean

  /** Signing in is possible within so many kilometres of the site. */
  signInRange: number | null
  /** Work at height: how high. */
  height: string
  safeFactor: string
  importantExplain: { title: string; text: string } | null
  briefing: BriefingFile | null
  tags: OrderTag[]
  mustInsure: boolean
  mustBindDevice: boolean
  exitCheck: boolean
  /** How the inspector looks at the work; "busy": none is free for a video call just then. */
  exitCheckBy: 'video' | 'phone' | 'busy'
  /** The engineer shows the site in a video call before he leaves. */
  leaveVideo: boolean
  /** A partner's repair, of which he wants to know every part that was used. */
  forPartner: boolean
  /** Its photos are checked as they arrive. */
  checksPhotos: boolean
  watermark: WatermarkConfig
  materials: QuotaItem[]
  parcels: { trackingNum: string; events: ParcelEvent[] }[]
  /** Lists that somebody has opened, by his id: 1 materials, 2 deliveries. */
  read: Record<string, number[]>
  returned: { time: number; reason: string } | null
  refusals: { time: number; supplierId: string; reason: string }[]
  cancelled: { time: number; code: string; reason: string } | null
  /** "10" a total price, "20" one by a framework contract. */
  priceMode: '10' | '20'
  dispatchCost: number
  /** What an engineer who works alone gets of it. */
  individualPrice: number
  /** By how much that was changed since. */
  individualChange?: number
  /** Whether a problem has to be reported before the end, and whether one was. */
  problem: { required: boolean; told: boolean }
  /** The first order of its project has to be accepted online. */
  acceptOnline: boolean
  /** Results have to be uploaded on a computer before the feedback, and whether they were. */
  outcomeDue: boolean
  outcomeDone: boolean
  /** What the provider said when he handed the result in. */
  reported: Report | null
  /** What a switch keeps open before the feedback, whatever was done. */
  openItem: '' | CheckItem['id']
  /** Of long ago: without steps, and nobody was told of it. */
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

/** A site near another one, with an address and a place on the map of its own. */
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

/** "FW202701010007": a prefix, the day and a count. */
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
  // Nobody is sent to a store's project: somebody leads it.
  if (taskType === TASK.project && orderStatus === ORDER.toDispatch) return '待确定项目经理'
  return orderStatusTrans(orderStatus)!
}
/** The provider still has something to do. */
export const isOpen = ({ orderStatus }: Order) => RUNNING.includes(orderStatus)

/** Void, or given back to the maker: what hangs on it is open to nobody, until somebody else has it. */
export const isNobodys = ({ orderStatus, supplierId }: Order) => orderStatus === ORDER.void || !supplierId

/** Which lists somebody has opened: the others mark what is new in them. */
export const readBy = (order: Order, { id }: { id: string }): number[] => order.read[id] ?? []

/** The visit is settled; some orders need no appointment. */
export const isAppointed = (order: Order) =>
  !!order.confirmVisitTime || order.fixedVisit || order.taskType === TASK.support

export const LOCKED = '服务单暂不具备进场条件，请等待通知'

export function appoint(order: Order, confirmVisitTime: number): void {
  if (!isOpen(order)) refuse(`订单${stateName(order)}，无需预约`)
  if (order.locked) refuse(LOCKED)
  if (!Number.isFinite(confirmVisitTime) || confirmVisitTime <= 0) refuse('请选择上门时间')
  if (order.customerCancelled) refuse('您已反馈用户取消，请联系项目经理确认')
  // Somebody else was faster, and the customer expects him then.
  const agreed = order.confirmVisitTime
  if (agreed)
    refuse(`已预约${date(agreed, 'M月d日 hh:mm')}上门，如需改期，请管理员在服务单的“确认上门时间”处修改`)
  order.confirmVisitTime = confirmVisitTime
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

/** What was agreed with an engineer who works alone; what was changed since comes on top. */
export const agreedWith = ({ individualPrice, dispatchCost, individualChange = 0 }: Order): number =>
  individualPrice || plus(dispatchCost, -individualChange)

export const projectOf = (order: Order) => projects.get(order.projectCode)!
export const siteOf = (order: Order) => sites.get(order.networkNo)!
