/*
 * Runs `lookOf` on server results at fixed times and compares the standing and the formatted
 * duration.
 */
import { duringStr } from '@/lib/duration'
import { expect, test } from 'vitest'
import type { ExitCheckState } from '@/api/records/states'
import { lookOf } from './look'

/**
 * Without a zone the time is parsed as local, as in `lookOf`, so the differences don't depend on
 * the machine's zone.
 */
const at = (time: string) => Date.parse(`2027-01-05T${time}`)
/**
 * An omitted start or end stays an empty string, which `lookOf` takes as not begun or not ended.
 */
const result = (state: ExitCheckState, trigger: string, start = '', end = '') => ({
  leaveCheckType: '1',
  currentHandler: '',
  orderQualityHandler: '',
  orderQualityPhone: '',
  workOrderCode: '',
  leaveQualityState: state,
  leaveQualityTriggerTime: `2027-01-05 ${trigger}`,
  leaveQualityStartTime: start && `2027-01-05 ${start}`,
  leaveQualityEndTime: end && `2027-01-05 ${end}`,
})

// Before a start time exists, the remainder of 1800 seconds is shown: at 09:29:50, 1790 have
// passed and 10 are left.
test.each([
  ['waiting for an inspector', result('3', '09:00:00'), '09:29:50', 'waiting', '00:00:10'],
  [
    'no inspector came within 30 minutes, though the state is still "waiting"',
    result('3', '09:00:00'),
    '09:30:00',
    'silent',
    '00:00:00',
  ],
  ["the phone's clock is behind", result('3', '09:00:00'), '08:59:00', 'waiting', '00:30:00'],
  ['a long check', result('5', '09:00:00', '09:05:00'), '10:07:05', 'checking', '01:02:05'],
  ['passed', result('6', '09:00:00', '09:05:00', '09:06:15'), '12:00:00', 'passed', '00:01:15'],
  ['failed', result('7', '09:00:00', '09:05:00', '09:06:15'), '12:00:00', 'failed', '00:01:15'],
  [
    'ended, but not yet judged',
    result('5', '09:00:00', '09:05:00', '09:06:15'),
    '12:00:00',
    'checking',
    '00:01:15',
  ],
])('%s', (_, given, time, standing, shown) => {
  const look = lookOf(given, at(time))
  expect([look.standing, duringStr(look.seconds)]).toEqual([standing, shown])
})
