import { FORM, type Checkup, type FormAnswer, type FormItem, type FormKind } from '@/api/records/form'

/** The rules for all forms that the server defines: which questions are visible, answered and saved. */

const LISTS: FormKind[] = [FORM.pictures, FORM.multiple, FORM.files, FORM.selectMany]

/** The empty answer of each kind of question. */
export function emptyAnswer(type: FormKind): FormAnswer {
  if (LISTS.includes(type) || type === FORM.place) return []
  if (type === FORM.checkup) return {}
  if (type === FORM.stars) return 0
  return type === FORM.number ? null : ''
}

/** Some forms are stored with a backslash before each quotation mark. */
function parse(text: string): FormItem[] {
  try {
    return JSON.parse(text) as FormItem[]
  } catch {
    return JSON.parse(text.replaceAll('\\', '')) as FormItem[]
  }
}

/** The chosen titles of a select list; some records contain one title instead of a list. */
export const titlesOf = (answer: FormAnswer): string[] =>
  Array.isArray(answer) ? answer.map(String) : answer ? [String(answer)] : []

/** The list is so long that the user needs a search. */
export const isSearchable = ({ urlData }: Pick<FormItem, 'urlData'>) =>
  urlData === '/ql/getLogisticsComponents'

/**
 * The path from which a select list's options are loaded; undefined if the form contains them. Only paths below the
 * app's own are allowed, since the form comes from outside.
 */
export const pathOfOptions = (item: Pick<FormItem, 'urlData' | 'isDataList'>): string | undefined =>
  (item.isDataList || isSearchable(item)) && /^(\/[\w-]+)+$/.test(item.urlData ?? '')
    ? item.urlData
    : undefined

/** Parses the questions of a form: see `tidy`. */
export function readItems(text: string | null | undefined): FormItem[] {
  let items: FormItem[]
  try {
    items = text ? parse(text) : []
  } catch {
    throw { errMsg: '表单无法读取，请联系项目经理' }
  }
  items.forEach(tidy)
  return items
}

/** Whoever designed the form may have written 1, "1" or true for the same. */
const isOn = (value: unknown) => value === true || ['1', 'true'].includes(String(value))

/**
 * Gives the rules of a question the types by which they are read. The form is text inside an answer, which the request
 * layer doesn't complete. Removes an answer whose type doesn't match its question.
 */
export function tidy(item: FormItem): void {
  for (const name of ['isRequire', 'isInteger'] as const)
    if (item[name] !== undefined) item[name] = Number(isOn(item[name]))
  for (const name of ['isMustUploadPic', 'isDataList'] as const)
    if (item[name] !== undefined) item[name] = isOn(item[name])
  if (item.type === FORM.stars) {
    item.feedback = Number(item.feedback)
    for (const level of item.task ?? []) if (level.score !== undefined) level.score = Number(level.score)
  }
  if (item.type === FORM.selectMany) item.feedback = titlesOf(item.feedback)
  else if (
    (!item.feedback && item.feedback !== 0) ||
    (LISTS.includes(item.type) && !Array.isArray(item.feedback))
  )
    item.feedback = emptyAnswer(item.type)
}

const same = (one: unknown, other: unknown) => String(one) === String(other)

export interface Option {
  value: number | string
  label: string
}

/**
 * The options of a single choice. Old records store the title of an option, newer ones its id or, without an id, its
 * index.
 */
export const optionsOf = (item: Pick<FormItem, 'task'>, isHistory = '2'): Option[] =>
  (item.task ?? []).map(({ id, title }, index) => ({
    value: isHistory === '1' ? title : id || index + 1,
    label: title,
  }))

export const isShown = (item: Pick<FormItem, 'bindKey' | 'isShow'>): boolean => !item.bindKey || !!item.isShow

/** 1 passed, 0 failed, undefined if there is no result yet. */
export function verdictOf({ qualified }: Checkup): 0 | 1 | undefined {
  return same(qualified, 1) ? 1 : same(qualified, 0) ? 0 : undefined
}

