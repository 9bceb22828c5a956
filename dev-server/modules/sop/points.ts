import { ORDER } from '../../../src/api/records/states'
import { TASK } from '../../../src/api/records/order'
import type { FormItem } from '../../../src/api/records/form'
import { FEEDBACK, type DeviceState, type PointRow, type PointTask } from '../../../src/api/records/sop'
import { refuse } from '../../on'
import { collection } from '../../store'
import { orders, stateName, type Order } from '../orders/model'
import { wasThere, workOrdersOf } from '../workorders/model'
import {
  checkOf,
  hasAnswer,
  isDone,
  addSteps,
  removeTasks,
  stepsOf,
  type StepPlan,
  type Steps,
  type TaskPlan,
} from './model'

/** A point of an order: a place, device or vehicle at which the same steps are done. */
export interface Point {
  id: string
  orderCode: string
  pointName: string
  /** Added on a phone. Points of the maker can't be changed there. */
  added: boolean
  /** The form with its answers as a JSON text; empty if there is none. */
  form: string
  formState: PointRow['interfaceStatue']
  /** What is wrong with the answers. */
  complaint: string
  /** The last report of its device; the number of reports follows. */
  device: DeviceState | null
  reports: number
}

/** How the points of an order are set up. */
interface Layout {
  id: string
  /** The order's word for a point. */
  word: string
  vehicles: boolean
  form: string
  plan: TaskPlan[]
}

export const points = collection<Point>('sitePoints')
const layouts = collection<Layout>('pointLayouts')

export const wordOf = (orderCode: string) => layouts.get(orderCode)?.word ?? ''

interface ByPoints {
  word?: string
  vehicles?: boolean
  form?: FormItem[]
  names: string[]
  /** The steps at each point, if they differ from the order's own. */
  plan?: TaskPlan[]
}

/** Divides the work of an order into points, each with all steps. */
export function splitByPoints(
  order: Order,
  { word = '点位', vehicles = false, form, names, plan }: ByPoints,
): Point[] {
  const { orderCode } = order
  const steps = stepsOf(orderCode, FEEDBACK.implement)
  layouts.add({
    id: orderCode,
    word,
    vehicles,
    form: form ? JSON.stringify(form) : '',
    plan: plan ?? steps.map(({ name, items }) => ({ name, steps: items.map(planOf) })),
  })
  removeTasks(steps)
  return names.map((name) => lay(order, name, false))
}

const planOf = ({ name, explain, evidence, required, samples }: StepPlan): StepPlan => ({
  name,
  explain,
  evidence,
  required,
  samples: [...samples],
})

function lay(order: Order, pointName: string, added: boolean): Point {
  const { orderCode } = order
  const { form, plan } = layouts.get(orderCode) ?? refuse('该订单没有点位清单')
  const point = points.add({
    orderCode,
    pointName,
    added,
    form,
    formState: '',
    complaint: '',
    device: null,
    reports: 0,
  } as unknown as Point)
  addSteps(order, FEEDBACK.implement, plan, point.id)
  return point
}

// ---- Changes by the team ----

const OPEN: number[] = [ORDER.toVisit, ORDER.working, ORDER.rectifying, ORDER.toFeedback]
const LONGEST = 10

function checkChangeable(orderCode: string): Order {
  const order = orders.get(orderCode) ?? refuse('订单不存在')
  if (!OPEN.includes(order.orderStatus)) refuse(`订单${stateName(order)}，不能再修改点位`)
  if (order.taskType === TASK.install && workOrdersOf(orderCode).some((work) => work.qualityInspection))
    refuse('已提交完工质检，不能再修改点位')
  return order
}

function checkName(name: string): string {
  if (!name.trim()) refuse('输入内容不能为空！')
  if (name.length > LONGEST) refuse('最多10个字符，请检查！')
  return name.trim()
}

export function addPoints(orderCode: string, names: string[]): void {
  const order = checkChangeable(orderCode)
  const given = names.filter((name) => name.trim()).map(checkName)
  if (!given.length) refuse('输入内容不能为空！')
  for (const name of given) lay(order, name, true)
}

export const pointOf = (id: unknown): Point => points.get(String(id)) ?? refuse('该点位已被删除')

