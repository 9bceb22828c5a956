import {
  FORM,
  type Checkup,
  type FormAnswer,
  type FormFile,
  type FormItem,
  type FormOption,
} from '@/api/records/form'
import type { FormGroup, TaskDetail } from '@/api/records/project'
import { answersOf, emptyAnswer, filesOf, pathOfOptions, showStored, tidy } from '@/features/task-forms'
import { deepClone } from '@/lib/clone'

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

const numberIn = (key: string | undefined) => Number(/\d+$/.exec(key ?? '')?.[0] ?? 0)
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
export function copyOf(group: Group, groups: Group[], title: string, copyId: string): Group {
  const rightTaskItem = group.rightTaskItem.map((item) => ({
    ...unanswered(item),
    isShow: false,
    oldUniqueValue: item.uniqueValue,
    oldBindKey: item.bindKey,
  }))
  return numbered({ ...deepClone(group), title, rightTaskItem, newCreate: true, copyId }, groups)
}

export const SAME_TITLES = '不能有重名的分组，请调整'
export const hasSameTitles = (groups: Group[]): boolean =>
  new Set(groups.map(({ title }) => title)).size < groups.length

// ---- Photos of the site ----

const isForPhotos = ({ type, isPicture }: FormItem) => type === FORM.pictures && !!isPicture

/** They join the questions of a group that ask for them; a group without one gets it. */
export function addPhotos(groups: Group[], group: Group, photos: FormFile[]): void {
  const there = group.rightTaskItem.filter(isForPhotos)
  for (const item of there) item.feedback = [...(item.feedback as FormFile[]), ...photos]
  if (there.length) return
  group.rightTaskItem.push({
    type: FORM.pictures,
    title: '现场照片',
    feedback: photos,
    isRequire: 0,
    description: '',
    uniqueValue: `field${highest(itemsOf(groups).map(({ uniqueValue }) => uniqueValue)) + 1}`,
    isPicture: true,
    bindKey: '',
    bindOptionKey: '',
    bindValue: '',
  })
}

// ---- One's own changes ----

interface Answered {
  was: FormAnswer
  is: FormAnswer
  /** The chosen tags of a rating stand among its levels. */
  task?: FormOption[]
}

/** What somebody has changed since the server's form came: all that his phone keeps, and lays over the newest one. */
export interface Changes {
  /** By `uniqueValue`. */
  answers: Record<string, Answered>
  /** By `groupUniqueKey`. */
  titles: Record<string, string>
  /** Questions for photos that a group didn't have. */
  photos: Record<string, FormItem>
  copies: Group[]
  removed: string[]
}
export const noChanges = (): Changes => ({ answers: {}, titles: {}, photos: {}, copies: [], removed: [] })

/** What tells a group from the others for good. */
export const groupKeyOf = ({ copyId, groupUniqueKey }: Group) => copyId || groupUniqueKey

/** As the server keeps it: where the phone's own copy of a sent file lies is no change. */
const told = (answer: unknown) =>
  JSON.stringify(answer, (_name, value: FormFile | null) => value?.attachCode || value)

/** What somebody has changed in one group; all of it, where the server doesn't have that group. */
export function changesIn(group: Group, old: Group | undefined): Changes {
  const changes = noChanges()
  if (!old) return { ...changes, copies: [deepClone(group)] }
  if (old.title !== group.title) changes.titles[groupKeyOf(group)] = group.title
  const items = new Map(old.rightTaskItem.map((item) => [item.uniqueValue, item]))
  for (const item of group.rightTaskItem) {
    const was = items.get(item.uniqueValue)
    // The chosen tags of a rating stand among its levels.
    const levels = item.type === FORM.stars
    if (!was) changes.photos[groupKeyOf(group)] = deepClone(item)
    else if (told(was.feedback) !== told(item.feedback) || (levels && told(was.task) !== told(item.task)))
      changes.answers[item.uniqueValue] = {
        was: was.feedback,
        is: deepClone(item.feedback),
        ...(levels && { task: deepClone(item.task) }),
      }
  }
  return changes
}

