/*
 * Follows a moment from text to numbers, through the rounded bounds, to the values on the wheels
 * and back to text.
 */
import { expect, it } from 'vitest'
import { boundsOf, fit, readMoment, wheelsOf, writeMoment, type Unit } from './wheels'

it.each<[string, Unit, Unit, string | undefined]>([
  ['2027-06-05 14:30:20', 'year', 'second', '2027-06-05 14:30:20'],
  ['2027-06-05-14:30', 'year', 'minute', '2027-06-05 14:30'],
  ['2027/6/5', 'year', 'day', '2027-06-05'],
  ['2027-06', 'year', 'month', '2027-06'],
  ['08:05', 'hour', 'minute', '08:05'],
  ['null', 'year', 'day', undefined],
  ['', 'year', 'day', undefined],
  ['2027-02-30', 'year', 'day', undefined],
  ['24:00', 'hour', 'minute', undefined],
])('reads %s', (text, from, to, written) => {
  const moment = readMoment(text, from)
  expect(moment && writeMoment(moment, from, to)).toBe(written)
})

/**
 * `max` is read with `last`, so its missing units come from the end of the month or day: "2027-02"
 * becomes February 28, 23:59:59.
 */
const between = (min: string, max: string, to: Unit) =>
  boundsOf(readMoment(min)!, readMoment(max, 'year', true)!, to)!

it('a last day or month belongs to what can be chosen', () => {
  expect(between('2027-01-01', '2027-02', 'minute').max).toEqual([2027, 2, 28, 23, 59])
  expect(between('2027-01-01', '2027-02-05', 'minute').max).toEqual([2027, 2, 5, 23, 59])
})

it('offers no moment before the first, and none after the last', () => {
  const bounds = between('2027-06-05 14:30:20', '2027-08-02 09:15:00', 'minute')
  // The seconds are cut off, so 14:30:20 rounds up to 14:31, and `fit` raises 30 to 31.
  expect(fit([2027, 6, 5, 14, 30], bounds)).toEqual([2027, 6, 5, 14, 31])
  const [years, months, days, hours, minutes] = wheelsOf([2027, 8, 2, 9, 15], bounds, 'year')
  expect([years, months, days]).toEqual([[2027], [6, 7, 8], [1, 2]])
  expect([hours!.at(-1), minutes!.at(-1)]).toEqual([9, 15])
  // Minute 59 becomes 60, which `Date` carries on into the new year.
  expect(between('2027-12-31 23:59:30', '2028-12-31 00:00:00', 'minute').min).toEqual([2028, 1, 1, 0, 0])
  // The first moment rounds up to 14:31, the last is cut to 14:30: nothing is left between them.
  expect(between('2027-06-05 14:30:20', '2027-06-05 14:30:50', 'minute')).toBeUndefined()
  expect(between('2027-06-05 14:30:20', '2027-06-05 00:00:00', 'day')).toBeDefined()
})

it('a turned month keeps the nearest day', () =>
  expect(fit([2027, 2, 31], between('2020-01-01', '2030-12-31', 'day'))).toEqual([2027, 2, 28]))
