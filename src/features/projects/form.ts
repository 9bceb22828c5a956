import { FORM, type FormAnswer, type FormFile, type FormItem } from '@/api/records/form'
import type { FormGroup, TaskDetail } from '@/api/records/project'
import {
  ANSWERS,
  answersOf,
  emptyAnswer,
  pathOfOptions,
  settleAnswers,
  showStored,
  tidy,
} from '@/features/task-forms'
import { deepClone } from '@/lib/clone'
import type { SharedRules } from '@/session/shared'

/** The form of a project's task: groups of questions. Several people can fill it in at the same time. */

export type Group = FormGroup<FormItem>

export const itemsOf = (groups: Group[]): FormItem[] => groups.flatMap(({ rightTaskItem }) => rightTaskItem)

const UNREADABLE = '表单无法读取，请联系项目经理'

function parse<T>(text: string | undefined, otherwise: T): T {
  try {
    return (text && (JSON.parse(text) as T | null)) || otherwise
  } catch {
    throw { errMsg: UNREADABLE }
  }
}

/** The server's form with its answers. */
export function formOf(task: Pick<TaskDetail, 'isHistory' | 'templateInfo' | 'feedbackInfo'>): Group[] {
  const old = String(task.isHistory) === '1'
  const groups = parse<Group[]>((old && task.feedbackInfo) || task.templateInfo, [])
  if (!Array.isArray(groups) || groups.some((group) => !Array.isArray(group?.rightTaskItem)))
    throw { errMsg: UNREADABLE }
  const answers = old ? {} : parse<Record<string, FormAnswer>>(task.feedbackInfo, {})
  const items = itemsOf(groups)
  for (const item of items) {
    if (item.uniqueValue in answers) item.feedback = answers[item.uniqueValue]!
    tidy(item)
  }
  showStored(items, old ? '1' : '2')
  return groups
}

/** The same for pages that only show the form. If it can't be parsed, they show the error instead. */
export function shownForm(task: TaskDetail | undefined): { groups: Group[]; error: string } {
  try {
    return { groups: task ? formOf(task) : [], error: '' }
  } catch {
    return { groups: [], error: UNREADABLE }
  }
}

/** A question without its answer; in a rating, the chosen tags are part of the answer. */
function unanswered(given: FormItem): FormItem {
  const item = deepClone(given)
  for (const tag of (item.type === FORM.stars && item.task?.flatMap(({ tags = [] }) => tags)) || [])
    tag.seleted = false
  return { ...item, feedback: emptyAnswer(item.type) }
}

/** The form as the maker has designed it: without answers, and without the copies of groups that users have added. */
export const blankOf = (groups: Group[]): Group[] =>
  groups
    .filter(({ newCreate }) => !newCreate)
    .map((group) => ({
      ...group,
      rightTaskItem: group.rightTaskItem.map((item) => ({ ...unanswered(item), isShow: true })),
    }))

// ---- Copies of groups ----

const numberIn = (key: string | undefined) => Number(/^[a-z]+(\d+)$/.exec(key ?? '')?.[1] ?? 0)
const highest = (keys: (string | undefined)[]) => Math.max(0, ...keys.map(numberIn))

/**
 * Gives a copied group and its questions keys that the form doesn't have yet. References between its questions are
 * kept.
 */
function numbered(group: Group, groups: Group[]): Group {
  let last = highest(itemsOf(groups).map(({ uniqueValue }) => uniqueValue))
  const names = new Map(group.rightTaskItem.map(({ uniqueValue }) => [uniqueValue, `field${++last}`]))
  return {
    ...group,
    groupUniqueKey: `group${highest(groups.map(({ groupUniqueKey }) => groupUniqueKey)) + 1}`,
    rightTaskItem: group.rightTaskItem.map((item) => ({
      ...item,
      uniqueValue: names.get(item.uniqueValue)!,
      bindKey: names.get(item.bindKey ?? '') ?? item.bindKey,
    })),
  }
}

/** "再执行一组": the same questions without answers, as a new group at the end of the form. */
export function copyOf(group: Group, groups: Group[], title: string, copyId: string, isHistory = '2'): Group {
  const rightTaskItem = group.rightTaskItem.map((item) => ({
    ...unanswered(item),
    oldUniqueValue: item.uniqueValue,
    oldBindKey: item.bindKey,
  }))
  const copy = numbered({ ...deepClone(group), title, rightTaskItem, newCreate: true, copyId }, groups)
  // A question may depend on another group that is answered already.
  showStored(itemsOf([...deepClone(groups), copy]), isHistory)
  return copy
}

