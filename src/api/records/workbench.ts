/** The data of the workbench: counts, tools, banners. */

/** Each count is the total of the list that its entry opens. */
export interface TodoCounts {
  signCount: number
  waitAppointment: number
  dispatchCount: number
  feedbackCount: number
  alreadyTimeoutCount: number
  projectInvoiceCount: number
  invoiceCount: number
  contractCount: number
  projectChangeCount: number
  waitExecuteCount: number
  executeCount: number
  parkCount: number
  waitDropInCount: number
  waitToAcceptCount: number
  finishedCount: number
}

/** The counts, with an announcement when there is one to show. */
export interface Todo extends TodoCounts {
  /** The announcement's text; none is shown without. */
  theme?: string
  noticeId?: number
  /** Seconds until it closes by itself. */
  shutdownTime?: number
  /** The user's year can be looked at. */
  annualReport?: boolean
}

export interface ToolGroup {
  toolTypeName: string
  toolList: Tool[]
}

export interface Tool {
  /** Routes the tap. */
  toolName: string
  toolCode: string
  /** A web address; opens instead of a page. */
  toolPath: string
  /** Attachment code of the icon. */
  toolIcon: string
  unreadCount: number
}

/** A result of the search for tools. */
export interface FoundTool extends Tool {
  toolIconUrl?: string
}

export interface Banner {
  /** The notice that it opens. */
  id: number
  fileDTOS: { attachCode: string }[]
}

/** Material tasks of an engineer. */
export interface MaterialCounts {
  isWarehouseManager: boolean
  waitCount: number
  noManagerCount: number
  asManagerCount: number
  thisMonthCount: number
  /** "YYYY-MM". */
  defaultTime: string
}
