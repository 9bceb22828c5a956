import { endpoint } from './endpoint'
import { OGM_URL } from './env'

/** A use of the AI question page */
export const buralPoint = endpoint<unknown, { eventType: string; moduleType: number }>(
  'POST',
  OGM_URL + '/thirdpart/aiKnowledge/buralPoint',
  'any',
  {
    quiet: true,
  },
)
