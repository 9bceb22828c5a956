/**
 * The classic steps of an order: a fixed row of reading, doing, checking and improving, as the maker's template has
 * it. Fields that the app doesn't know go back as they came.
 */

/** The sort of a step. */
export const STEP = { read: 10, implement: 20, check: 30, improve: 40 } as const
export type StepType = (typeof STEP)[keyof typeof STEP]

/** Doing and improving are filled in alike, under names of their own. */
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

/** What is entered: texts and photos. */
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

export interface Check {
  /** Its title. */
  explain: string
  /** HTML, with ";" in place of "&". */
  description?: string
  /** The template names the options alone. */
  checkTypeDetailDTOList: (CheckRow & { optionNameList?: string[] })[]
}

/** Of these, a step has the one of its sort. */
export interface StepContent {
  readType?: ReadItem[]
  implementType?: ImplementOption[]
  checkType?: Check
  improveType?: ImproveOption[]
}

/** A step as the template has it, without anything entered. */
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

/** What a step is saved or handed in with. */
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

/** A step that was handed in. */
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
