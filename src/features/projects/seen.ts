import { getTaskByNetwork, getTaskOrderDetail } from '@/api/projects'
import { TASK_STATE, type TaskDetail } from '@/api/records/project'
import { keepCached, orCached } from '@/session/cache'

/** The cache keys of projects, shared by all pages that show the same data. */
export const projectSeen = (networkNo: string) => `project ${networkNo}`
const taskSeen = (orderCode: string) => `projectTask ${orderCode}`

/** Loads a task with its form. Without an answer, `show` gets the cached one. */
export const loadTask = (orderCode: string, show: (last: TaskDetail) => boolean, quiet = false) =>
  orCached(taskSeen(orderCode), () => getTaskOrderDetail({ orderCode }, { quiet }), show)

/** Caches what the user has just saved. */
export const keepTask = (task: TaskDetail) => keepCached(taskSeen(task.orderCode), task)

/** The cache has limited space, so more tasks would push out those that the user has opened. */
const MOST = 20

/** Prefetches the forms of a project's open tasks, since there may be no signal at the site. */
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
  for (const { orderCode } of data.list) await loadTask(orderCode, () => false, true)
}
