import type { NewTrainingRecord, PointItem, TaskCard, TaskKind } from '@/api/records/sop'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import type { ShownRecord } from './shown'

/** Which order a detail shows: what every opener passes. */
export interface OrderKeys {
  /** The work order's record. */
  id: string
  /** The service order to which it belongs. */
  orderCode: string
  /** "10" product, "20" project, "30" sales. */
  businessCategoryCode: string
  /** The user's id. */
  operatorId: string
}

/** What the appointment page starts with; every time as "yyyy-MM-dd hh:mm:ss". */
export interface AppointmentData {
  detail: ShownRecord
  timeYQYMDSt: string
  timeYQYMD: string
  actualVisitTime: string
  contact: string
  contactTel: string
  timeSM: string
}

/** What the badge says of the order, and who its bearer is there by the customer's wish. */
export interface BadgeOrder {
  projectName: string
  networkName: string
  identity: string
}

/** A task chosen on the overview: its bare kind, or an entry that holds it. */
export type ChosenTask = TaskKind | { taskType: TaskKind }

/** A step chosen on the list of points. Without a point the order is worked as after a sign-in. */
export interface ChosenPoint {
  from: string
  itemType: string
  taskId?: string
  typeId?: string
  pointId?: string
  pointName?: string
  /** The point's steps, and when the server was asked for them. */
  items?: PointItem[]
  since?: number
}

/** What pages of steps must know of the order before they load. */
interface PhotoCheck {
  /** The order's photos are checked. */
  aiQualityState: boolean
  workOrderState?: number
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The nearest order detail shows another order; whoever sends it goes back afterwards. */
    switchOrderDetail: Partial<OrderKeys>
    /** The order whose badge shall be shown, to the badge page just opened. */
    cardModel: WorkOrderDetail | Record<string, never>
    /** The order to appoint, to the appointment page just opened. */
    getAppoinmentData: AppointmentData
    /** The nearest order detail opens the first task of that kind. */
    sop_jump_task: ChosenTask
    /** The nearest order detail opens the work desk at that point. */
    jumpToWorkDesk: ChosenPoint
  }
}

declare module '@/platform/pages' {
  interface ChannelMessages {
    /** To the pages of steps. */
    sendDataFromOpenedPage: PhotoCheck
    /** To the list of points. */
    acceptDataFromOpenerPage: PhotoCheck
    /** To the work desk: the order's task list, and what was chosen. */
    acceptDataFromServiceDetailPage: { data: TaskCard[]; extra: ChosenPoint; aiQualityState: boolean }
  }

  interface PageQueries {
    'pages/page/suborder/list/serviceDetails': OrderKeys & {
      /** "1": back from the registration of spare parts. */
      goBackFrom?: string
      /** The tab to begin with, "0" to "3". */
      currentType?: string
      /** Any text: an order under way stays on that tab. */
      from?: string
    }
    /** `disposeState`: the state to begin with. */
    'pages/page/suborder/list/newIndex': { disposeState?: string }
    /** The badge; which order it is for, the opener tells by `cardModel`. */
    'pages/page/suborder/list/card': {
      /** What he told, for a reload. */
      about?: BadgeOrder
    }
    /** A number in steps, from 0 to `max`. */
    'pages/page/suborder/components/counter': { value?: string; max?: string }
    /** The materials of an order's quotation. */
    'pages/page/suborder/components/materialList': { projectNo: string; networkNo: string; taskNo: string }
    'pages/page/suborder/list/evaluationCode': { workOrderCode: string; orderCode: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Service orders for which the question for spare parts was answered. */
    goBackFrom: string[]
    /** Briefings watched to their end of which the server doesn't know yet, by work order. */
    watchedBriefings: Record<string, NewTrainingRecord>
  }
}
