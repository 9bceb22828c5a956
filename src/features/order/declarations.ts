import type { WorkState } from '@/api/records/states'
import type { NewTrainingRecord, PointItem, TaskCard, TaskKind } from '@/api/records/sop'
import type { NewestPerson, ShownRecord } from '@/features/order'

/** The keys of an order's detail page. Every page that opens it passes them. */
export interface OrderKeys {
  /** The id of the work order's record. */
  id: string
  /** The code of the service order to which it belongs. */
  orderCode: string
  /** "10" product, "20" project, "30" sales. */
  businessCategoryCode: string
  /** The user's id. */
  operatorId: string
}

/** The data with which the appointment page starts. Every time is "yyyy-MM-dd hh:mm:ss". */
export interface AppointmentData {
  detail: ShownRecord
  timeYQYMDSt: string
  timeYQYMD: string
  actualVisitTime: string
  contact: string
  contactTel: string
  timeSM: string
}

/** A task that was chosen on the overview: its kind alone, or an entry that holds it. */
export type ChosenTask = TaskKind | { taskType: TaskKind }

/** A step that was chosen in the list of points. Without a point the work desk opens as it does after a sign-in. */
export interface ChosenPoint {
  from: string
  itemType: string
  taskId?: string
  typeId?: string
  pointId?: string
  pointName?: string
  /** The point's steps, and the time at which they were requested. */
  items?: PointItem[]
  since?: number
}

/** What the pages of steps must know about the order before they load. */
interface PhotoCheck {
  /** Whether the order's photos get an AI quality check. */
  aiQualityState: boolean
  workOrderState?: WorkState
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The order detail below switches to another order. The sender closes its own page afterwards. */
    switchOrderDetail: Partial<OrderKeys>
    /** The order of the appointment, for the appointment page that has just opened. */
    getAppoinmentData: AppointmentData
    /** The order detail below opens its first task of that kind. */
    sop_jump_task: ChosenTask
    /** The order detail below opens the work desk at that point. */
    jumpToWorkDesk: ChosenPoint
  }
}

declare module '@/platform/pages' {
  interface ChannelMessages {
    /** From the form for a temporary engineer: asks for his newest data. */
    findNewest: (answer: Promise<NewestPerson>) => void
    /** For the pages of steps. */
    sendDataFromOpenedPage: PhotoCheck
    /** For the list of points. */
    acceptDataFromOpenerPage: PhotoCheck
    /** For the work desk: the order's task list, and what was chosen. */
    acceptDataFromServiceDetailPage: { data: TaskCard[]; extra: ChosenPoint; aiQualityState: boolean }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The service orders for which the user has answered whether spare parts were used. */
    goBackFrom: string[]
    /** Briefings that were watched to the end but not reported to the server yet, by work order. */
    watchedBriefings: Record<string, NewTrainingRecord>
  }
}
