import type { TaskKind } from '@/api/records/sop'
import type { WorkOrderDetail } from '@/api/records/workOrder'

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
  detail: WorkOrderDetail
  timeYQYMDSt: string
  timeYQYMD: string
  actualVisitTime: string
  contact: string
  contactTel: string
  timeSM: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The nearest order detail shows another order; whoever sends it goes back afterwards. */
    switchOrderDetail: Partial<OrderKeys>
    /** The order whose badge shall be shown, to the badge page just opened. */
    cardModel: WorkOrderDetail | Record<string, never>
    /** The order to appoint, to the appointment page just opened. */
    getAppoinmentData: AppointmentData
  }
}

/** A task of another page is routed by its kind: the bare code, or an entry that holds it. */
export type ChosenTask = TaskKind | { taskType: TaskKind }
