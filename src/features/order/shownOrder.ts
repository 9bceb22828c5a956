import type { OrderState } from '@/api/records/states'
import type { DeviceBinding } from '@/api/records/device'
import type { BriefingFile, OrderMenu } from '@/api/records/order'
import type { TaskCard, TaskList } from '@/api/records/sop'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import type { Load } from '@/lib/load'
import type { OrderKeys } from './declarations'

type Needed =
  | 'orderCode'
  | 'taskType'
  | 'projectCode'
  | 'projectName'
  | 'networkNo'
  | 'networkName'
  | 'contact'
  | 'contactTel'
  | 'area'
  | 'address'

/** As much of an order as its parts read: a work order's whole record, or a service order's under the same names. */
export type ShownRecord = Pick<WorkOrderDetail, Needed> &
  Partial<Omit<WorkOrderDetail, Needed>> & {
    /** The service order's own state, as number and in words. */
    orderStatus?: OrderState
    orderStatusName?: string
    actualCompletionTime?: number | null
    /** 505: it is about a problem of its project. */
    bizRelationId?: number | null
    /** 1: the site must not be entered yet. */
    payLockFlag?: string | number
    /** Who wrote it, for an engineer who works alone. */
    createDomainName?: string
    /** What it brings in, as the lists tell it too. */
    frameworkPriceStatus?: number
    totalEstimatedPrice?: number
    supplierPrice?: number
    individualChangeAmount?: number
    /** Filled on arrival. */
    areaStr?: string
  }

/**
 * What the parts that this feature lends read of the order on whose page they stand. A page makes it with
 * `showOrder`, or fills it itself and hands it to `provideShown`.
 */
export interface ShownOrder extends OrderKeys {
  /** A work order's page, or the service order's own. */
  of: 'work' | 'service'
  /** The work order's code; on the service order's page there is none. */
  workOrderCode: string
  detail: Pick<Load<unknown>, 'error' | 'loading' | 'refused'>
  dataModel: ShownRecord | null
  /** In words. */
  stateName: string
  firstTaskName: string
  /** Until when the work has to be done, and whether that hasn't passed; no time counts as passed. */
  dueTime: number | null
  overTimeFlag: boolean
  /** False: it was reported that the customer cancelled, so nothing can begin. */
  isShowCZ: boolean
  /** It stands in the pool: nobody calls its customer, and nothing can be done but to take it. */
  isGrab: boolean
  /** The exit check is due after the work. */
  ishowExitFlag: boolean
  /** Something is still to be done about it. */
  running: boolean
  /** The order can still be changed: its pages offer their buttons. */
  btnShow: boolean
  /** Evidence may be changed. */
  canEdit: boolean

  tasks: Load<TaskList | null>
  taskDetailedArray: TaskCard[]
  taskProgress: number
  aiQualityState: boolean
  isSigned: boolean
  menuList: OrderMenu

  sopFile: BriefingFile
  /** The briefing was watched to its end, or there is none to watch. */
  isFinish: boolean
  justWatched: boolean
  /** Where the briefing video goes on, in seconds. */
  seekTime: number

  binding: Pick<Load<DeviceBinding | null>, 'load'>
  bindDevicesInfo: DeviceBinding | null

  /** Everything afresh. */
  init(): Promise<void>
}
