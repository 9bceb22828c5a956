import type { Component } from 'vue'
import type { TaskCard } from '@/api/records/sop'
import type { QueryOf } from '@/platform/pages'
import type { IconName } from '@/ui/icons'
import type { OpenOrder } from './order'
import type { ShownOrder } from './shown'

/** What an order's pages do with one kind of task; a kind without a page of its own only stands in the list. */
export interface TaskPage {
  /** A tap on its card on a work order's page. */
  work?: (order: OpenOrder, card: TaskCard) => unknown
  /** The same on the service order's own page. */
  service?: (order: ShownOrder, card: TaskCard) => unknown
  desk?: DeskStep
}

/** Its step on the work desk. */
export interface DeskStep {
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

type Added = Omit<TaskPage, 'desk'> & { desk?: Partial<DeskStep> }

export const addedPages = new Map<string, Added>()
export const addedTools: OrderTool[] = []

/**
 * Adds a kind of task, or a column to one of those that stand, from the `boot.ts` of the feature that has its page:
 *
 *   start: () => taskPage(KIND.accept, { desk: { screen: AcceptanceData } })
 */
export function taskPage(taskType: string, page: Added): void {
  addedPages.set(taskType, { ...addedPages.get(taskType), ...page })
}

/** Adds a tool, in the same way. */
export function orderTool(tool: OrderTool): void {
  addedTools.push(tool)
}
