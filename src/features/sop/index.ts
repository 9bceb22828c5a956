import { lazyComponent } from '@/lib/lazyComponent'

export { fetchSteps } from './loadSteps'
/** Asks why a step isn't needed at this site. */
export const SopNoItemDialog = lazyComponent(() => import('./parts/SopNoItemDialog.vue'))
/** A floating button that opens a panel of tools: `<ToolBox :tools="[{ name, icon, act }]" />`. */
export const ToolBox = lazyComponent(() => import('./parts/ToolBox.vue'))
/** "任务清单", with the photos that haven't been sent yet. */
export const OrderTasks = lazyComponent(() => import('./parts/TasksTab.vue'))
