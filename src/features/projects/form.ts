import { FORM, type FormAnswer, type FormFile, type FormItem, type FormOption } from '@/api/records/form'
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
import { merge } from '@/lib/merge'
import type { SharedRules } from '@/session/shared'

/** The form of a project's task: groups of questions, which several people fill in side by side. */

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

/** The form as the server has it, with its answers. */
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

/** For pages that only show it: where it can't be read, they say so in its place. */
export function shownForm(task: TaskDetail | undefined): { groups: Group[]; error: string } {
  try {
    return { groups: task ? formOf(task) : [], error: '' }
  } catch {
    return { groups: [], error: UNREADABLE }
  }
}

/** A question without its answer, of which the chosen tags of a rating are a part. */
function unanswered(given: FormItem): FormItem {
  const item = deepClone(given)
  for (const tag of (item.type === FORM.stars && item.task?.flatMap(({ tags = [] }) => tags)) || [])
    tag.seleted = false
  return { ...item, feedback: emptyAnswer(item.type) }
}

/** The questions as the maker asks them: unanswered, and each group once. */
export const blankOf = (groups: Group[]): Group[] =>
  groups
    .filter(({ newCreate }) => !newCreate)
    .map((group) => ({
      ...group,
      rightTaskItem: group.rightTaskItem.map((item) => ({ ...unanswered(item), isShow: true })),
    }))

// ---- Groups that are run once more ----

const numberIn = (key: string | undefined) => Number(/^[a-z]+(\d+)$/.exec(key ?? '')?.[1] ?? 0)
const highest = (keys: (string | undefined)[]) => Math.max(0, ...keys.map(numberIn))

/** Gives a group and its questions numbers that the form doesn't have; what depends on each other goes on doing so. */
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

/** "再执行一组": the same questions without their answers, at the end of the form. */
export function copyOf(group: Group, groups: Group[], title: string, copyId: string, isHistory = '2'): Group {
  const rightTaskItem = group.rightTaskItem.map((item) => ({
    ...unanswered(item),
    oldUniqueValue: item.uniqueValue,
    oldBindKey: item.bindKey,
  }))
  const copy = numbered({ ...deepClone(group), title, rightTaskItem, newCreate: true, copyId }, groups)
  // What depends on an answer of another group may show at once.
  showStored(itemsOf([...deepClone(groups), copy]), isHistory)
  return copy
}

export const SAME_TITLES = '不能有重名的分组，请调整'
export const hasSameTitles = (groups: Group[]): boolean =>
  new Set(groups.map(({ title }) => title)).size < groups.length

// ---- Photos of the site ----

const isForPhotos = ({ type, isPicture }: FormItem) => type === FORM.pictures && !!isPicture

/** What tells a group from the others for good. */
export const groupKeyOf = ({ copyId, groupUniqueKey }: Group) => copyId || groupUniqueKey

/** The key of the question for photos that a group gets. */
const photosOf = (group: Group) => `photos ${groupKeyOf(group)}`

/** They join the questions of a group that ask for them; a group without one gets it, the same from everybody. */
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

// ---- Several people at one form ----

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
 * Which questions show follows from all answers. What the server doesn't have yet may have got the numbers of a
 * colleague's new group, and gets others then.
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

// ---- What a former version of the app has kept ----

/** What somebody had changed since the server's form came. */
export interface Changes {
  /** By `uniqueValue`. */
  answers: Record<string, { was: FormAnswer; is: FormAnswer; task?: FormOption[] }>
  /** By `groupUniqueKey`. */
  titles: Record<string, string>
  /** Questions for photos that a group didn't have. */
  photos: Record<string, FormItem>
  copies: Group[]
  removed: string[]
}

export function withChanges(newest: Group[], { answers, titles, photos, copies, removed }: Changes): Group[] {
  const form = newest.filter((group) => !removed.includes(groupKeyOf(group)))
  for (const group of form) {
    group.title = titles[groupKeyOf(group)] ?? group.title
    for (const item of group.rightTaskItem) {
      const { was, is, task = item.task } = answers[item.uniqueValue] ?? {}
      const mine = { ...item, feedback: is!, task }
      if (is !== undefined)
        Object.assign(item, merge({ ...item, feedback: was! }, mine, { ...item }, ANSWERS))
    }
    const added = photos[groupKeyOf(group)]?.feedback as FormFile[] | undefined
    if (added?.length) addPhotos(group, added)
  }
  return [...form, ...copies.filter((copy) => !form.some((group) => groupKeyOf(group) === groupKeyOf(copy)))]
}

// ---- To the server ----

/** An untouched number is its lowest. */
const sentAnswer = ({ type, feedback, minNum }: FormItem): FormAnswer =>
  type === FORM.number && (feedback === '' || feedback === null) ? (minNum ?? null) : feedback

/** The answers by themselves; tasks of the old layout have the whole form there. */
export function feedbackOf(groups: Group[], isHistory: string): unknown {
  if (isHistory === '1') return groups
  return answersOf(itemsOf(groups).map((item) => ({ ...item, feedback: sentAnswer(item) })))
}

/**
 * For handing in: of long lists, only what was chosen. The server has them, while others stand in the form alone, and
 * a task that comes back needs them again.
 */
export function cutOptions(groups: Group[]): Group[] {
  const cut = (item: FormItem): FormItem => {
    if (!pathOfOptions(item)) return item
    const chosen = [item.feedback].flat().map(String)
    return { ...item, task: item.task?.filter(({ title }) => chosen.includes(title)) }
  }
  return groups.map((group) => ({ ...group, rightTaskItem: group.rightTaskItem.map(cut) }))
}
