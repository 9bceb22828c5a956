import type { TrainingRecord } from '../../../src/api/records/sop'
import { collection } from '../../store'

/** How far each engineer has watched the briefing, by work order. */
const trainings = collection<TrainingRecord & { id: string }>('trainings')

const idOf = (taskNo: string, engineerId: string) => `${taskNo} ${engineerId}`

export function trainingOf(taskNo: string, engineerId: string): TrainingRecord | null {
  const one = trainings.get(idOf(taskNo, engineerId))
  return one ? { playTime: one.playTime, playFinish: one.playFinish } : null
}

/** Once it was watched to the end, it stays finished, even if it is played again. */
export function saveTraining(taskNo: string, engineerId: string, playTime: number, finished: boolean): void {
  const before = trainingOf(taskNo, engineerId)
  trainings.add({
    id: idOf(taskNo, engineerId),
    playTime: Math.max(0, playTime || 0),
    playFinish: finished || before?.playFinish === '1' ? '1' : '0',
  })
}
