import { trainingRecordSave } from '@/api/sop'
import type { NewTrainingRecord } from '@/api/records/sop'
import { storage } from '@/platform/storage'

const kept = () => storage.get('watchedBriefings') ?? {}

/** Whether this engineer has watched the briefing on this phone, even if the server doesn't know it yet. */
export const hasWatched = (taskNo: string, engineerId: string): boolean =>
  kept()[taskNo]?.engineerId === engineerId

/** Reports to the server how far a briefing was watched. If the report of its end fails, it is sent again later. */
export async function saveTraining(record: NewTrainingRecord): Promise<void> {
  const { taskNo } = record
  const ended = String(record.playFinish) === '1'
  if (ended) storage.set('watchedBriefings', { ...kept(), [taskNo]: record })
  const answer = await trainingRecordSave(record, { quiet: true }).catch(() => undefined)
  if (!ended || !answer?.ok) return
  const { [taskNo]: _told, ...rest } = kept()
  storage.set('watchedBriefings', rest)
}

/**
 * Reports again that a briefing was watched to the end, in case the server missed it. Call it before loading an order.
 */
export async function tellWatched(taskNo: string, engineerId: string): Promise<void> {
  if (hasWatched(taskNo, engineerId)) await saveTraining(kept()[taskNo]!)
}
