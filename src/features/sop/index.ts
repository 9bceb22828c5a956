import { lend } from '@/lib/part'

export { fetchSteps } from './askSteps'
/** Asks why a step doesn't exist on this site. */
export const SopNoItemDialog = lend(() => import('./parts/SopNoItemDialog.vue'))
/** Tools at hand all over a page: `<ToolBox :tools="[{ name, icon, act }]" />`. */
export const ToolBox = lend(() => import('./parts/ToolBox.vue'))
/** "任务清单", with the photos that are on their way. */
export const OrderTasks = lend(() => import('./parts/TasksTab.vue'))
