import type { QualityResult } from '@/api/records/attendance'
import { EXIT_CHECK, type ExitCheckState } from '@/api/records/states'

/**
 * The state of an exit check, as its page shows it. "silent": no inspector has come; "unknown": the server hasn't
 * answered yet.
 */
export type Standing = 'waiting' | 'silent' | 'checking' | 'passed' | 'failed' | 'unknown'

/** The maximum time to wait for an inspector, in seconds. */
const PATIENCE = 30 * 60

const STANDINGS: Record<ExitCheckState, Standing> = {
  [EXIT_CHECK.waitsByPhone]: 'waiting',
  [EXIT_CHECK.waitsByVideo]: 'waiting',
  [EXIT_CHECK.silent]: 'silent',
  [EXIT_CHECK.running]: 'checking',
  [EXIT_CHECK.passed]: 'passed',
  [EXIT_CHECK.failed]: 'failed',
}
export const standingOf = (state?: ExitCheckState): Standing => (state && STANDINGS[state]) ?? 'unknown'

export interface Look {
  standing: Standing
  /** The duration so far; while the engineer waits for an inspector, the remaining waiting time. */
  seconds: number
  /** The progress in per cent: a check takes 30 minutes at most. 100 when it has ended. */
  share: number
}

/** Converts "2027-01-05 09:30:00" to seconds. */
const secondsOf = (time: string) => Math.floor(Date.parse(time.replace(' ', 'T')) / 1000)

/** Calculated from the server's times, so that it is correct after any time in the background. */
export function lookOf(
  { leaveQualityState, leaveQualityTriggerTime, leaveQualityStartTime, leaveQualityEndTime }: QualityResult,
  time: number,
): Look {
  const now = Math.floor(time / 1000)
  if (!leaveQualityStartTime) {
    const left = PATIENCE - Math.max(0, now - secondsOf(leaveQualityTriggerTime))
    return left > 0
      ? { standing: 'waiting', seconds: left, share: 0 }
      : { standing: 'silent', seconds: 0, share: 100 }
  }
  const end = leaveQualityEndTime ? secondsOf(leaveQualityEndTime) : now
  const seconds = Math.max(0, end - secondsOf(leaveQualityStartTime))
  const judged = standingOf(leaveQualityState)
  const ended = !!leaveQualityEndTime && (judged === 'passed' || judged === 'failed')
  const share = ended ? 100 : Math.min(100, Math.floor((seconds / PATIENCE) * 100))
  return { standing: ended ? judged : 'checking', seconds, share }
}
