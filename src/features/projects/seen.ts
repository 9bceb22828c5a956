import { getTaskByNetwork, getTaskOrderDetail } from '@/api/projects'
import { TASK_STATE, type TaskDetail } from '@/api/records/project'
import { keepSeen, orLastSeen } from '@/session/lastSeen'

/** Under which names the phone keeps what it has seen of projects: the same for all pages that show it. */
export const projectSeen = (networkNo: string) => `project ${networkNo}`
const taskSeen = (orderCode: string) => `projectTask ${orderCode}`

/** Asks for a task with its form; `show` is given what the phone knows of it where no answer comes. */
export const askTask = (orderCode: string, show: (last: TaskDetail) => boolean, quiet = false) =>
  orLastSeen(taskSeen(orderCode), () => getTaskOrderDetail({ orderCode }, { quiet }), show)

/** What he has just saved is what the phone shows next time. */
export const keepTask = (task: TaskDetail) => keepSeen(taskSeen(task.orderCode), task)

/** As many as the phone keeps without losing those that were looked at. */
const MOST = 20

/** Whoever works on a project may next stand where no signal is: the phone knows the forms of its open tasks by then. */
export async function fetchForms(networkNo: string): Promise<void> {
  const { ok, data } = await getTaskByNetwork(
    {
      networkNo,
      keyword: '',
      tabType: 'fpm',
      orderStatusList: [TASK_STATE.working, TASK_STATE.toSign],
      pageNum: 1,
      pageSize: MOST,
    },
    { quiet: true },
  )
  if (!ok) return
  for (const { orderCode } of data.list) await askTask(orderCode, () => false, true)
}
