/** The resident service: an engineer who works at the same customer's site every day. */
export interface SitePerson {
  /** When his day begins and ends: "09:00", "18:00". */
  attendanceStartTime: string
  attendanceEndTime: string
  /** The site; a record without it can't tell whether he is there. */
  lat?: number | string | null
  lng?: number | string | null
  /** Today's clock-in and clock-out, as "2027-06-05 08:58:12"; empty before. */
  startWorkTime?: string | null
  endWorkTime?: string | null
  startClockPosition?: string | null
  endClockPosition?: string | null
  /** An approved leave of today that isn't over yet: "2027-06-05 09:00:00". */
  leaveStartTime?: string
  leaveEndTime?: string
}

export const CLOCK = { in: '1', out: '2' } as const
export type ClockState = (typeof CLOCK)[keyof typeof CLOCK]

export interface Clock {
  domainName: string
  notesName: string
  /** The phone's time, in milliseconds. The server goes by its own. */
  workTime: number
  clockPosition: string
  /** Longitude and latitude; missing where no position was had. */
  clockX?: number
  clockY?: number
  state: ClockState
  /** Replaces what stands there already. */
  update: boolean
}

/** The states of a clock-in or clock-out. */
export const CLOCKED = { leave: 1, missing: 2, clocked: 3, madeUp: 6 } as const

export interface AttendanceDay {
  /** "2027-06-05" */
  date: string
  startType?: number | string | null
  endType?: number | string | null
  /** "1" an official day of rest, "0" an official working day. */
  vacationType?: string | null
  /** Milliseconds. */
  startWorkTime?: number | null
  endWorkTime?: number | null
  startClockPosition?: string | null
  endClockPosition?: string | null
}

// ---- Tasks ----

/** The states of a task. Requests use its code, answers its text. */
export const TASK = { toSign: '01', inProcess: '02', done: '03' } as const
export type TaskCode = (typeof TASK)[keyof typeof TASK]
export const TASK_TEXTS = { '01': '待签收', '02': '处理中', '03': '已完成' } as const satisfies Record<
  TaskCode,
  string
>

export interface TaskFile {
  id: string
  attachName: string
  /** Without a dot: "pdf". */
  suffixName?: string
  /** The stored file's own name, whose ending tells pictures from documents. */
  storeName: string
  downloadUrl: string
}

export interface SiteTask {
  taskNo: string
  taskState: string
  /** "高", "中" or another word. */
  urgency: string
  expectedCompletionTime: string
  taskContent: string
  actualCompletionTime?: string
  result?: string
  /** Codes of pictures, joined by ",". */
  feedbackFile?: string
  uploadFileDTOS?: TaskFile[] | null
}

export interface TaskUpdate {
  taskHandler: string
  taskNo: string
  taskState: TaskCode
  updateUser: string
  result?: string
  feedbackFile?: string
}

// ---- Applications ----

/** The states of an application: 0 pending, 1 revoked, 2 approved, 3 refused. */
export type ApplicationState = 0 | 1 | 2 | 3

interface Course {
  id: string
  createTime: string
  cancelTime?: string
  finishTime?: string
  rejectTime?: string
}

export interface NewLeave {
  domainName: string
  notesName: string
  leaveReason: string
  /** "2027-06-05 09:00:00" */
  leaveStartTime: string
  leaveEndTime: string
  leaveType: number
}

export interface Leave extends Course {
  leaveType: number
  leaveStartTime: string
  leaveEndTime: string
  leaveReason?: string
  leaveState: ApplicationState
}

/** "2027-06-05 08:30", both on one day. */
export interface ClockTimes {
  startTime: string
  endTime: string
}

export interface NewException {
  domainName: string
  notesName: string
  reasonType: number
  reason: string
  timeList: ClockTimes[]
}

export interface Exception extends Course {
  reasonType: number
  timeList: ClockTimes[]
  reason?: string
  state: ApplicationState
}

/** The engineer can revoke only a pending application. */
export interface Revocation {
  id: string
  approvalPersonnel: string
  leaveState: string
  reason: string
}

// ---- Problems ----

export interface SiteProduct {
  productName: string
  productId: string
  materialCode: string
  /** "01" for software, "02" for hardware. */
  productType?: string
}

interface ProblemFile {
  attachCode: string
  downloadUrl: string
  attachName: string
}

export interface SiteProblem {
  problemNo: string
  problemDescription: string
  /** "待签收", "处理中", "待确认" or "已关闭". */
  problemState: string
  problemTime: string
  notesName: string
}

export interface ProblemDetail extends SiteProblem {
  productType: string
  productModel: string
  uploadFileDTOS?: ProblemFile[] | null
  result?: string
  updateTime?: string
}

export interface AskedProblems {
  pageNum: number
  pageSize: number
  domainName: string
  /** "02", "04" or empty for all. */
  problemState: string
  processingType: '1'
  problemDescription: string
  /** "2027-06", or empty. */
  startTime: string
}

export interface NewProblem {
  domainName: string
  notesName: string
  problemDescription: string
  /** "01" software, "02" hardware. */
  problemType: string
  problemTime: string
  problemHandler: string
  productType: string
  productModel: string
  productId: string
  materialNo: string
  /** "1": he deals with it himself. */
  processingType: '1'
  /** Codes of pictures, joined by ";". */
  problemFile: string
  uploadFileDTOS: ProblemFile[]
  jknNumber: ''
  result: ''
  hardwareVersion: ''
  solutionContent: ''
  faultKeyword: ''
  problemNo: ''
  mobilePhone: ''
}

export interface ProblemResult {
  problemNo: string
  domainName: string
  result: string
  updateUser: string
  processingType: '1'
}

// ---- Logs ----

export interface LogPicture {
  fileName: string
  uid: string
  url: string
}

export interface NewServiceLog {
  domainName: string
  notesName: string
  /** The JSON text of a list of `LogPicture`. */
  logFile: string
  logContent: string
}

export interface ServiceLog {
  logContent: string
  /** "2027-06-05 14:30:00" */
  logTime: string
  logFile: string
}

// ---- Assessments ----

export interface Assessment {
  id: string
  year: number | string
  month: number | string
  /** "优秀", "良好", "合格" or "待提升". */
  assessmentResult: string
  updateTime: string
  projectName: string
}

export interface ScoredItem {
  performanceAreas: string
  remark: string
  fraction: number | string
}

export interface AssessmentDetail extends Assessment {
  assessmentScore: number | string
  assessmentSummary: string
  normalClock: number
  leaveDay: number
  cardMissingDay: number
  problemNum: number
  journalNum: number
  taskNum: number
  manualList: ScoredItem[]
  manualAssessmentScore: number | string
  automaticList: ScoredItem[]
  automaticAssessmentScore: number | string
}