export function isAnswered({ type, feedback, isMustUploadPic }: FormItem): boolean {
  if (type === FORM.number) return true
  if (type === FORM.place) return !!(feedback as { address?: string } | null)?.address
  if (type === FORM.checkup) {
    const checkup = (feedback || {}) as Checkup
    const verdict = verdictOf(checkup)
    return verdict === 0
      ? !!checkup.feedback && (!isMustUploadPic || !!checkup.fileList?.length)
      : verdict === 1
  }
  return Array.isArray(feedback) ? feedback.length > 0 : !!feedback
}

/** A failed check needs a description, even if the question is optional. */
const hasFailed = ({ type, feedback }: FormItem) =>
  type === FORM.checkup && verdictOf((feedback || {}) as Checkup) === 0

/** The visible questions that must be answered. */
export const requiredOf = (items: FormItem[]) =>
  items.filter((item) => (item.isRequire === 1 || hasFailed(item)) && isShown(item))

/** The questions that must still be answered. */
export const missingOf = (items: FormItem[]): FormItem[] =>
  requiredOf(items).filter((item) => !isAnswered(item))

/** The share of required questions that are answered, in per cent with two decimals. */
export function completionOf(items: FormItem[]): number {
  return percentOf(items.length, requiredOf(items).length, missingOf(items).length)
}
/** The same, for numbers that are known already. */
export function percentOf(items: number, required: number, missing: number): number {
  if (!required) return items ? 100 : 0
  return Math.round(((required - missing) / required) * 10_000) / 100
}

/** Whether a question is visible for this answer to the choice on which it depends. */
function binds({ bindOptionKey: keys }: FormItem, answer: FormAnswer): boolean {
  if (!answer || !keys) return false
  if (!Array.isArray(keys)) return keys.includes(String(answer))
  // The whole answer is compared, so a multiple choice never matches.
  return !Array.isArray(answer) && keys.some((key) => same(key, answer))
}

export interface ChangedRadio {
  /** The value of the chosen option. */
  value: number | string
  /** The question's `uniqueValue`. */
  title: string
}

/**
 * Shows and hides the questions that depend on a choice. Hidden questions lose their answers, which may hide further
 * ones. `isHistory` "1": a project task of the old layout, where a question is visible for exactly one value.
 */
export function changeRadio(items: FormItem[], { value, title }: ChangedRadio, isHistory = '2'): void {
  for (const item of items) {
    if (item.bindKey !== title) continue
    const wasThere = item.isShow || !!item.feedback
    item.isShow = isHistory === '1' ? same(item.bindValue, value) : binds(item, value)
    if (item.isShow) continue
    item.feedback = emptyAnswer(item.type)
    if (item.type === FORM.single && wasThere)
      changeRadio(items, { value: '', title: item.uniqueValue }, isHistory)
  }
}

/** Shows and hides questions by the stored answers. `isHistory` as for `changeRadio`. */
export function showStored(items: FormItem[], isHistory = '2'): void {
  const choices = new Map(items.map((item) => [item.uniqueValue, item]))
  for (const item of items) {
    if (!item.bindKey) continue
    const answer = choices.get(item.bindKey)?.feedback ?? ''
    item.isShow = isHistory === '1' ? !!answer && same(item.bindValue, answer) : binds(item, answer)
  }
}

/**
 * Copies the answers of `from` into a newer version of the form, if the question still exists. Then shows and hides the
 * questions that depend on a choice.
 */
export function takeAnswers(items: FormItem[], from: FormItem[]): void {
  const before = new Map(from.map((item) => [item.uniqueValue, item]))
  for (const item of items) {
    const old = before.get(item.uniqueValue)
    if (old?.type !== item.type) continue
    item.feedback = old.feedback
    // The chosen tags of a rating are stored in `task`.
    if (item.type === FORM.stars) item.task = old.task
  }
  for (const { type, feedback, uniqueValue } of items)
    if (type === FORM.single && feedback) changeRadio(items, { value: String(feedback), title: uniqueValue })
}

/** The answers of all questions, also of hidden ones, by their `uniqueValue`. */
export const answersOf = (items: FormItem[]): Record<string, FormAnswer> =>
  Object.fromEntries(items.map(({ uniqueValue, feedback }) => [uniqueValue, feedback]))