function checkOwn(point: Point): void {
  checkChangeable(point.orderCode)
  if (!point.added) refuse('澜图添加的点位不能修改')
  if (point.formState === '1') refuse('基本信息已通过，不能再修改')
}

export function renamePoint(point: Point, name: string): void {
  checkOwn(point)
  point.pointName = checkName(name)
}

/** Deletes a point with its steps and photos. */
export function removePoint(point: Point): void {
  checkOwn(point)
  removeTasks(stepsOf(point.orderCode, undefined, point.id))
  points.remove(point.id)
}

// ---- The form of a point ----

const FRAME = '车架号'

/** The frame number, which identifies a vehicle. */
export const frameNumber = ({ form }: Pick<Point, 'form'>): string => {
  const items = form ? (JSON.parse(form) as FormItem[]) : []
  return String(items.findLast(({ title }) => title === FRAME)?.feedback ?? '').trim()
}

function complaintOf(point: Point): string {
  if (!layouts.get(point.orderCode)?.vehicles) return ''
  const frame = frameNumber(point)
  if (!/^[0-9a-z]{17}$/i.test(frame)) return `车架号应为17位字母或数字，当前为${frame.length}位`
  const other = points.find(
    (one) =>
      one.id !== point.id && one.formState === '1' && frameNumber(one).toUpperCase() === frame.toUpperCase(),
  )
  return other ? `车架号已登记在“${other.pointName}”，请核对` : ''
}

/** Saves the answers of a point. With `handedIn` they are submitted, and then accepted or returned with a complaint. */
export function fillForm(point: Point, form: string, handedIn: boolean, userId: string): void {
  if (!wasThere(point.orderCode, userId)) checkChangeable(point.orderCode)
  if (!point.form) refuse('该点位没有需要填写的基本信息')
  if (!handedIn && point.formState === '1') refuse('基本信息已通过，请直接提交')
  point.form = form
  if (!handedIn) return
  point.complaint = complaintOf(point)
  point.formState = point.complaint ? '0' : '1'
}

// ---- Data for the lists ----

/** A required step without photos. */
const isOpen = (item: Steps['items'][number]) => item.required && !hasAnswer(item)

const taskRow = ({ id, name, items }: Steps): PointTask => ({
  taskId: id,
  taskName: name,
  itemSize: items.length,
  requiredItemSize: items.filter((item) => item.required).length,
  notFinishItemSize: items.filter(isOpen).length,
})

export interface PointSteps {
  point: Point
  tasks: Steps[]
}

/** The points of an order with their steps. */
export function pointsOf(orderCode: string, pointId?: string): PointSteps[] {
  const tasks = new Map<string, Steps[]>()
  for (const task of stepsOf(orderCode, undefined, pointId))
    tasks.set(task.pointId, [...(tasks.get(task.pointId) ?? []), task])
  return points
    .filter((one) => one.orderCode === orderCode && (!pointId || one.id === pointId))
    .map((point) => ({ point, tasks: tasks.get(point.id) ?? [] }))
}

export const progressOf = ({ point, tasks }: PointSteps) => ({
  pointId: point.id,
  pointName: point.pointName,
  unFinishItemNum: tasks.flatMap(({ items }) => items.filter(isOpen)).length,
  itemList: tasks.map(taskRow),
})

export function pointRow(one: PointSteps): PointRow {
  const { point, tasks } = one
  const checks = tasks.flatMap(({ items }) => items.flatMap((item) => item.results.map(checkOf)))
  const count = (which: 'retakeNum' | 'waitReviewNum') => checks.filter((check) => check[which]).length
  return {
    ...progressOf(one),
    pointType: point.added ? '1' : '0',
    finish: tasks.every(isDone),
    ...(point.form && { templateInfo: point.form }),
    interfaceStatue: point.formState,
    interfaceErrorResult: point.complaint,
    recordCount: point.reports,
    autoQualityState: String(point.device?.autoQualityState ?? ''),
    dstProject: !!layouts.get(point.orderCode)?.vehicles,
    retakeNum: count('retakeNum'),
    waitReviewNum: count('waitReviewNum'),
  }
}
