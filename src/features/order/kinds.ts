import { shallowReactive, type Component } from 'vue'
import type { TaskCard } from '@/api/records/sop'
import { siteKept } from '@/platform/ahead'
import type { QueryOf } from '@/platform/pages'
import { registered } from '@/session'
import type { IconName } from '@/ui/icons'
import type { OpenOrder } from './workOrder'
import type { ShownOrder } from './shown'

/** What an order's pages do with one kind of task. A kind without a page of its own only shows in the task list. */
export interface TaskPage {
  /** Called by a tap on the task's card on a work order's page. */
  work?: (order: OpenOrder, card: TaskCard) => unknown
  /** The same on the service order's page. */
  service?: (order: ShownOrder, card: TaskCard) => unknown
  desk?: DeskStep
  /** Prefetches what the task's page needs, since there may be no signal at the site. */
  ahead?: (order: ShownOrder, card: TaskCard) => unknown
}

/** The task's step on the work desk. */
interface DeskStep {
  /** The text of the step's tab. */
  title: string
  /** The component of the step. */
  screen?: Component
  /** The props of the screen, made from the query of the work desk. */
  given?: (desk: QueryOf<'pages/page/suborder/sop2.0/workDesk'>) => Record<string, unknown>
}

/** A tool for the work at the site, in the order's grid of tools. */
export interface OrderTool {
  name: string
  icon: IconName
  /** Whether this order has the tool; by default every order has it. */
  offered?: (order: ShownOrder) => boolean
  open: (order: ShownOrder) => unknown
}

/**
 * What a feature adds to orders. Its `boot.ts` names the module, `tasks.ts`, which exports what each kind of task does,
 * and more tools:
 *
 *     export default { [KIND.accept]: { work: (order) => open('pages/…', { … }) } } satisfies TaskPages
 *     export const tools: OrderTool[] = [{ name: '项目报价', icon: 'quote', open: openQuotation }]
 */
export type TaskPages = Partial<Record<string, TaskPage>>

const pages = shallowReactive(new Map<string, TaskPage>())
export const addedTools: OrderTool[] = shallowReactive([])

/** Registers what the features' `tasks.ts` modules export. */
function takeTasks(modules: object[]): void {
  for (const brought of modules as { default?: TaskPages; tools?: OrderTool[] }[]) {
    for (const [kind, page] of Object.entries(brought.default ?? {})) pages.set(kind, page!)
    addedTools.push(...(brought.tools ?? []))
  }
}

let loading: Promise<void> | undefined

async function loadAll(): Promise<void> {
  const tasks = registered('tasks')
  if (!tasks.length) throw new Error('No feature has registered its tasks yet')
  takeTasks(await Promise.all(tasks.map((load) => load())))
}

/** Loads the features' `tasks.ts` modules. Answers whether all are loaded; if not, the next call tries again. */
export const loadTasks = (): Promise<boolean> =>
  (loading ??= loadAll()).then(
    () => true,
    () => {
      loading = undefined
      return false
    },
  )

// Loaded early, since there may be no network when the user taps a task.
void siteKept.then(loadTasks)

/** What an order's pages do with this kind of task. */
export const pageOf = (taskType: string): TaskPage => pages.get(taskType) ?? {}

/** Prefetches what the pages of an order's tasks need. */
export async function fetchTasks(order: ShownOrder): Promise<void> {
  if (!(await loadTasks())) return
  for (const card of order.taskDetailedArray) await pageOf(card.taskType).ahead?.(order, card)
}
