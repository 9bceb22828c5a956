/*
 * Keeps the classic steps of orders and the answers given to them. The steps are copied from a
 * plan to an order; the answers are stored apart, one record for each pair of work order and step,
 * so several visits can answer the same step. The functions that save go through `change`, which
 * merges new parts into the record. Content, progress and feedback are worked out on demand from
 * steps and answers, which belong together by their position in the lists.
 */
import {
  ENTRY,
  isWork,
  STEP,
  FILLED,
  type CheckRow,
  type StepContent,
  type StepEntry,
  type StepFeedback,
  type StepFile,
  type StepType,
  type TemplateStep,
  type WorkType,
} from '../../../../src/api/records/classicSop'
import { now } from '../../../clock'
import { refuse } from '../../../on'
import { collection } from '../../../store'
import { downloadAddress, storedFiles, thumbnailOf } from '../../files'
import type { Order } from '../../orders/model'
import type { WorkOrder } from '../../workorders/model'

/** A step in a template. */
export interface StepPlan extends StepContent {
  type: StepType
  name: string
  /** As HTML. */
  explain: string
}

/** A step of an order, copied from the template. */
interface ClassicStep extends StepPlan {
  id: string
  orderCode: string
}

/** The answers to a step in one work order. */
interface ClassicAnswer {
  /** The id contains the work order and the step. */
  id: string
  orderCode: string
  stepId: string
  /**
   * Once true it stays true: `finish` sets it or leaves it out, but never writes false.
   */
  handedIn: boolean
  /**
   * Renewed with each change; it decides which answer is the newest when no work order is named.
   */
  time: number
  /** The ids of the texts that were read. */
  read: string[]
  /** The first index is the instruction's, the second the field's, as in the template. */
  entries: { text: string; files: string[] }[][]
  /** Whether each row has passed. */
  marks: boolean[]
}

const steps = collection<ClassicStep>('classicSteps')
const answers = collection<ClassicAnswer>('classicAnswers')

const MOST_PHOTOS = 30

export const classicSteps = ({ orderCode }: Pick<Order, 'orderCode'>) =>
  steps.filter((one) => one.orderCode === orderCode)

export const addClassicSteps = ({ orderCode }: Order, plan: StepPlan[]) =>
  plan.map((step) => steps.add({ ...step, orderCode } as ClassicStep))

/**
 * Searches only the steps of this order, so the id of another order's step is refused like an
 * unknown one.
 */
export const stepFor = (order: Order, id: unknown): ClassicStep =>
  classicSteps(order).find((one) => one.id === String(id)) ?? refuse('该步骤已不存在')

/** The answers of one work order, or the newest ones of any. */
const answerOf = (step: ClassicStep, workOrderCode?: string): ClassicAnswer | undefined =>
  workOrderCode
    ? answers.get(`${workOrderCode} ${step.id}`)
    : answers.filter((one) => one.stepId === step.id).sort((a, b) => b.time - a.time)[0]

/**
 * One submission from any work order is enough for the whole order.
 */
export const isHandedIn = (step: ClassicStep) =>
  answers.filter((one) => one.stepId === step.id).some(({ handedIn }) => handedIn)

/** The instructions of a step with work or improvements, each with its fields. */
const optionsOf = (type: WorkType, content: StepContent) => {
  // `FILLED` tells under which names a type keeps its options and fields, so the callers needn't
  // distinguish work from improvements. Missing lists count as empty.
  const names = FILLED[type]
  return (content[names.content] ?? []).map((option) => ({
    option,
    entries: (option as unknown as Record<string, StepEntry[]>)[names.entries] ?? [],
  }))
}

// ---- Saving answers ----

function change(step: ClassicStep, { workOrderCode }: WorkOrder, more: Partial<ClassicAnswer>): void {
  // `answerOf` builds the same key. If the two differed, each save would go unnoticed by the
  // functions that read.
  const id = `${workOrderCode} ${step.id}`
  const there = answers.get(id)
  const blank = { handedIn: false, read: [], entries: [], marks: [] }
  const { orderCode, id: stepId } = step
  // Later parts win: the blanks fill a new record, the stored answer replaces them, and `more`
  // replaces only what it names. Reading a text therefore leaves entries, marks and submission
  // alone.
  answers.add({ ...blank, ...there, ...more, id, orderCode, stepId, time: now() })
}

