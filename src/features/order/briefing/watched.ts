import { trainingRecordSave } from '@/api/sop'
import type { NewTrainingRecord } from '@/api/records/sop'
import { storage } from '@/platform/storage'

const kept = () => storage.get('watchedBriefings') ?? {}

/** Whether this engineer has watched the briefing on this phone, whatever the server knows. */
export const hasWatched = (taskNo: string, engineerId: string): boolean =>
  kept()[taskNo]?.engineerId === engineerId

/** Tells the server how far a briefing was watched. An end that doesn't arrive is told again later. */
export async function saveTraining(record: NewTrainingRecord): Promise<void> {
  const { taskNo } = record
  const ended = String(record.playFinish) === '1'
  if (ended) storage.set('watchedBriefings', { ...kept(), [taskNo]: record })
  const answer = await trainingRecordSave(record, { quiet: true }).catch(() => undefined)
  if (!ended || !answer?.ok) return
  const { [taskNo]: _told, ...rest } = kept()
  storage.set('watchedBriefings', rest)
}

/** Before an order is looked at: the server may have missed the end of its briefing. */
export async function tellWatched(taskNo: string, engineerId: string): Promise<void> {
  if (hasWatched(taskNo, engineerId)) await saveTraining(kept()[taskNo]!)
}
