import type { WorkState } from '@/api/records/states'
import type { NewTrainingRecord, PointItem, TaskCard, TaskKind } from '@/api/records/sop'
import type { ShownRecord } from '@/features/order'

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
  workOrderState?: WorkState
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The nearest order detail shows another order; whoever sends it goes back afterwards. */
    switchOrderDetail: Partial<OrderKeys>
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
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Service orders for which the question for spare parts was answered. */
    goBackFrom: string[]
    /** Briefings watched to their end of which the server doesn't know yet, by work order. */
    watchedBriefings: Record<string, NewTrainingRecord>
  }
}
