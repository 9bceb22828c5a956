import { formatImageUrl } from '@/api/attachments'
import { getOverview, getPointList, getSopList } from '@/api/sop'
import { FEEDBACK, type PointList, type SopQuery, type SopTask, type TaskCard } from '@/api/records/sop'
import { fetchPoints } from '@/features/watermark'
import { stepsSeen } from '@/lib/orders/guide'
import { HOUR, now } from '@/lib/time'
import { fetchImage } from '@/platform/pictures/cache'
import { isFresh, keepCached, orCached } from '@/session/cache'
import { feedbackTypeOf } from './items'

/** Steps, and the time of the request: photos that were sent later aren't among them. */
export interface LoadedSteps {
  tasks: SopTask[]
  since: number
}

/** Loads steps. Without an answer, `show` gets the cached ones. */
export function loadSteps(query: SopQuery, show: (last: LoadedSteps) => boolean, quiet = false) {
  const since = now()
  return orCached(
    stepsSeen(query),
    async () => {
      const answer = await getSopList(query, { quiet })
      return { ...answer, data: { tasks: answer.data ?? [], since } }
    },
    show,
  )
}

export const pointsSeen = (taskNo: string): string => `points ${taskNo}`

/** Prefetches the steps of the next points, for a weak signal. */
export async function fetchNextPoints(taskNo: string, { list }: PointList): Promise<void> {
  const next = list.filter(({ finish }) => !finish).map(({ pointId }) => String(pointId))
  const names = list.map(({ pointId: id, pointName: name }) => ({ id: String(id), pointName: name }))
  await fetchPoints(taskNo, names, next.slice(0, 40))
  for (const orderPointId of next.slice(0, 15)) {
    const query = { taskNo, pointTaskType: '1', feedbackType: FEEDBACK.implement, orderPointId }
    if (isFresh(stepsSeen(query), HOUR)) continue
    const { ok } = await loadSteps(query, () => false, true)
    if (!ok) return
  }
}

async function fetchAllPoints(taskNo: string): Promise<void> {
  const ask = () => getPointList({ taskNo }, { quiet: true })
  const { ok, data } = await orCached(pointsSeen(taskNo), ask, () => false)
  if (ok) await fetchNextPoints(taskNo, data)
}

/** Loads the progress of an order's steps. */
export const loadOverview = (orderCode: string, workOrderCode?: string) =>
  getOverview({ orderCode, workOrderCode, type: workOrderCode ? 1 : 0 }, { quiet: true })
/** The cache key. Each work order of an order has an overview of its own. */
export const overviewSeen = (orderCode: string, workOrderCode = ''): string =>
  `overview ${orderCode} ${workOrderCode}`

/** Prefetches the sample photos of the steps. */
async function fetchSamples(tasks: readonly SopTask[]): Promise<void> {
  const codes = tasks.flatMap(({ itemList }) =>
    itemList.flatMap((item) => (item.picRequired ?? '').split(';')),
  )
  for (const code of new Set(codes.filter(Boolean))) {
    const { thumbUrl, url } = formatImageUrl(code)
    await fetchImage(thumbUrl)
    await fetchImage(url)
  }
}

/** Prefetches the steps of all tasks of an order, since there may be no signal at the site. */
export async function fetchSteps(
  taskNo: string,
  cards: readonly TaskCard[],
  workOrderCode?: string,
): Promise<void> {
  const tasks: SopTask[] = []
  for (const { taskType, pointTaskType, classicSteps } of cards) {
    if (pointTaskType === 1) await fetchAllPoints(taskNo).catch(() => {})
    const feedbackType = feedbackTypeOf(taskType)
    if (!feedbackType || pointTaskType === 1 || classicSteps) continue
    const answer = await loadSteps({ taskNo, feedbackType }, () => false, true).catch(() => undefined)
    tasks.push(...(answer?.data.tasks ?? []))
  }
  const overview = await orCached(
    overviewSeen(taskNo, workOrderCode),
    () => loadOverview(taskNo, workOrderCode),
    () => false,
  ).catch(() => undefined)
  // The guide of a step doesn't know from which work order it was opened.
  if (workOrderCode && overview?.ok) keepCached(overviewSeen(taskNo), overview.data)
  await fetchSamples(tasks)
}
