import { lend } from '@/lib/part'

export { fetchSteps } from './askSteps'
/** The steps of tasks as the execution guide takes them. */
export { guideItemsOf } from './items'

/** Asks why a step doesn't exist on this site. */
export const SopNoItemDialog = lend(() => import('./parts/SopNoItemDialog.vue'))
/** The steps as tabs, one beside the other. */
export const SopTaskList = lend(() => import('./parts/SopTaskList.vue'))
/** Tools at hand all over a page: `<ToolBox :tools="[{ name, icon, act }]" />`. */
export const ToolBox = lend(() => import('./parts/ToolBox.vue'))
/** An order's task list as cards, with what has been photographed. */
export const TaskDetailedList = lend(() => import('./parts/TaskDetailedList.vue'))
