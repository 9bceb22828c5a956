/*
 * Checks the insurance rules against a clock that stands at the afternoon of 29 March 2024, so
 * that the expected days can be written out. `person` builds someone who can be insured and has no
 * policy, and `from` builds a period; the tests override only the fields that matter to them. The
 * later tests pass such people through `newestOf` and `insuredOf`, and one of them hands the
 * result on to `policyCreate`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import {
  daysOf,
  feeOf,
  insurable,
  insuredOf,
  lastDay,
  masked,
  newestOf,
  overlaps,
  policyCreate,
  type ChosenPerson,
} from './insured'

/**
 * Without `insuranceDays` this person counts as new, and the empty `policyStatus` means that no
 * policy covers him.
 */
const person = (more: Partial<ChosenPerson> = {}): ChosenPerson => ({
  id: '1',
  name: '陆远航',
  idCard: '320500199001010005',
  phone: '13900000001',
  age: 31,
  idCardCheckState: 1,
  isTemporary: 2,
  isSign: 0,
  policyStatus: '',
  ...more,
})
const from = (policyStartTime: string, policyEndTime: string) => ({ policyStartTime, policyEndTime })

// The text has no time zone, so it is read as local time, and it is 29 March wherever the tests
// run.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-03-29T15:00:00') }))
afterEach(() => void vi.useRealTimers())

it('calculates days and prices', () => {
  // The first day counts: 29 + 7 - 1 is the 35th of March, which rolls over to 4 April.
  expect(lastDay('2024-03-29', 7)).toBe('2024-04-04')
  const week = from('2024-03-29', '2024-04-04')
  expect(daysOf(week)).toBe(7)
  // Only the days count: both texts become 2024-03-29, and a difference of 0 plus 1 gives one day.
  expect(daysOf(from('2024/03/29 08:30:00', '2024-3-29'))).toBe(1)
  expect(daysOf({ policyStartTime: '2024-03-29' })).toBe(0)
  expect(feeOf([person({ ...week, policyType: 1 })])).toBe(21)
  // 7 days at 16 yuan make 112. The second person has no days yet and adds 0 rather than NaN.
  expect(feeOf([person({ ...week, policyType: '2' }), person({ policyType: '1' })])).toBe(112)
})

it.each([
  ['2024-03-29', '2024-04-04', true],
  ['2024-03-29', '2024-04-03', false],
  ['2024-04-10', '2024-04-10', true],
  ['2024-04-11', '2024-04-12', false],
])('a policy from 4 to 10 April overlaps %s to %s: %s', (first, last, held) => {
  // Days are compared as texts, so "2024/4/04" must first become "2024-04-04". The second period
  // has no start and is dropped; otherwise its empty start would sort before every day, and the
  // rows that expect false would fail.
  const policyTimeList = [from('2024/4/04 09:00:00', '2024-04-10 23:59:59'), from('', '2024-12-31')]
  expect(overlaps({ policyTimeList }, first, last)).toBe(held)
  expect(overlaps({}, first, last)).toBe(false)
})

it.each([
  [{ age: 17 }, false],
  [{ age: 18 }, true],
  [{ age: 59 }, true],
  [{ age: 60 }, false],
  [{ idCard: '' }, false],
  [{ idCardCheckState: 0 }, false],
])('%o can be insured: %s', (more, possible) => expect(insurable(person(more))).toBe(possible))

