/*
 * Tries the countdown at its edges: after 58 seconds, 59 - 58 = 1 already counts as 0.
 */
import { expect, test } from 'vitest'
import { secondsToResend } from './resend'

test.each([
  ['at once', 0, 59],
  ['the last moment', 57_999, 2],
  ['time is up', 58_000, 0],
  ['much later', 86_400_000, 0],
  ['the clock was set back', -3_600_000, 0],
])('another code: %s', (_, passed, left) => expect(secondsToResend(1e12, 1e12 + passed)).toBe(left))
