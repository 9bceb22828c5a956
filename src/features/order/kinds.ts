import { shallowReactive, type Component } from 'vue'
import type { TaskCard } from '@/api/records/sop'
import type { QueryOf } from '@/platform/pages'
import { hung } from '@/session'
import type { IconName } from '@/ui/icons'
import type { OpenOrder } from './workOrder'
import type { ShownOrder } from './shown'

/** What an order's pages do with one kind of task; a kind without a page of its own only stands in the list. */
export interface TaskPage {
  /** A tap on its card on a work order's page. */
  work?: (order: OpenOrder, card: TaskCard) => unknown
  /** The same on the service order's own page. */
  service?: (order: ShownOrder, card: TaskCard) => unknown
  desk?: DeskStep
  /** Fetches what the page needs: the user is at work, and may next stand where no signal is. */
  ahead?: (order: ShownOrder, card: TaskCard) => unknown
}

/** Its step on the work desk. */
interface DeskStep {
  /** On the step's tab. */
  title: string
  /** The step's screen. */
  screen?: Component
  /** What the screen is given, from what the desk was given. */
  given?: (desk: QueryOf<'pages/page/suborder/sop2.0/workDesk'>) => Record<string, unknown>
}

/** Something that helps at the site, in the grid of tools. */
export interface OrderTool {
  name: string
  icon: IconName
  /** Without it, every order has the tool. */
  offered?: (order: ShownOrder) => boolean
  open: (order: ShownOrder) => unknown
}

/**
 * What a feature brings for orders, as its `tasks.ts`, which its `boot.ts` names: by the kind of task what is done with
 * it, and what it adds to the grid of tools.
 *
 *     export default { [KIND.accept]: { work: (order) => open('pages/…', { … }) } } satisfies TaskPages
 *     export const tools: OrderTool[] = [{ name: '项目报价', icon: 'quote', open: openQuotation }]
 */
export type TaskPages = Partial<Record<string, TaskPage>>

const pages = shallowReactive(new Map<string, TaskPage>())
export const addedTools: OrderTool[] = shallowReactive([])

/** Takes in what features bring: the modules of their `tasks.ts`. */
export function takeTasks(modules: object[]): void {
  for (const brought of modules as { default?: TaskPages; tools?: OrderTool[] }[]) {
    for (const [kind, page] of Object.entries(brought.default ?? {})) pages.set(kind, page!)
    addedTools.push(...(brought.tools ?? []))
  }
}

let loading: Promise<void> | undefined

/** Answers whether it is known what each kind of task opens. What couldn't be had is asked for again by the next caller. */
export const loadTasks = (): Promise<boolean> =>
  (loading ??= Promise.all(hung('tasks').map((load) => load())).then(takeTasks)).then(
    () => true,
    () => {
      loading = undefined
      return false
    },
  )

// Whoever shows an order will want it, and a moment later there may be no network.
void loadTasks()

/** What is done with a kind of task. */
export const pageOf = (taskType: string): TaskPage => pages.get(taskType) ?? {}

/** Fetches what the pages of an order's tasks need. */
export async function fetchTasks(order: ShownOrder): Promise<void> {
  if (!(await loadTasks())) return
  for (const card of order.taskDetailedArray) await pageOf(card.taskType).ahead?.(order, card)
}
