import { TASK, TASK_TEXTS, type SiteTask, type TaskCode } from '@/api/records/resident'

export const stateIs = ({ taskState }: Pick<SiteTask, 'taskState'>, code: TaskCode) =>
  taskState === TASK_TEXTS[code]

/** The colour of a task's urgency. */
export const toneOfUrgency = (urgency: string) => ({ 高: 'danger', 中: 'warning' })[urgency] ?? 'success'

/** The filter that an opener names: 1 to be signed, 2 in process, 3 done; all for anything else. */
export const codeOf = (type?: string): TaskCode | '' =>
  [TASK.toSign, TASK.inProcess, TASK.done][Number.parseInt(type ?? '', 10) - 1] ?? ''
