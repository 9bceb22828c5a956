import type { StepType } from './classicSop'
import type { SceneSolution } from './quote'

/** The steps of an order and their photos and forms. Ids compare as texts. */

/** The groups of steps. */
export const FEEDBACK = { before: '1', implement: '2', rectify: '3', process: '4' } as const
export type FeedbackType = (typeof FEEDBACK)[keyof typeof FEEDBACK]

export interface SopQuery {
  /** The service order's code. */
  taskNo: string
  pointTaskType?: number | string
  /** An empty text asks for what is to be mended, with the papers of the acceptance. */
  feedbackType?: string
  orderPointId?: string
}

export interface SopTask {
  id: string
  templateTaskName: string
  /** The point to which it belongs, where the order is worked by points. */
  orderPointId: string
  itemList: SopItem[]
}

export interface SopItem {
  id: string
  itemName: string
  /** The instructions, as HTML. */
  itemExplain: string
  /** Sample pictures: attachment codes joined by ";". */
  picRequired: string
  /** The evidence: "0" none, "1" pictures, "2" video, "3" both. */
  imageFeedbackState: '0' | '1' | '2' | '3'
  /** "0": not required; only such steps can be marked as not applicable. */
  feedbackRequiredFlag: '0' | '1'
  /** "1": marked as not applicable. */
  notApplicableFlag: '0' | '1'
  notApplicableReason?: string
  notApplicableRemark?: string
  notApplicableUserName?: string
  notApplicableTime?: string
  fileList: SopFile[]
}

export interface SopFile {
  /** Deletes it. */
  id: string
  /** The attachment code of the picture, or of a video's cover. */
  moduleFeedbackFile: string
  /** Holds "video_cover_" when it stands for a video. */
  picCode: string
  /** The photo check: 0 under way, 1 passed, 2 take again, 3 at risk; null where nobody checks. */
  initialResult: 0 | 1 | 2 | 3 | null
  questionType?: string
  questionDes?: string
  handleInformation?: string
  retakeNum: 0 | 1
  waitReviewNum: 0 | 1
}

export interface NewSopResult {
  itemId: string
  attachCode: string
  /** The order's photos are checked. */
  aiQualityState: boolean
}

export type NotApplicable =
  | { itemId: string; notApplicableFlag: '1'; notApplicableReason: string; notApplicableRemark: string }
  | { itemId: string; notApplicableFlag: '0' }

/** The reason why a step has to be redone, with what was submitted for it. */
export interface Rectification {
  opinion: string
  /** The films among it have reasons of their own. */
  videoRectifyList: { attachName: string; rectifyDescription: string }[]
  picList: { url: string; attachCode: string; isRectify: boolean }[]
  /** 1: it had been marked as not applicable. */
  oriNotApplicableFlag: 0 | 1
  oriNotApplicableReason?: string
  oriNotApplicableRemark?: string
  oriNotApplicableUserName?: string
  oriNotApplicableTime?: string
}

/** A step at a point. Several points have steps of the same name, but each has its own id. */
export interface PointItem {
  taskId: string
  taskName: string
  itemId: string
  itemName: string
  /** The number of photos, where it is known. */
  photos?: number
}

/** The progress of a task at one point. */
export interface PointTask {
  taskId: string
  taskName: string
  itemSize: number
  /** The number of required steps, and of those that aren't done yet. */
  requiredItemSize: number
  notFinishItemSize: number
}

/** A point: one of the places, devices or vehicles at which the same steps are done. */
export interface PointRow {
  pointId: string
  pointName: string
  /** "0": the maker's own; "1": added on a phone. */
  pointType: '0' | '1'
  finish: boolean
  unFinishItemNum: number
  itemList: PointTask[]
  /** The point's own form with its answers, as JSON text; missing where it has none. */
  templateInfo?: string
  /** The form: "" not handed in, "0" refused, "1" accepted. */
  interfaceStatue: '' | '0' | '1'
  interfaceErrorResult?: string
  /** The number of the device's reports, and its state: "1" is sound. */
  recordCount: number
  autoQualityState?: string
  /** It is a vehicle. */
  dstProject: boolean
  /** Photos that the check wants taken again, and those that somebody reviews. */
  retakeNum: number
  waitReviewNum: number
}

export interface PointList {
  totalPoint: number
  finishPoint: number
  notFinishPoint: number
  list: PointRow[]
}