export const SAME_TITLES = '不能有重名的分组，请调整'
export const hasSameTitles = (groups: Group[]): boolean =>
  new Set(groups.map(({ title }) => title)).size < groups.length

// ---- Photos of the site ----

const isForPhotos = ({ type, isPicture }: FormItem) => type === FORM.pictures && !!isPicture

/** The key of a group that never changes, even if the group is renumbered. */
export const groupKeyOf = ({ copyId, groupUniqueKey }: Group) => copyId || groupUniqueKey

/**
 * The key of the question for photos that is added to a group. Several phones may add it, so they must use the same
 * key.
 */
const photosOf = (group: Group) => `photos ${groupKeyOf(group)}`

/** Adds photos to the questions of a group that ask for photos of the site. If there is none, it adds one. */
export function addPhotos(group: Group, photos: FormFile[]): void {
  const there = group.rightTaskItem.filter(isForPhotos)
  for (const item of there) item.feedback = [...(item.feedback as FormFile[]), ...photos]
  if (there.length) return
  group.rightTaskItem.push({
    type: FORM.pictures,
    title: '现场照片',
    feedback: photos,
    isRequire: 0,
    description: '',
    uniqueValue: photosOf(group),
    isPicture: true,
    bindKey: '',
    bindOptionKey: '',
    bindValue: '',
  })
}

// ---- Several people in one form ----

const isGroup = (part: unknown): part is Group => !!(part as Partial<Group> | null)?.rightTaskItem

export const GROUPS = {
  ...ANSWERS,
  keyOf: (part) => (isGroup(part) ? groupKeyOf(part) : undefined),
  both(owner, field, theirs, holder) {
    if (!isGroup(owner)) return ANSWERS.both(owner, field, theirs, holder)
    if (field === 'title') return `分组“${owner.title}”：同事改名为“${theirs as string}”`
  },
  kept(part, isOwn) {
    if (!isGroup(part)) return
    return isOwn
      ? `同事删除了“${part.title}”，您填的内容还在，保存会恢复；不需要的请删除`
      : `同事填写了您删除的“${part.title}”，所以它还在；仍不需要的请再次删除`
  },
} satisfies SharedRules<Group[]>

/**
 * Updates which questions are visible after a merge, since that depends on all answers. If a new group of this user has
 * the same keys as a colleague's new group, it gets other keys.
 */
export function settle(joined: Group[], newest: Group[], isHistory = '2'): void {
  const there = new Set(newest.map(groupKeyOf))
  const mine = joined === newest ? [] : joined.filter((group) => !there.has(groupKeyOf(group)))
  for (const group of mine) {
    const others = joined.filter((other) => other !== group)
    const taken = new Set(itemsOf(others).map(({ uniqueValue }) => uniqueValue))
    const isDouble =
      others.some((other) => other.groupUniqueKey === group.groupUniqueKey) ||
      group.rightTaskItem.some(({ uniqueValue }) => taken.has(uniqueValue))
    if (!isDouble) continue
    const { groupUniqueKey, rightTaskItem } = numbered(group, others)
    group.groupUniqueKey = groupUniqueKey
    rightTaskItem.forEach(({ uniqueValue, bindKey }, index) => {
      const item = group.rightTaskItem[index]!
      if (item.uniqueValue !== photosOf(group)) Object.assign(item, { uniqueValue, bindKey })
    })
  }
  settleAnswers(itemsOf(joined), isHistory)
}

// ---- Requests ----

/** An untouched number field is sent as its minimum. */
const sentAnswer = ({ type, feedback, minNum }: FormItem): FormAnswer =>
  type === FORM.number && (feedback === '' || feedback === null) ? (minNum ?? null) : feedback

/** The answers alone. In tasks of the old layout this field contains the whole form. */
export function feedbackOf(groups: Group[], isHistory: string): unknown {
  if (isHistory === '1') return groups
  return answersOf(itemsOf(groups).map((item) => ({ ...item, feedback: sentAnswer(item) })))
}

/**
 * For submitting: removes the options that weren't chosen from long lists, which the server has anyway. Saving keeps
 * them, since short lists exist only in the form, and a returned task needs them again.
 */
export function cutOptions(groups: Group[]): Group[] {
  const cut = (item: FormItem): FormItem => {
    if (!pathOfOptions(item)) return item
    const chosen = [item.feedback].flat().map(String)
    return { ...item, task: item.task?.filter(({ title }) => chosen.includes(title)) }
  }
  return groups.map((group) => ({ ...group, rightTaskItem: group.rightTaskItem.map(cut) }))
}
