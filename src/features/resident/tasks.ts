import { TASK, TASK_TEXTS, type SiteTask, type TaskCode } from '@/api/records/resident'

export const stateIs = ({ taskState }: Pick<SiteTask, 'taskState'>, code: TaskCode) =>
  taskState === TASK_TEXTS[code]

/** The colour of a task's urgency. */
export const toneOfUrgency = (urgency: string) => ({ 高: 'danger', 中: 'warning' })[urgency] ?? 'success'

/** The filter for the list, from the page's query: 1 to be signed, 2 in progress, 3 done; anything else means all. */
export const codeOf = (type?: string): TaskCode | '' =>
  [TASK.toSign, TASK.inProcess, TASK.done][Number.parseInt(type ?? '', 10) - 1] ?? ''
