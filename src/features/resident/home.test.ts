/*
 * Checks the range around the site, the clock status and the text of a leave, each from plain
 * records without a phone or server.
 */
import { expect, it } from 'vitest'
import type { SitePerson } from '@/api/records/resident'
import type { Place } from '@/platform/location'
import { clockStatusOf, leaveOf, rangeOf } from './home'

const site = { lat: '31', lng: '120.7' } as SitePerson
/**
 * Moves the phone straight north, so the distance depends on the latitude alone: at a radius of
 * 6,378,137 m, 0.01796 degrees are about 1,999.3 m and 0.01797 about 2,000.4 m.
 */
const at = (north: number, fix = true) => ({ latitude: 31 + north, longitude: 120.7, fix }) as Place

it.each([
  ['1,999 m away', site, at(0.01796), 'in'],
  ['2,000 m away, but for less than a hand', site, at((2000.04 / 6_378_137) * (180 / Math.PI)), 'in'],
  ['2,000.4 m away', site, at(0.01797), 'out'],
  ['a phone without a position', site, at(0, false), 'unknown'],
  ['a site whose place nobody knows', { ...site, lng: null }, at(1), 'in'],
  ['before the first position', site, undefined, 'in'],
])('%s', (_, person, place, range) => expect(rangeOf(person, place)).toBe(range))

it('a day goes from the clock-in to the clock-out', () => {
  // The clock-out is enough for "2", even without a clock-in in the record.
  const times = [{}, { startWorkTime: '2027-06-04 08:58:00' }, { endWorkTime: '2027-06-04 18:01:00' }]
  expect([undefined, ...times].map(clockStatusOf)).toEqual(['0', '0', '1', '2'])
})

// Before work starts, the leave is compared with the start of work: at 08:30 a leave from 09:00
// already counts as away, one from 13:00 doesn't. A leave that ends at 12:00 is over at 12:00
// sharp.
it.each([
  ['before a whole day of leave', '08:30', '09:00', '18:00', { text: '09:00 至 18:00', isAway: true }],
  [
    'in the morning of an afternoon off',
    '08:30',
    '13:00',
    '18:00',
    { text: '13:00 至 18:00', isAway: false },
  ],
  ['that afternoon', '13:10', '13:00', '18:00', { text: '13:00 至 18:00', isAway: true }],
  ['after a morning off', '12:00', '09:00', '12:00', undefined],
])('%s', (_, time, from, to, leave) => {
  const person = {
    attendanceStartTime: '09:00',
    leaveStartTime: `2027-06-04 ${from}:00`,
    leaveEndTime: `2027-06-04 ${to}:00`,
  }
  expect(leaveOf(person, `2027-06-04 ${time}`)).toEqual(leave)
})

it('names the days of a leave of several days', () => {
  // Neither end falls on the day asked about, so both are written with their date.
  const person = { leaveStartTime: '2027-06-03 09:00:00', leaveEndTime: '2027-06-05 18:00:00' }
  expect(leaveOf(person, '2027-06-04 10:00')?.text).toBe('6月3日 09:00 至 6月5日 18:00')
})
