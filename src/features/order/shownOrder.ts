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

/**
 * The fields of an order that this feature's components read: from a work order's record, or from a service order under
 * the same names.
 */
export type ShownRecord = Pick<WorkOrderDetail, Needed> &
  Partial<Omit<WorkOrderDetail, Needed>> & {
    /** The service order's own state, as a number and as a text. */
    orderStatus?: OrderState
    orderStatusName?: string
    actualCompletionTime?: number | null
    /** 505: the order deals with a problem of its project. */
    bizRelationId?: number | null
    /** 1: nobody may enter the site yet. */
    payLockFlag?: string | number
    /** The author, for an engineer who works alone. */
    createDomainName?: string
    /** The price, with the same fields as in the lists. */
    frameworkPriceStatus?: number
    totalEstimatedPrice?: number
    supplierPrice?: number
    individualChangeAmount?: number
    /** Set when the record arrives. */
    areaStr?: string
  }

/**
 * The order that the components of this feature read. A page makes it with `showOrder`, or fills it itself and passes
 * it to `provideShown`.
 */
export interface ShownOrder extends OrderKeys {
  /** Whether the page shows a work order or the service order itself. */
  of: 'work' | 'service'
  /** The work order's code; empty on the service order's page. */
  workOrderCode: string
  detail: Pick<Load<unknown>, 'error' | 'loading' | 'refused'>
  dataModel: ShownRecord | null
  /** The state as a text. */
  stateName: string
  firstTaskName: string
  /** The deadline of the work, and whether it is still ahead; false without a deadline. */
  dueTime: number | null
  overTimeFlag: boolean
  /** False: somebody has reported that the customer cancelled, so no work can begin. */
  isShowCZ: boolean
  /** The order is in the pool: the user can only take it, and sees neither customer nor products yet. */
  isGrab: boolean
  /** The exit check is due after this work. */
  ishowExitFlag: boolean
  /** There is still something to do. */
  running: boolean
  /** The order can still be changed, so its pages show their buttons. */
  btnShow: boolean
  /** Photos and forms may be changed. */
  canEdit: boolean

  tasks: Load<TaskList | null>
  taskDetailedArray: TaskCard[]
  taskProgress: number
  aiQualityState: boolean
  isSigned: boolean
  menuList: OrderMenu

  sopFile: BriefingFile
  /** The briefing was watched to the end, or there is none. */
  isFinish: boolean
  justWatched: boolean
  /** Where the briefing video continues, in seconds. */
  seekTime: number

  binding: Pick<Load<DeviceBinding | null>, 'load'>
  bindDevicesInfo: DeviceBinding | null

  /** Loads everything again. */
  init(): Promise<void>
}
