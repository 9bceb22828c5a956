import { FORM, type Checkup, type FormAnswer, type FormItem, type FormKind } from '@/api/records/form'

/** What holds for every form that the server defines: which questions show, which are answered, what is saved. */

const LISTS: FormKind[] = [FORM.pictures, FORM.multiple, FORM.files, FORM.selectMany]

/** What an item holds before it is answered. */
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

/** The titles in the answer of a select list; some records hold the one chosen title itself. */
export const titlesOf = (answer: FormAnswer): string[] =>
  Array.isArray(answer) ? answer.map(String) : answer ? [String(answer)] : []

/** So long a list that one searches it. */
export const isSearchable = ({ urlData }: Pick<FormItem, 'urlData'>) =>
  urlData === '/ql/getLogisticsComponents'

/**
 * Where the server has a select list's options; nothing where the form brings them. It can't name any place but one
 * below the app's own.
 */
export const pathOfOptions = (item: Pick<FormItem, 'urlData' | 'isDataList'>): string | undefined =>
  (item.isDataList || isSearchable(item)) && /^(\/[\w-]+)+$/.test(item.urlData ?? '')
    ? item.urlData
    : undefined

/** The items in a form's text. An answer that can't belong to its kind of question counts as none. */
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

/** An answer of another kind than its question counts as none. */
export function tidy(item: FormItem): void {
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

/** The options of a single choice. Old records know them by title, newer ones by id or, without one, by place. */
export const optionsOf = (item: Pick<FormItem, 'task'>, isHistory = '2'): Option[] =>
  (item.task ?? []).map(({ id, title }, index) => ({
    value: isHistory === '1' ? title : id || index + 1,
    label: title,
  }))

export const isShown = (item: Pick<FormItem, 'bindKey' | 'isShow'>): boolean => !item.bindKey || !!item.isShow

/** 1 passed, 0 failed; nothing while it hasn't been judged. */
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

/** Who says that something isn't in order has to say what, also where he needn't have answered. */
const hasFailed = ({ type, feedback }: FormItem) =>
  type === FORM.checkup && verdictOf((feedback || {}) as Checkup) === 0

/** What must be answered, as far as it shows. */
export const requiredOf = (items: FormItem[]) =>
  items.filter((item) => (item.isRequire === 1 || hasFailed(item)) && isShown(item))

/** What must still be answered. */
export const missingOf = (items: FormItem[]): FormItem[] =>
  requiredOf(items).filter((item) => !isAnswered(item))

/** How much of what must be answered is, in per cent with two decimals. */
export function completionOf(items: FormItem[]): number {
  return percentOf(items.length, requiredOf(items).length, missingOf(items).length)
}
/** The same, of numbers that are known already. */
export function percentOf(items: number, required: number, missing: number): number {
  if (!required) return items ? 100 : 0
  return Math.round(((required - missing) / required) * 10_000) / 100
}

/** Whether an item shows under an answer of the choice on which it depends. */
function binds({ bindOptionKey: keys }: FormItem, answer: FormAnswer): boolean {
  if (!answer || !keys) return false
  if (!Array.isArray(keys)) return keys.includes(String(answer))
  // The whole answer must be one of them, so a list of several never is.
  return !Array.isArray(answer) && keys.some((key) => same(key, answer))
}

export interface ChangedRadio {
  /** The chosen option's value. */
  value: number | string
  /** The item's `uniqueValue`. */
  title: string
}

/**
 * Shows and hides what depends on a choice. A hidden item keeps no answer, and takes along what depends on it.
 * `isHistory` "1": a project task of the old layout, whose items know the one value under which they show.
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

/** Shows what depends on a choice as the stored answers say. `isHistory` as for `changeRadio`. */
export function showStored(items: FormItem[], isHistory = '2'): void {
  const choices = new Map(items.map((item) => [item.uniqueValue, item]))
  for (const item of items) {
    if (!item.bindKey) continue
    const answer = choices.get(item.bindKey)?.feedback ?? ''
    item.isShow = isHistory === '1' ? !!answer && same(item.bindValue, answer) : binds(item, answer)
  }
}

/**
 * Puts the answers of `from` into the form as it is now, as far as it still asks the same. What depends on an
 * answered choice shows as that choice says.
 */
export function takeAnswers(items: FormItem[], from: FormItem[]): void {
  const before = new Map(from.map((item) => [item.uniqueValue, item]))
  for (const item of items) {
    const old = before.get(item.uniqueValue)
    if (old?.type !== item.type) continue
    item.feedback = old.feedback
    // The chosen tags of a rating stand among its levels.
    if (item.type === FORM.stars) item.task = old.task
  }
  for (const { type, feedback, uniqueValue } of items)
    if (type === FORM.single && feedback) changeRadio(items, { value: String(feedback), title: uniqueValue })
}

/** `uniqueValue` → answer, of every item, hidden or not. */
export const answersOf = (items: FormItem[]): Record<string, FormAnswer> =>
  Object.fromEntries(items.map(({ uniqueValue, feedback }) => [uniqueValue, feedback]))