it('insures new people for today, and keeps the settings of those who were chosen before', () => {
  // `insuranceDays` marks a person whose settings were chosen before; without it, `insuredOf`
  // would replace the days and the kind.
  const week = { ...from('2024-03-29', '2024-04-04'), insuranceDays: 7 as const, policyType: '2' }
  const running = { id: '3', policyStatus: '1', policyType: 2, ...from('2024-03-28 08:30:00', '2024-04-02') }
  const chosen = [person(), person({ id: '2', ...week }), person(running)]

  const today = { ...from('2024-03-29', '2024-03-29'), insuranceDays: 1, policyType: '1' }
  const insured = insuredOf(chosen)
  expect(insured).toMatchObject({
    array1: [
      { id: '1', ...today },
      { id: '2', ...week },
    ],
    policyArray: [running],
  })
  expect(insuredOf(chosen, { forced: '2' }).array1.map(({ policyType }) => policyType)).toEqual(['2', '2'])
  // Only the period that was chosen before stays when buying. The other two people get empty days,
  // and the one with a running policy still stays in `policyArray`.
  expect(insuredOf(chosen, { buying: true })).toMatchObject({
    array1: [from('', ''), week],
    policyArray: [from('', '')],
  })

  const order = { workOrderCode: 'GD1', orderCode: 'FW1' }
  const at = (text: string) => new Date(text).getTime()
  // People with a new policy come first. A bare day is filled up to its first or last second,
  // while the 08:30 of the running policy is kept.
  expect(policyCreate(insured, order)).toEqual({
    ...order,
    engineerIds: ['1', '2', '3'],
    engineers: [
      ['1', 1, at('2024-03-29T00:00:00'), at('2024-03-29T23:59:59')],
      ['2', 2, at('2024-03-29T00:00:00'), at('2024-04-04T23:59:59')],
      ['3', 2, at('2024-03-28T08:30:00'), at('2024-04-02T23:59:59')],
    ].map(([engineerId, policyType, policyStartTime, policyEndTime]) => ({
      engineerId,
      policyType,
      policyStartTime,
      policyEndTime,
    })),
  })
})

it('a policy that ended at midnight is replaced, and no new one begins in the past', () => {
  // The status still says that he is insured, but the last day is yesterday, so the day decides
  // and the status is cleared.
  const held = { id: '2', policyStatus: '1', policyType: 2, ...from('2024-03-20', '2024-03-28 23:59:59') }
  const chosen = (insuranceDays: 1 | 7 | 'custom', last: string) =>
    person({ insuranceDays, policyType: '2', ...from('2024-03-28', last) })
  const days = (one: ChosenPerson, buying = false) => {
    const { array1, policyArray } = insuredOf([one], { buying })
    return [...array1, ...policyArray].map(({ policyStartTime, policyEndTime }) => [
      policyStartTime,
      policyEndTime,
    ])
  }
  expect(insuredOf([person(held)])).toMatchObject({
    array1: [{ id: '2', policyStatus: '', policyType: '1', ...from('2024-03-29', '2024-03-29') }],
    policyArray: [],
  })
  // A fixed duration keeps its length, so the end moves by a day along with the start.
  expect(days(chosen(7, '2024-04-03'))).toEqual([['2024-03-29', '2024-04-04']])
  // A custom period keeps its chosen end and only starts later, which leaves 6 of its 7 days.
  expect(days(chosen('custom', '2024-04-03'))).toEqual([['2024-03-29', '2024-04-03']])
  // The chosen end is past too, and "custom" isn't a number, so one day remains: today.
  expect(days(chosen('custom', '2024-03-28'))).toEqual([['2024-03-29', '2024-03-29']])
  expect(days(chosen('custom', '2024-04-03'), true)).toEqual([['', '']])
})

it('whom a colleague has insured meanwhile needs no policy', () => {
  const week = { ...from('2024-03-29', '2024-04-04'), insuranceDays: 7 as const, policyType: '2' }
  const running = { policyStatus: '1', policyType: 1, ...from('2024-03-29', '2024-03-30') }
  // The running policy wins over the week that was chosen, unless he is buying, as the last case
  // shows.
  expect(insuredOf([newestOf(person(week), [person(running)])])).toMatchObject({
    array1: [],
    policyArray: [running],
  })
  expect(newestOf(person(week), [person()])).toMatchObject(week)
  expect(newestOf(person(week), [person(running)], true)).toMatchObject(week)
})

it('hides the full identity number', () => {
  expect(masked('320500199001010005')).toBe('320**********0005')
  expect(masked('1234567')).toBe('1234567')
  // The first three and the last four characters survive, so masking a masked number changes
  // nothing.
  expect(masked(masked('320500199001010005'))).toBe('320**********0005')
})
