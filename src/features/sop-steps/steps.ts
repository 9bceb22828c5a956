import { personPicture } from '@/api/attachments'
import {
  ENTRY,
  STEP,
  FILLED,
  isWork,
  type ImplementOption,
  type ImproveOption,
  type StepContent,
  type StepEntry,
  type StepFeedback,
  type StepFile,
  type StepPayload,
  type StepType,
  type WorkType,
} from '@/api/records/classicSop'
import type { OwnFile } from '@/features/media'

export const PAGES = {
  [STEP.read]: 'pages/page/suborder/serviceManagement/serviceSop',
  [STEP.implement]: 'pages/page/suborder/serviceManagement/serviceSopSS',
  [STEP.check]: 'pages/page/suborder/serviceManagement/serviceSopYS',
  [STEP.improve]: 'pages/page/suborder/serviceManagement/serviceSopZG',
} as const
/** The pages that show submitted steps. */
export const REVIEWS = {
  [STEP.read]: 'pages/page/suborder/serviceManagement/subOrderSop',
  [STEP.implement]: 'pages/page/suborder/serviceManagement/subOrderSopSS',
  [STEP.check]: 'pages/page/suborder/serviceManagement/subOrderSopYS',
  [STEP.improve]: 'pages/page/suborder/serviceManagement/subOrderSopZG',
} as const

/**
 * The maker's text editor stores ";" instead of "&" in its HTML. Only the displayed text is corrected; the server gets
 * the original back.
 */
export const guidanceOf = (html: string | undefined): string => (html ?? '').replaceAll(';', '&')

/** An instruction, with the fields that the user fills in for it. */
export interface WorkOption {
  title: string
  guidance: string
  /** A picture for the guide. */
  picture: string
  entries: StepEntry[]
}

type Option = ImplementOption | ImproveOption
const entriesOf = (type: WorkType, option: Option) =>
  (option as unknown as Record<string, StepEntry[] | undefined>)[FILLED[type].entries] ?? []

export const optionsOf = (type: WorkType, options: Option[] = []): WorkOption[] =>
  options.map((option) => ({
    title: (option as unknown as Record<string, string>)[FILLED[type].title] ?? '',
    guidance: guidanceOf(option.guideDescription),
    // Only improvements have a picture.
    picture: type === STEP.improve && option.fileId?.[0] ? personPicture(option.fileId[0]) : '',
    entries: entriesOf(type, option),
  }))

/** The user's input in one field. */
export interface Entered {
  /** The title of the instruction. */
  of: string
  text: string
  files: OwnFile[]
}

/** The user's input in a step, in the order of the template. */
export interface StepEntries {
  /** The first index is the instruction's, the second the field's. */
  work: Entered[][]
  checks: { of: string; passed: boolean }[]
}

export const entriesIn = (type: StepType, content: StepContent): StepEntries => ({
  work: isWork(type)
    ? optionsOf(type, content[FILLED[type].content]).map(({ title, entries }) =>
        entries.map((entry) => enteredOf(title, entry)),
      )
    : [],
  checks: (content.checkType?.checkTypeDetailDTOList ?? []).map(({ optionExplain, optionStatus }) => ({
    of: optionExplain,
    passed: !!optionStatus,
  })),
})

const enteredOf = (of: string, { operateType, value = '', fileList = [] }: StepEntry): Entered =>
  operateType === ENTRY.photos
    ? {
        of,
        text: '',
        files: fileList.map((file) => ({
          attachCode: file.uid,
          url: file.url,
          thumb: file.thumbUrl,
          name: file.fileName ?? file.name ?? '',
        })),
      }
    : { of, text: value ?? '', files: [] }

/** Sets the files of one field. A photo that the user deletes there is also deleted from all other fields. */
export function changeFiles(entered: Entered[][], place: Entered, files: OwnFile[]): void {
  const gone = place.files.filter((file) => file.url && !files.includes(file)).map(({ url }) => url)
  place.files = files
  if (!gone.length) return
  for (const other of entered.flat())
    if (other !== place && other.files.some(({ url }) => gone.includes(url)))
      other.files = other.files.filter(({ url }) => !gone.includes(url))
}

const fileToSend = ({ attachCode, name, url, thumb }: OwnFile): StepFile => ({
  uid: attachCode,
  fileName: name,
  attachCode,
  name,
  thumbUrl: thumb ?? personPicture(attachCode),
  url,
})

/** The step's content with the user's input. */
export function filledIn(type: StepType, content: StepContent, { work, checks }: StepEntries): StepContent {
  if (isWork(type)) {
    const { content: name } = FILLED[type]
    return { ...content, [name]: optionsWith(type, content[name] ?? [], work) }
  }
  const { checkType } = content
  if (!checkType) return content
  const rows = checkType.checkTypeDetailDTOList.map((row, index) => ({
    ...row,
    optionStatus: checks[index]!.passed,
  }))
  return { ...content, checkType: { ...checkType, checkTypeDetailDTOList: rows } }
}

const optionsWith = (type: WorkType, options: Option[], entered: Entered[][]): Option[] =>
  options.map((option, index) => ({
    ...option,
    [FILLED[type].entries]: entriesOf(type, option).map((entry, at): StepEntry => {
      const { text, files } = entered[index]![at]!
      return entry.operateType === ENTRY.photos
        ? {
            ...entry,
            value: files.map(({ attachCode }) => attachCode).join(','),
            fileList: files.map(fileToSend),
            fileLists: [],
          }
        : { ...entry, value: text, fileList: [] }
    }),
  }))

/** The part of the request that contains the answers. */
export function detailsOf(type: StepType, content: StepContent): Partial<StepPayload> {
  if (isWork(type)) return { [FILLED[type].details]: content[FILLED[type].content] }
  const rows = content.checkType?.checkTypeDetailDTOList
  return rows ? { checkTypeFeedbackDetailDTOList: rows } : {}
}

// ---- Reviews ----

const ORDER: StepType[] = [STEP.read, STEP.implement, STEP.check, STEP.improve]

const feedbackOf = (record: StepFeedback, type: StepType) =>
  ({
    [STEP.read]: record.readTypeFeedbackDTOList,
    [STEP.implement]: record.implementTypeFeedbackDTOList,
    [STEP.check]: record.checkTypeFeedbackDTOList,
    [STEP.improve]: record.improveTypeFeedbackDTOList,
  })[type] ?? []

/** The nearest kinds of steps before and after this one for which something was submitted. */
export function around(record: StepFeedback, type: StepType): { before?: StepType; after?: StepType } {
  const at = ORDER.indexOf(type)
  const there = (one: StepType) => feedbackOf(record, one).length > 0
  return { before: ORDER.slice(0, at).findLast(there), after: ORDER.slice(at + 1).find(there) }
}

/** What opens when the user taps on an order's classic steps. */
export function wayIn(
  steps: { templateTaskType: StepType; finish: boolean }[],
  canEdit: boolean,
): { look: 'work' | 'preview'; step: number } | { look: 'review'; type: StepType } {
  if (canEdit)
    return {
      look: 'work',
      step: Math.max(
        0,
        steps.findIndex(({ finish }) => !finish),
      ),
    }
  const done = steps.filter(({ finish }) => finish).map(({ templateTaskType }) => templateTaskType)
  const type = ORDER.find((one) => done.includes(one))
  return type ? { look: 'review', type } : { look: 'preview', step: 0 }
}
