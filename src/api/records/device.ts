/** The maker's video devices, which watch a site while an order is worked. */

export interface VideoDevice {
  deviceId: string
  deviceNo: string
  deviceName: string
  /** The service order to which it is bound now; empty when none. */
  taskNo: string
  /** That order's state in words. */
  taskState: string
}

export interface DeviceBinding extends VideoDevice {
  /** As it is shown. */
  bindTime: string
  bindUser: string
  /** The binder's account, for a chat. */
  bindUserNotes: string
}

/** One binding of a device to an order, present or past. */
export interface DeviceRecord extends DeviceBinding {
  id: string
  /** When it was taken off; empty while it still is there. */
  unBindTime: string
  /** It is still bound, and the reader may take it off. */
  mayUnbind: boolean
}

export interface BindDevice {
  deviceId: string
  deviceNo: string
  deviceName: string
  taskNo: string
  /** false: take it off. */
  bindState: boolean
}

export interface BindProblem {
  engineerId: string
  taskNo: string
  workOrderId: string
  abnormalDes: string
  deviceId: string
  deviceNo: string
  deviceName: string
}

export interface BindProblemItem extends BindProblem {
  id: string
  /** "0" waiting, "1" accepted, "2" refused. */
  abnormalState: '0' | '1' | '2'
  /** The person who reported it, and the time. */
  createUser: string
  createTime: string
  /** The person who handled it, and the time. */
  approvalUser?: string
  updateTime?: string
  /** Why it was refused. */
  rejectRemark?: string
  /** The order's category, by either name. */
  businessCategoryCode?: string | number
  businessCategory?: string | number
}