export function read(step: ClassicStep, work: WorkOrder, readTypeId: string): void {
  if (!step.readType?.some((item) => item.readTypeId === readTypeId)) refuse('该内容已不存在')
  const before = answerOf(step, work.workOrderCode)?.read ?? []
  // The set keeps a text that is opened twice from being listed twice.
  change(step, work, { read: [...new Set([...before, readTypeId])] })
}

const changed = () => refuse('步骤内容已更新，请重新打开')

/** Saves the answers to a step; with `handedIn` the step is finished. */
export function fillWork(step: ClassicStep, work: WorkOrder, given: StepEntry[][], handedIn: boolean): void {
  const options = optionsOf(step.type as WorkType, step)
  // Answers have no ids of their own, only positions. A list of another length would put words
  // under the wrong instruction, so the page has to be loaded again.
  if (given.length !== options.length) changed()
  const entries = options.map(({ entries: asked }, index) => {
    if (given[index]!.length !== asked.length) changed()
    return asked.map(({ operateType }, at) => {
      const { value = '', fileList = [] } = given[index]![at]!
      // The step itself decides what kind of field this is, not the kind sent along. Files given
      // to a text field are dropped, as are words given to a photo field.
      if (operateType !== ENTRY.photos) return { text: value, files: [] }
      const files = fileList.map(({ uid }) => uid)
      if (files.some((code) => !storedFiles.get(code))) refuse('照片文件不存在，请重新上传')
      // Counted for each field: 30 photos pass, 31 are refused. The limit also holds when the step
      // is only saved.
      if (files.length > MOST_PHOTOS) refuse(`每项最多上传${MOST_PHOTOS}张图片`)
      return { text: '', files }
    })
  })
  finish(step, work, { entries }, handedIn)
}

export function fillCheck(step: ClassicStep, work: WorkOrder, rows: CheckRow[], handedIn: boolean): void {
  // A step without a check has no length to compare, so it is refused here as well.
  if (rows.length !== step.checkType?.checkTypeDetailDTOList.length) changed()
  finish(step, work, { marks: rows.map(({ optionStatus }) => !!optionStatus) }, handedIn)
}

export function finishReading(step: ClassicStep, work: WorkOrder): void {
  const done = answerOf(step, work.workOrderCode)?.read ?? []
  // With r1 and r3 read out of r1, r2 and r3, the missing r2 stops the submission.
  if (step.readType?.some(({ readTypeId }) => !done.includes(readTypeId))) refuse('请全部阅读完后继续')
  finish(step, work, {}, true)
}

/** Saving a finished step again doesn't reopen it. */
const finish = (step: ClassicStep, work: WorkOrder, more: Partial<ClassicAnswer>, handedIn: boolean) =>
  change(step, work, { ...more, ...(handedIn && { handedIn }) })

// ---- Data for the pages ----

const fileOf = (code: string, origin: string): StepFile => {
  // A code whose file is no longer stored still gets a name to show.
  const name = storedFiles.get(code)?.name ?? '照片'
  const [url, thumbUrl] = [origin + downloadAddress(code), origin + thumbnailOf(code)]
  return { uid: code, attachCode: code, fileName: name, name, url, thumbUrl }
}

