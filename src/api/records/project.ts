/** Projects of chain stores: each store is a project of its own with several tasks. */

/** The states of a project: `flowOrderState`. Those above 50 mean that the work has begun, or is over. */
export const FLOW = {
  /** The maker looks for a provider. */
  unassigned: 10,
  toSign: 20,
  toAppoint: 30,
  toInterview: 40,
  working: 60,
  toAccept: 70,
  done: 80,
} as const
export type FlowState = (typeof FLOW)[keyof typeof FLOW]

/** A coarser state of projects, for lists: `networkStatus`. */
export const NETWORK = { working: 10, toAccept: 20, done: 30 } as const
export type NetworkState = (typeof NETWORK)[keyof typeof NETWORK]

/** The states of a task: `orderStatus`. */
export const TASK_STATE = {
  draft: 0,
  closed: 10,
  toSchedule: 20,
  toSign: 30,
  working: 40,
  toAccept: 50,
  done: 60,
} as const
export type TaskState = (typeof TASK_STATE)[keyof typeof TASK_STATE]

/** The kinds of task with a special workflow: `taskTypeId`. */
export const TASK_KIND = { survey: '3', check: '4', mend: '6' } as const

/** A file of the maker's. */
interface AttachedFile {
  attachName: string
}

/** A row of the list of projects. Times are texts, as they are shown. */
export interface ProjectItem {
  taskNo: string
  networkNo: string
  networkName: string
  isOverdue: boolean
  /** "10" a total price, "20" one by a framework contract. */
  priceMode: string
  hopeDay: number
  expectStartTime: string
  expectEndTime: string
  actualDay: number
  interviewTime: string
  acceptTime: string
  networkStatus: NetworkState
  networkStatusName: string
  /** Per cent of the tasks that are done. */
  progress: number
  waitSignCount: number
  executeCount: number
  acceptCount: number
  sceneName: string
  /** Separated by commas. */
  solutionName: string
  /** "1": the site must not be entered yet. */
  payLockFlag: string
}

export interface ProjectDetail extends ProjectItem {
  projectNo: string
  flowOrderState: FlowState
  flowOrderStateName: string
  endUserAddress: string
  endUserContact: string
  endUserPhone: string
  /** The maker's person in charge: account, name and number. */
  projectManager: string
  projectManagerNotes: string
  projectManagerPhone: string
  networkExplain: string
  taskCount: number
  overdueCount: number
  /** Missing for roles that may not see prices. */
  amount?: number
  networkFile: AttachedFile | null
  fileCount: number
  /** The list of services, a PDF; empty where there is none. */
  quoteItemImgCode: string
  /** Papers that somebody has opened. */
  serviceItemRead: boolean
  materialItem: boolean
  logistic: boolean
  projectFile: boolean
  /** It can be handed over now. */
  isAccept: boolean
  /** Whether the quantities have been reported, where the work is paid by the piece. */
  quantitySubmitted?: boolean
  /** The asker can sign in, or out. */
  isSign: boolean
  isSignOut: boolean
}

/** The filters of a project's tasks. */
export interface TaskFilter {
  orderStatusList: number[]
  durationStateList: string[]
  importanceList: string[]
  taskTypeIdList: string[]
  /** "yyyy-MM-dd"; missing or empty: any time. */
  createTimeStart?: string
  createTimeEnd?: string
}
export interface TaskQuery extends Partial<TaskFilter> {
  pageNum: number
  pageSize: number
  networkNo: string
  keyword: string
  tabType: 'fpm'
}

/** A row of a project's tasks. Fields that its kind doesn't have are missing. */
export interface TaskItem {
  orderCode: string
  taskName: string
  taskTypeId: string
  taskTypeName: string
  visitCompanyName?: string
  visitCompanyGrade?: string
  visitFacilitatorName?: string
  visitFacilitatorGrade?: string
  /** The person who has to act next. */
  dealUserNotes: string
  addressDetail?: string
  expectedStartTime: string
  expectedEndTime: string
  taskContent: string
  projectName: string
  productTypeName?: string
  productModel?: string
  orderStatus: TaskState
  orderStatusName: string
  durationState: string
  durationStateName: string
  importance: string
  importanceName: string
}