/** `read` may know already what a group changes. */
export function changesOf(base: Group[], form: Group[], read = changesIn): Changes {
  const changes = noChanges()
  const before = new Map(base.map((group) => [groupKeyOf(group), group]))
  for (const group of form) {
    const part = read(group, before.get(groupKeyOf(group)))
    before.delete(groupKeyOf(group))
    for (const name of ['answers', 'titles', 'photos'] as const) Object.assign(changes[name], part[name])
    changes.copies.push(...part.copies)
  }
  changes.removed = [...before.keys()]
  return changes
}

export const isUnchanged = (changes: Changes): boolean =>
  JSON.stringify(changes) === JSON.stringify(noChanges())

const keyOf = (one: unknown) => {
  const { attachCode, path } = (one ?? {}) as { attachCode?: string; path?: string }
  return attachCode || path || String(one)
}

/** What one has added to a list joins what others have, what he has taken away goes. */
function listWith(now: unknown[], was: unknown[], is: unknown[]): unknown[] {
  const keys = (list: unknown[]) => new Set(list.map(keyOf))
  const [had, has, there] = [keys(was), keys(is), keys(now)]
  return [
    ...now.filter((one) => !had.has(keyOf(one)) || has.has(keyOf(one))),
    ...is.filter((one) => !had.has(keyOf(one)) && !there.has(keyOf(one))),
  ]
}

function answerWith(now: FormAnswer, { was, is }: Answered): FormAnswer {
  if (Array.isArray(is) && Array.isArray(now) && Array.isArray(was))
    return listWith(now, was, is) as FormAnswer
  const files = (answer: FormAnswer) => (answer as Checkup | null)?.fileList
  if (!files(is)) return is
  const fileList = listWith(files(now) ?? [], files(was) ?? [], files(is)!) as FormFile[]
  return { ...(is as Checkup), fileList }
}

/** The newest form with one's own changes. What had arrived already, though its answer got lost, isn't there twice. */
export function layOver(newest: Group[], given: Changes, isHistory = '0'): Group[] {
  const changes = deepClone(given)
  const form = deepClone(newest).filter((group) => !changes.removed.includes(groupKeyOf(group)))
  for (const group of form) {
    group.title = changes.titles[groupKeyOf(group)] ?? group.title
    for (const item of group.rightTaskItem) {
      const answered = changes.answers[item.uniqueValue]
      if (!answered) continue
      item.feedback = answerWith(item.feedback, answered)
      if (answered.task) item.task = answered.task
    }
  }
  for (const group of form) {
    const photos = changes.photos[groupKeyOf(group)]?.feedback as FormFile[] | undefined
    const there = group.rightTaskItem.filter(isForPhotos).flatMap(({ feedback }) => feedback as FormFile[])
    const fresh = photos && (listWith(there, [], photos).slice(there.length) as FormFile[])
    if (fresh?.length) addPhotos(form, group, fresh)
  }
  for (const copy of changes.copies) {
    const arrived = form.find(({ copyId }) => copyId && copyId === copy.copyId)
    if (!arrived) {
      form.push(numbered(copy, form))
      continue
    }
    arrived.title = copy.title
    const asked = arrived.rightTaskItem.length
    arrived.rightTaskItem.forEach((item, place) => {
      const mine = copy.rightTaskItem[place]
      if (mine?.type === item.type) Object.assign(item, { feedback: mine.feedback, task: mine.task })
    })
    // Photos that were taken since had no question there yet.
    const photos = copy.rightTaskItem.slice(asked).flatMap(filesOf)
    if (photos.length) addPhotos(form, arrived, photos)
  }
  showStored(itemsOf(form), isHistory === '1' ? '1' : '2')
  return form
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