/** The submitted form of a point. */
export interface PointFeedback {
  taskNo: string
  pointId: string
  /** `uniqueValue` → answer, as JSON text. */
  feedbackInfo: string
  /** The form with its answers, as JSON text. */
  templateInfo: string
  /** 0 keeps it, 1 hands it in. */
  saveFlag: 0 | 1
}

/** The reported state of a vehicle's device. Values are numbers or texts. */
export interface DeviceState {
  autoQualityState?: number | string
  /** When it first logged in. */
  fistLoginTime?: string
  lastReportTime?: string
  sdCardInitState?: number | string
  sdCardReadAndWriteState?: number | string
  adasVideotapeState?: number | string
  dmsVideotapeState?: number | string
  rvcVideotapeState?: number | string
  gpsState?: number | string
  gnssWorkState?: number | string
}

/** A task in the overview of an order's steps. */
export interface OverviewTask {
  taskType: TaskKind
  taskName: string
  isFinish: boolean
  /** 0 to 1. */
  sopSpeed: number
  /** 1: worked by points. */
  pointTaskType: 0 | 1
  itemList?: { taskId: string; itemId: string; itemName: string; picSelected: boolean; picNum: number }[]
  pointList?: Pick<PointRow, 'pointId' | 'pointName' | 'unFinishItemNum' | 'itemList'>[]
}

/** The codes for the maker's debugging tool, and the record of its use. */
export interface Debugging {
  authCodeList: string[]
  recordLst: { status: string; time: string; name: string }[]
}

/** A row of the camera's point picker. */
export interface PointChoice {
  id: string
  pointName: string
}

// ---- The order's task list ----

/** The kinds of card in the task list. */
export const KIND = {
  scan: '0',
  workList: '1',
  price: '2',
  before: '3',
  template: '4',
  accept: '5',
  rectify: '6',
  debug: '7',
  process: '8',
  draw: '9',
} as const
export type TaskKind = (typeof KIND)[keyof typeof KIND]

export interface TaskList {
  /** Finished share of the required tasks; 1 when all are done. */
  speed: number
  /** The asker is signed in now. */
  haveSign: boolean
  /** Anybody has ever signed in. */
  hasSignList: boolean
  itemList: TaskCard[]
  /** The order's photos are checked. */
  aiQualityState: boolean
  /** Photos to take again and photos to review that nobody has been told of yet. */
  retakeNum: number
  waitReviewNum: number
  /** Their ids. */
  retakeList: string[]
  waitReviewList: string[]
}

export interface TaskCard {
  taskType: TaskKind
  taskName: string
  isRequire: boolean
  /** Done; kinds "3", "6", "8" and "9" are read by the second name. */
  isFinish: boolean
  isFinishFlag: boolean
  /** Texts of the card's entry. */
  taskTitle: string
  taskDes: string
  /** 1: worked by points. */
  pointTaskType?: 0 | 1
  pointName?: string
  /** Kind "4", by points. */
  pointList?: PointProgress[]
  /** Kind "4", by tasks. */
  taskItemList?: TaskProgress[]
  /** Kind "4" of an order that goes by classic steps: what sort each is, and whether it was handed in. */
  classicSteps?: { templateTaskType: StepType; finish: boolean }[]
  /** Steps for the work desk: kind "3" and kind "4". */
  mobilizationBeforeList?: PointSteps[]
  implementList?: PointSteps[]
  mustSupplierQuoteVersion?: string
  projectQuotationMode?: string
  projectQuoted?: string
  supplierQuoteSolutions?: SceneSolution[]
}

export interface ItemProgress {
  id: string
  itemName: string
  finish: boolean
  /** Attachment codes. */
  picList: string[]
}
type PointProgress = ItemProgress

export interface TaskProgress {
  id: string
  taskName: string
  finish: boolean
  itemList: ItemProgress[]
}

export interface PointSteps {
  pointId: string
  pointName: string
  itemList: Step[]
}

export interface Step extends PointItem {
  itemExplain: string
  picRequired: string
  /** Takes pictures. */
  picSelected: boolean
}

// ---- The briefing ----

/** An engineer's progress in watching an order's briefing. */
export interface TrainingRecord {
  /** Seconds. */
  playTime: number
  /** "1" once it has been watched to its end. */
  playFinish: '0' | '1'
}

export interface NewTrainingRecord extends Omit<TrainingRecord, 'playFinish'> {
  playFinish: '0' | '1' | 0 | 1
  taskNo: string
  engineerId: string
  projectNo?: string
  networkNo?: string
  supplierId?: string
  attachCode?: string
}
