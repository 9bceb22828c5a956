import { ORDER } from '../../../src/api/records/states'
import { FEEDBACK, type FeedbackType, type SopFile } from '../../../src/api/records/sop'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import { orders, stateName, type Order } from '../orders/model'
import { wasThere } from '../workorders/model'

/** A step in a template. */
export interface StepPlan {
  name: string
  /** As HTML. */
  explain: string
  /** "0" nothing, "1" photos, "2" films, "3" both. */
  evidence: '0' | '1' | '2' | '3'
  required: boolean
  /** File codes. */
  samples: string[]
}

export interface TaskPlan {
  name: string
  steps: StepPlan[]
}

/** The steps of an order. They are copied from the template, once for each point if the order has points. */
export interface SopTaskRecord {
  id: string
  orderCode: string
  /** Empty for the acceptance files, which are only shown together with a rectification. */
  feedbackType: FeedbackType | ''
  /** Empty if the order has no points. */
  pointId: string
  name: string
}

export interface SopItemRecord extends StepPlan {
  id: string
  taskId: string
  orderCode: string
  notApplicable: { reason: string; remark: string; userName: string; time: number } | null
}

/** A photo or film for a step. */
export interface SopResult {
  id: string
  itemId: string
  taskId: string
  pointId: string
  orderCode: string
  attachCode: string
  userId: string
  time: number
  /** The result of the photo check when it is finished; null if the order has none. */
  verdict: Verdict | null
  /** The user has read that the photo must be taken again or reviewed. */
  told: boolean
}

export interface Verdict {
  result: 1 | 2 | 3
  questionType: string
  questionDes: string
  handleInformation: string
}

const sopTasks = collection<SopTaskRecord>('sopTasks')
export const sopItems = collection<SopItemRecord>('sopItems')
export const sopResults = collection<SopResult>('sopResults')

const MOST_FILES = 200
/** The duration of the photo check. */
const CHECK_TIME = 4000

export function addSteps(
  { orderCode }: Order,
  feedbackType: SopTaskRecord['feedbackType'],
  plan: TaskPlan[],
  pointId = '',
): SopItemRecord[] {
  return plan.flatMap(({ name, steps }) => {
    const task = sopTasks.add({ orderCode, feedbackType, pointId, name } as SopTaskRecord)
    return steps.map((step) =>
      sopItems.add({ ...step, taskId: task.id, orderCode, notApplicable: null } as SopItemRecord),
    )
  })
}

/** Deletes tasks with their steps and photos. */
export function removeTasks(tasks: Steps[]): void {
  for (const task of tasks) {
    for (const item of task.items) {
      for (const result of item.results) sopResults.remove(result.id)
      sopItems.remove(item.id)
    }
    sopTasks.remove(task.id)
  }
}

export interface Steps extends SopTaskRecord {
  items: (SopItemRecord & { results: SopResult[] })[]
}

function group<T>(all: T[], by: (one: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>()
  for (const one of all) {
    const there = groups.get(by(one))
    if (there) there.push(one)
    else groups.set(by(one), [one])
  }
  return groups
}

/** Which tasks belong to each value of the request. */
const isAsked = (type: SopTaskRecord['feedbackType'], asked: string | undefined) =>
  asked === undefined ? type !== '' : asked ? type === asked : !type || type === FEEDBACK.rectify

/**
 * The steps of an order with their photos, in the order of the template. Without a `feedbackType`, all except the
 * acceptance files.
 */
export function stepsOf(orderCode: string, feedbackType?: string, pointId?: string): Steps[] {
  const results = group(
    sopResults.filter((one) => one.orderCode === orderCode),
    (one) => one.itemId,
  )
  const items = group(
    sopItems.filter((one) => one.orderCode === orderCode),
    (one) => one.taskId,
  )
  return sopTasks
    .filter(
      (task) =>
        task.orderCode === orderCode &&
        isAsked(task.feedbackType, feedbackType) &&
        (!pointId || task.pointId === pointId),
    )
    .map((task) => ({
      ...task,
      items: (items.get(task.id) ?? []).map((item) => ({ ...item, results: results.get(item.id) ?? [] })),
    }))
}

export const hasAnswer = (item: Steps['items'][number]) => !!item.notApplicable || item.results.length > 0
/** Every step that requires photos has them, or is marked as not needed. */
export const isDone = (task: Steps) => task.items.every((item) => !item.required || hasAnswer(item))

/** The present state of a photo's check. */
export function checkOf(result: SopResult): Pick<SopFile, 'initialResult' | 'retakeNum' | 'waitReviewNum'> {
  const initialResult = !result.verdict ? null : now() < result.time + CHECK_TIME ? 0 : result.verdict.result
  return {
    initialResult,
    retakeNum: initialResult === 2 ? 1 : 0,
    waitReviewNum: initialResult === 3 ? 1 : 0,
  }
}

/** Photos can be changed from the first sign-in until the result is submitted. */
export function checkEditable(orderCode: string): Order {
  const order = orders.get(orderCode) ?? refuse('订单不存在')
  if (order.orderStatus === ORDER.toVisit) refuse('请先签到')
  const open: number[] = [ORDER.working, ORDER.rectifying, ORDER.toFeedback]
  if (!open.includes(order.orderStatus)) refuse(`订单${stateName(order)}，不能再修改现场资料`)
  return order
}

const itemOf = (itemId: string) => sopItems.get(itemId) ?? refuse('该工序已不存在')

/** Adds a stored file to a step. Adding the same file again changes nothing. */
export function addResult(
  itemId: string,
  attachCode: string,
  userId: string,
  judge: () => Verdict,
): { result: SopResult; fresh: boolean } {
  const item = itemOf(itemId)
  const { orderCode } = item
  if (!wasThere(orderCode, userId)) checkEditable(orderCode)
  const before = sopResults.find((one) => one.attachCode === attachCode)
  if (before?.itemId === item.id) return { result: before, fresh: false }
  if (before) refuse('该照片已用于其他工序')
  if (item.notApplicable) refuse('该工序已标记为无此项内容，恢复后才能上传')
  if (item.evidence === '0') refuse('该工序无需上传')
  if (sopResults.filter((one) => one.itemId === item.id).length >= MOST_FILES)
    refuse(`每个工序最多上传${MOST_FILES}个文件`)
  const task = sopTasks.get(item.taskId)!
  const isVideo = attachCode.startsWith('video_cover_')
  const result = sopResults.add({
    itemId: item.id,
    taskId: task.id,
    pointId: task.pointId,
    orderCode,
    attachCode,
    userId,
    time: now(),
    verdict: orders.get(orderCode)!.checksPhotos && !isVideo ? judge() : null,
    told: false,
  } as SopResult)
  return { result, fresh: true }
}

export function removeResult(id: string): void {
  const result = sopResults.get(id)
  if (!result) return
  checkEditable(result.orderCode)
  sopResults.remove(id)
}

/** "无此项内容": marks a step as not needed at this site, and deletes its photos. */
export function markNotApplicable(itemId: string, reason: string, remark: string, userName: string): void {
  const item = itemOf(itemId)
  checkEditable(item.orderCode)
  if (item.required) refuse('该工序为必做工序，不能标记为无此项内容')
  if (!reason) refuse('请选择原因')
  if (reason === '其他' && !remark.trim()) refuse('请填写补充说明')
  for (const result of sopResults.filter((one) => one.itemId === item.id)) sopResults.remove(result.id)
  item.notApplicable = { reason, remark, userName, time: now() }
}

export function markApplicable(itemId: string): void {
  const item = itemOf(itemId)
  checkEditable(item.orderCode)
  item.notApplicable = null
}
