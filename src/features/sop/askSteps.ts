import { getSopList } from '@/api/sop'
import type { SopQuery, SopTask, TaskCard } from '@/api/records/sop'
import { now } from '@/lib/time'
import { orLastSeen } from '@/session/lastSeen'
import { feedbackTypeOf } from './items'

/** Steps with the moment when they were asked for: photos that arrived later aren't among them yet. */
export interface AskedSteps {
  tasks: SopTask[]
  since: number
}

/** Asks for steps; `show` is given what the phone knows of them where no answer comes. */
export function askSteps(query: SopQuery, show: (last: AskedSteps) => boolean, quiet = false) {
  const since = now()
  return orLastSeen(
    `steps ${JSON.stringify(query)}`,
    async () => {
      const answer = await getSopList(query, { quiet })
      return { ...answer, data: { tasks: answer.data ?? [], since } }
    },
    show,
  )
}

/** Whoever is at work may next stand where no signal is: the phone knows the steps of all his tasks by then. */
export async function fetchSteps(taskNo: string, cards: readonly TaskCard[]): Promise<void> {
  for (const { taskType, pointTaskType, classicSteps } of cards) {
    const feedbackType = feedbackTypeOf(taskType)
    if (!feedbackType || pointTaskType === 1 || classicSteps) continue
    await askSteps({ taskNo, feedbackType }, () => false, true).catch(() => {})
  }
}
