/**
 * The kinds of tasks in an order. The module with the task's records registers it:
 *
 *   kind(KIND.accept, {
 *     card: (order) => dataOf(order) && { taskName: '验收资料', taskTitle: '提交', taskDes: '' },
 *     required: () => ['list', 'feedback'],
 *     done: (order) => dataOf(order)!.items.every(isFilled),
 *   })
 *
 * The task list, its progress, the checks before the end of a work order and before the provider's submission,
 * and the end itself are computed from all kinds.
 */
import type { CheckItem } from '../../../src/api/records/order'
import { KIND, type TaskCard, type TaskKind } from '../../../src/api/records/sop'
import type { Role, User } from '../../who'
import type { Order } from './model'

/**
 * What depends on the task: "list", the progress of the order; "end", the engineer's end of his work order; "feedback",
 * the provider's submission of the result.
 */
export type Waits = 'list' | 'end' | 'feedback'

interface Work {
  /** The card in the task list; undefined if the order has no such task. */
  card: (order: Order) => Omit<TaskCard, 'taskType' | 'isRequire' | 'isFinish' | 'isFinishFlag'> | undefined
  /** What depends on the task; an empty list if it is optional. */
  required: (order: Order) => Waits[]
  done: (order: Order) => boolean
  /** Who sees the task; by default everybody. */
  seenBy?: (order: Order, user: User, role: Role) => boolean
  /** The finished part of a task that has several steps, from 0 to 1. */
  share?: (order: Order) => number
}

const kinds = new Map<string, Work>()

/** Registers a kind of task: one of the app's own, or a new one whose page the app must know. */
export function kind(taskType: TaskKind | (string & {}), work: Work): void {
  kinds.set(taskType, work)
}

/** The order of the cards, which follows the work. New kinds come last. */
const ORDER: string[] = [
  KIND.scan,
  KIND.before,
  KIND.template,
  KIND.process,
  KIND.rectify,
  KIND.debug,
  KIND.draw,
  KIND.price,
  KIND.workList,
  KIND.accept,
]

/** The cards of the task list. */
export const cardsOf = (order: Order): TaskCard[] =>
  [...new Set([...ORDER, ...kinds.keys()])].flatMap((taskType) => {
    const work = kinds.get(taskType)
    const card = work?.card(order)
    if (!work || !card) return []
    const done = work.done(order)
    const isRequire = work.required(order).includes('list')
    return [{ taskType: taskType as TaskKind, isRequire, isFinish: done, isFinishFlag: done, ...card }]
  })

/** The cards that the user can open. */
export const cardsFor = (order: Order, user: User, role: Role): TaskCard[] =>
  cardsOf(order).filter(({ taskType }) => kinds.get(taskType)?.seenBy?.(order, user, role) ?? true)

/** The progress of the required tasks. It is exactly 1 when all are finished, and less before. */
export function speedOf(order: Order, cards = cardsOf(order)): number {
  const required = cards.filter((card) => card.isRequire)
  const done = required.filter((card) => card.isFinish).length
  if (done === required.length) return 1
  const begun = required
    .filter((card) => !card.isFinish)
    .reduce((sum, card) => sum + (kinds.get(card.taskType)?.share?.(order) ?? 0), 0)
  return Math.min((done + begun) / required.length, 0.99)
}

/** The items of the checks that have a name of their own, and the checks that contain them. */
const ITEMS = {
  ITEM_SCAN: { taskType: KIND.scan, name: '产品登记', asked: ['end', 'feedback'] },
  ITEM_WORK: { taskType: KIND.workList, name: '工量反馈', asked: ['end', 'feedback'] },
  ITEM_CHECK: { taskType: KIND.accept, name: '验收资料', asked: ['feedback'] },
} as const

/** The items of the check before the engineer's end ("end") or the provider's submission ("feedback"). */
export function checksOf(order: Order, who: 'end' | 'feedback'): CheckItem[] {
  const items = Object.entries(ITEMS).flatMap(([id, { taskType, name, asked }]): CheckItem[] => {
    const work = kinds.get(taskType)
    if (!(asked as readonly Waits[]).includes(who) || !work?.card(order)) return []
    const required = work.required(order).includes(who)
    return [{ id: id as CheckItem['id'], name, required, completed: work.done(order), message: '' }]
  })
  if (who === 'feedback' && order.openItem) {
    const { openItem: id } = order
    const name = id === 'ITEM_PROBLEM' ? '问题反馈' : ITEMS[id].name
    const open = { id, name, required: true, completed: false, message: '' }
    return [open, ...items.filter((item) => item.id !== id)]
  }
  const { required, told } = order.problem
  if (who === 'end' && required)
    items.unshift({ id: 'ITEM_PROBLEM', name: '问题反馈', required, completed: told, message: '' })
  return items
}

/** Marks the order's problem as reported, which the end of some orders requires. */
export function problemTold(order: Order): void {
  order.problem.told = true
}

/**
 * The tasks that must be finished before a work order can end, by name. Acceptance files are only among them if they
 * must be completed at the site.
 */
export function openWork(order: Order): string[] {
  const cards = cardsOf(order).filter(
    ({ taskType, isRequire, isFinish }) =>
      !isFinish &&
      (taskType === KIND.accept ? kinds.get(taskType)!.required(order).includes('end') : isRequire),
  )
  const asked = checksOf(order, 'end').filter((item) => item.required && !item.completed)
  return [...new Set([...cards.map((card) => card.taskName), ...asked.map((item) => item.name)])]
}