export interface TaskTypeEntry {
  id: string
  typeName: string
  /** "1": in use. */
  dataState: string
}

/** The fields of some kinds of task, by the names that the page's rows use. */
export type TaskFacts = Record<string, string | number | undefined>

export interface TaskDetail extends TaskItem {
  networkNo: string
  networkName: string
  executeUserNotes: string
  /** Accounts of those who work on it, separated by ";". */
  dealUser: string
  /** "2": somebody has asked for more time, and waits for the answer. */
  isDelay: string
  /** "1": the project is locked, and its tasks can't be worked on. */
  payLockFlag?: string
  /** The person who decides about a delay. */
  acceptUser: string
  acceptUserNotes: string
  createUserNotes: string
  createTime: string
  contactPhone?: string
  templateId: string
  templateName: string
  /** JSON text: a list of `{ name, attachCode }`. */
  fileAttachCode: string
  /** "1": the old layout. */
  isHistory: string
  /** JSON texts: the form with its answers, and `uniqueValue` → answer. */
  templateInfo: string
  feedbackInfo: string
  /** Counts the changes of the form. */
  formVersion: number
  expectHours: number
  realityStartTime: string
  realityEndTime: string
  realityHours: string
  evaluateUserNotes: string
  /** Three scores, separated by ";". */
  evaluateLevel: string
  evaluateContent: string
  actionLogVOList: TaskLog[]
  taskCenterFinanceVO: TaskFacts | null
  [fact: string]: unknown
}

interface TaskLog {
  createTime: string
  createUserNotes: string
  operateTypeName: string
  operateContent: string
}

/** The duration and end of the work. */
export interface Finish {
  realityHours: string
  /** "yyyy-MM-dd hh:mm:ss" */
  realityEndTime: string
  remark: string
}

/** The actions of a task. */
export type TaskOperation =
  | { operateType: 'sign'; orderCode: string }
  | { operateType: 'delay'; orderCode: string; delayEndTime: string; delayReason: string }
  | SavedForm<'feedback'>
  | (SavedForm<'submit'> & Finish)

export interface SavedForm<Type extends string> {
  operateType: Type
  orderCode: string
  /** The project's number. */
  operateOrderPark: string
  /** JSON texts. */
  feedbackInfo: string
  templateInfo: string
  /** On which the answers were laid: who works beside somebody else overwrites nothing. */
  formVersion: number
}

/** The refusal of a save because somebody else has changed the form meanwhile (optimistic locking). */
export const FORM_CHANGED = 'FORM_CHANGED'

/** The photos of a question in a task's form. */
export interface PictureResult {
  orderCode: string
  taskContent: string
  updateTime: string
  /** Codes. */
  imageList: string[]
}
export interface FileResult {
  name: string
  url: string
  attachCode: string
  updateTime: string
}
export interface ResultQuery {
  networkNo: string
  /** "1" pictures, which come by pages, "2" files. */
  type: '1' | '2'
  pageNum?: number
  pageSize?: number
}

/** A picture of the tasks, to choose from. */
export interface TaskPicture {
  attachCode: string
  name: string
  url: string
}

export interface AcceptFile {
  fileId: string
  fileName: string
}
export interface AcceptDetail {
  fileList: AcceptFile[]
  acceptList: AcceptFile[]
  /** The newest first. */
  actionLogList: AcceptLog[]
}
interface AcceptLog {
  operator: string
  operate: string
  description: string
  creationTime: string
}

/** Somebody who could lead a project for its provider. */
export interface ManagerCandidate {
  operatorId: string
  operatiorName: string
  operatiorIdCard: string
  operatiorPhone: string
  avatar: string
}

/** A group of questions in a task's form. */
export interface FormGroup<Item> {
  title: string
  /** "group" and a number. */
  groupUniqueKey: string
  rightTaskItem: Item[]
  /** Somebody has made it of another one. */
  newCreate?: boolean
  /** Tells copies apart for good; their numbers are given anew. */
  copyId?: string
}
