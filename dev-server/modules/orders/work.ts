/**
 * The kinds of work that orders consist of. Each is registered once, by the module that keeps its records:
 *
 *   kind(KIND.accept, {
 *     card: (order) => dataOf(order) && { taskName: '验收资料', taskTitle: '提交', taskDes: '' },
 *     required: () => ['list', 'feedback'],
 *     done: (order) => dataOf(order)!.items.every(isFilled),
 *   })
 *
 * The task list, its progress, the checks before the engineer's end and before the provider's feedback,
 * and the end itself answer from all of them.
 */
import type { CheckItem } from '../../../src/api/records/order'
import { KIND, type TaskCard, type TaskKind } from '../../../src/api/records/sop'
import type { Role, User } from '../../who'
import type { Order } from './model'

/**
 * Who waits for the work: "list", the order's progress; "end", the engineer, who is asked to do it before he
 * ends his work order; "feedback", the provider, who can't report the order done before.
 */
export type Waits = 'list' | 'end' | 'feedback'

interface Work {
  /** What the card in the task list says; nothing where the order has no such work. */
  card: (order: Order) => Omit<TaskCard, 'taskType' | 'isRequire' | 'isFinish' | 'isFinishFlag'> | undefined
  /** Who waits for it; nobody, where it can be done but needn't. */
  required: (order: Order) => Waits[]
  done: (order: Order) => boolean
  /** Who finds it among an order's tasks, if it isn't everybody. */
  seenBy?: (order: Order, user: User, role: Role) => boolean
  /** How much of it is done while the rest isn't, from 0 to 1, where it consists of parts. */
  share?: (order: Order) => number
}

const kinds = new Map<string, Work>()

/** One of the app's own kinds, or a new one whose page the app adds to its table. */
export function kind(taskType: TaskKind | (string & {}), work: Work): void {
  kinds.set(taskType, work)
}

/** In which order the cards stand: as the work is done. New kinds come last. */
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

/** Those that somebody can open. */
export const cardsFor = (order: Order, user: User, role: Role): TaskCard[] =>
  cardsOf(order).filter(({ taskType }) => kinds.get(taskType)?.seenBy?.(order, user, role) ?? true)

/** Finished share of the required work, step by step: exactly 1 at the end, and not before. */
export function speedOf(order: Order, cards = cardsOf(order)): number {
  const required = cards.filter((card) => card.isRequire)
  const done = required.filter((card) => card.isFinish).length
  if (done === required.length) return 1
  const begun = required
    .filter((card) => !card.isFinish)
    .reduce((sum, card) => sum + (kinds.get(card.taskType)?.share?.(order) ?? 0), 0)
  return Math.min((done + begun) / required.length, 0.99)
}

/** What both checks ask by a name of its own, and who asks it. */
const ITEMS = {
  ITEM_SCAN: { taskType: KIND.scan, name: '产品登记', asked: ['end', 'feedback'] },
  ITEM_WORK: { taskType: KIND.workList, name: '工量反馈', asked: ['end', 'feedback'] },
  ITEM_CHECK: { taskType: KIND.accept, name: '验收资料', asked: ['feedback'] },
} as const

/** What is asked before the engineer's end ("end") or the provider's feedback ("feedback"). */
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

/** The first reported problem closes what is asked of orders that have to report one. */
export function problemTold(order: Order): void {
  order.problem.told = true
}

/**
 * What still keeps an engineer from ending his work order, in words. Acceptance data are handed in with the end, but
 * where the engineer has to write them on site.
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