/** The content of a step with the answers of one work order, or with the newest ones of any. */
export function contentOf(step: ClassicStep, origin: string, workOrderCode?: string): StepContent {
  const answer = answerOf(step, workOrderCode)
  if (step.type === STEP.read)
    return {
      readType: step.readType!.map((item) => ({
        ...item,
        readStatus: !!answer?.read.includes(item.readTypeId),
      })),
    }
  if (step.type === STEP.check) {
    // The rows are taken out of the rest because they are built anew below, with the mark of the
    // same index; a row without an answer counts as not passed.
    const { checkTypeDetailDTOList: rows, ...check } = step.checkType!
    return {
      checkType: {
        ...check,
        checkTypeDetailDTOList: rows.map(({ optionExplain, optionNameList = [] }, index) => ({
          optionExplain,
          optionStatus: !!answer?.marks[index],
          optionList: optionNameList.map((text) => ({ text, selected: false })),
        })),
      },
    }
  }
  const names = FILLED[step.type]
  return {
    [names.content]: optionsOf(step.type, step).map(({ option, entries }, index) => ({
      ...option,
      [names.entries]: entries.map((entry, at) => {
        // Fields nobody has answered yet come out as empty text and an empty file list. For photos
        // the value is the codes joined by commas, so two files give "a1,b2".
        const { text = '', files = [] } = answer?.entries[index]?.[at] ?? {}
        const value = entry.operateType === ENTRY.photos ? files.join(',') : text
        return { ...entry, value, fileList: files.map((code) => fileOf(code, origin)) }
      }),
    })),
  }
}

export const templateOf = ({ id, type, readType, implementType, checkType, improveType }: ClassicStep) =>
  ({ id, templateTaskType: type, readType, implementType, checkType, improveType }) satisfies TemplateStep

/** The progress of a step: its fields, and its submission. */
function countOf(step: ClassicStep, workOrderCode?: string): { done: number; all: number } {
  const answer = answerOf(step, workOrderCode)
  const parts = isWork(step.type)
    ? optionsOf(step.type, step).flatMap(({ entries }, index) =>
        entries.map((_, at) => {
          // Spaces alone don't count as an answer.
          const { text = '', files = [] } = answer?.entries[index]?.[at] ?? {}
          return !!text.trim() || files.length > 0
        }),
      )
    : step.type === STEP.read
      ? step.readType!.map(({ readTypeId }) => !!answer?.read.includes(readTypeId))
      : step.checkType!.checkTypeDetailDTOList.map((_, index) => !!answer?.marks[index])
  // The extra part stands for the submission. Four filled fields give 4 of 5 until the step is
  // submitted, then 5 of 5. Submission counts the whole step, even if fields were left empty.
  const all = parts.length + 1
  return { all, done: answer?.handedIn ? all : parts.filter(Boolean).length }
}

/** In per cent. */
export function progressOf(order: Order, workOrderCode?: string): number {
  const counts = classicSteps(order).map((step) => countOf(step, workOrderCode))
  const sum = (which: 'done' | 'all') => counts.reduce((total, one) => total + one[which], 0)
  // Eight of 17 parts give 47, as the fraction is cut off, so 100 appears only when nothing is
  // left. An order without steps gives 0 and avoids a division by zero.
  return counts.length ? Math.floor((100 * sum('done')) / sum('all')) : 0
}

/** All submitted answers of an order's steps in one record. */
export function feedbackOf(order: Order, origin: string): StepFeedback[] {
  // Steps that are only saved stay out. For the others `contentOf` is called without a work order
  // and takes the newest answers.
  const done = classicSteps(order).filter(isHandedIn)
  if (!done.length) return []
  const told = (type: StepType) => done.filter((step) => step.type === type)
  const head = ({ type, name, explain }: StepPlan) => ({
    templateTaskType: type,
    templateTaskName: name,
    templateTaskExplain: explain,
  })
  // The list names come from `FILLED`, so one function makes the entries for work and improvements
  // alike.
  const work = (type: WorkType) => ({
    [FILLED[type].feedback]: told(type).map((step) => ({
      ...head(step),
      [FILLED[type].details]: contentOf(step, origin)[FILLED[type].content],
    })),
  })
  return [
    {
      readTypeFeedbackDTOList: told(STEP.read).flatMap((step) =>
        step.readType!.map(({ operationName, operationExplain, fileList }) => ({
          templateTaskType: step.type,
          templateTaskName: operationName,
          templateTaskExplain: operationExplain,
          fileList,
        })),
      ),
      checkTypeFeedbackDTOList: told(STEP.check).map((step) => ({
        ...head(step),
        checkTypeFeedbackDetailDTOList: contentOf(step, origin).checkType!.checkTypeDetailDTOList,
      })),
      ...work(STEP.implement),
      ...work(STEP.improve),
    },
  ]
}
