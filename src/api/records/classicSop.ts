/**
 * The classic steps of an order: reading, doing, checking and improving, as defined by the maker's template. Fields
 * that the app doesn't know are sent back unchanged.
 */

/** The kinds of step. */
export const STEP = { read: 10, implement: 20, check: 30, improve: 40 } as const
export type StepType = (typeof STEP)[keyof typeof STEP]

/** Steps of doing and of improving have the same form, with different field names. */
export const FILLED = {
  [STEP.implement]: {
    content: 'implementType',
    title: 'implementOption',
    entries: 'implementTypeDetailDTOList',
    details: 'implementTypeFeedbackDetailDTOList',
    feedback: 'implementTypeFeedbackDTOList',
  },
  [STEP.improve]: {
    content: 'improveType',
    title: 'improveOption',
    entries: 'improveTypeDetailDTOList',
    details: 'improveTypeFeedbackDetailDTOList',
    feedback: 'improveTypeFeedbackDTOList',
  },
} as const
export type WorkType = keyof typeof FILLED
export const isWork = (type: StepType): type is WorkType => type in FILLED

/** The kinds of entry: texts and photos. */
export const ENTRY = { text: 10, photos: 20 } as const

export interface ReadItem {
  readTypeId: string
  operationName: string
  /** HTML. */
  operationExplain: string
  /** Attachment codes. */
  fileList?: { fileId: string }[]
  readStatus?: boolean
}

export interface StepFile {
  /** Its attachment code, under both names. */
  uid: string
  attachCode?: string
  fileName?: string
  name?: string
  url: string
  thumbUrl?: string
}

export interface StepEntry {
  operateType: number
  /** The text, or the codes of the photos joined by ",". */
  value?: string
  fileList?: StepFile[]
  /** For display on other phones; always empty here. */
  fileLists?: string[]
}

interface Guided {
  /** HTML, with ";" in place of "&". */
  guideDescription?: string
  /** Attachment codes of pictures that go with it. */
  fileId?: string[]
}
export interface ImplementOption extends Guided {
  implementOption: string
  implementTypeDetailDTOList: StepEntry[]
}
export interface ImproveOption extends Guided {
  improveOption: string
  improveTypeDetailDTOList: StepEntry[]
}

export interface CheckRow {
  optionExplain: string
  /** It has passed. */
  optionStatus?: boolean
  optionList?: { text: string; selected: boolean }[]
}

interface Check {
  /** Its title. */
  explain: string
  /** HTML, with ";" in place of "&". */
  description?: string
  /** The template names the options alone. */
  checkTypeDetailDTOList: (CheckRow & { optionNameList?: string[] })[]
}

/** The content of a step; only the field of its kind is filled. */
export interface StepContent {
  readType?: ReadItem[]
  implementType?: ImplementOption[]
  checkType?: Check
  improveType?: ImproveOption[]
}

/** A step of the template, without entries. */
export interface TemplateStep extends StepContent {
  id: string
  templateTaskType: StepType
}

export interface StepQuery {
  taskId: string
  workOrderCode: string
  orderCode: string
}

export interface StepReading {
  templateTaskId: string
  readTypeId: string
  workOrderCode: string
  orderCode: string
}

/** The data with which a step is saved or submitted. */
export interface StepPayload {
  workOrderCode: string
  templateTaskType: StepType
  templateTaskId: string
  orderCode: string
  /** 0 saves, 1 hands in. */
  feedbackOperateType: 0 | 1
  /** Seconds. */
  readTime?: number
  implementTypeFeedbackDetailDTOList?: ImplementOption[]
  checkTypeFeedbackDetailDTOList?: CheckRow[]
  improveTypeFeedbackDetailDTOList?: ImproveOption[]
}

/** A submitted step. */
interface Feedback {
  templateTaskType: StepType
  templateTaskName: string
  /** HTML. */
  templateTaskExplain?: string
}
export interface StepFeedback {
  readTypeFeedbackDTOList?: (Feedback & { fileList?: { fileId: string }[] })[]
  implementTypeFeedbackDTOList?: (Feedback & { implementTypeFeedbackDetailDTOList?: ImplementOption[] })[]
  checkTypeFeedbackDTOList?: (Feedback & { checkTypeFeedbackDetailDTOList?: CheckRow[] })[]
  improveTypeFeedbackDTOList?: (Feedback & { improveTypeFeedbackDetailDTOList?: ImproveOption[] })[]
}
