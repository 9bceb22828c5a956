/*
 * Checks the helpers for dates, passwords, phone and identity numbers and the width of text,
 * mostly as tables of input and expected result. Tests that depend on today set a fake clock first
 * and restore the real one at their end. Where values on the screen follow the clock, `clockMoved`
 * has to be called after the time is changed.
 */
import { expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { idCard, isPhone, phoneDigits } from './checks'
import { date, dateFormat } from './date'
import { clockMoved, dayAfter, lastDays, lastMonths, sayDay, saySpan, sayTime, usePeriod } from './day'
import { isAnotherWorkday } from './time'
import { checkLateralInput, passwordFault, validContinuousStrCorrected } from './password'
import { bytesLength, subChar } from './text'

/**
 * 9 May in local time, as months count from 0. The single digits show whether a pattern pads with
 * zeros.
 */
const morning = +new Date(2024, 4, 9, 8, 7, 3, 478)

// `date` takes seconds as well as milliseconds, also as a string. `dateFormat` reads the number as
// milliseconds, so the same seconds land in January 1970. Letters that a pattern doesn't know stay
// as they are.
it.each([
  [date(morning), '2024-05-09 08:07:03'],
  [date(Math.floor(morning / 1000)), '2024-05-09 08:07:03'],
  [date(String(morning), 'yyyy/M/d h:m'), '2024/5/9 8:7'],
  [date(morning, 'YYYY-MM-DD HH:mm'), 'YYYY-05-DD HH:07'],
  [date(morning, 'yy hh:mm'), '24 08:07'],
  [dateFormat(morning, 'YYYY/M/dd'), '2024/05/09'],
  [dateFormat(morning, 'DD q SS S'), 'DD 2 78 S'],
  [dateFormat(morning, ''), '2024-05-09 08:07:03'],
  [dateFormat(Math.floor(morning / 1000), 'yyyy'), '1970'],
])('a time reads %s', (written, expected) => expect(written).toBe(expected))

// False means that a run was found. "dcba" shows that counting backwards is a run too, while the
// three characters of "abc" are too few for one.
it.each([
  ['Abc12345', false, false],
  ['zaq1', false, true],
  ['QWER', false, true],
  ['qWer', true, true],
  ['8ik，', false, true],
  ['xy12dcba', true, false],
  ['a1b2c3', true, true],
  ['abc', true, true],
])('the password %s: neighbours on the keyboard %s, counting %s', (text, lateral, counting) =>
  expect([checkLateralInput(text, 4), validContinuousStrCorrected(text)]).toEqual([lateral, counting]),
)

// The second column is a piece of the message, and undefined means that the password is accepted.
// "Vt_8351" has only 7 characters; "veitu8351x" has just two kinds of them.
it.each([
  ['Veitu_8351', undefined],
  ['Vt_8351', '8至20位'],
  ['veitu8351x', '三种'],
  ['Veitu 8351', '空格'],
  ['Veitu_1234', '连续'],
  ['Veitu_qwer', '连续'],
])('%s as a new password: %s', (text, why) =>
  why ? expect(passwordFault(text)).toContain(why) : expect(passwordFault(text)).toBeUndefined(),
)

it('numbers of phones and identity cards are known by their form', () => {
  expect(['13900000000', '12900000000', '139000000001'].map(isPhone)).toEqual([true, false, false])
  // Blanks, hyphens and the country code go, but "86139" keeps its 86, as no whole mobile number
  // follows it. The landline number only loses its blanks.
  const pasted = ['139 0000 0001', '+86 139-0000-0001', '008613900000001', '86139', '021 5555 6666 78']
  expect(pasted.map(phoneDigits)).toEqual([...Array(3).fill('13900000001'), '86139', '0215555666678'])
  // The refused ones have a small x, a month 13, and a leading 0.
  const cards = ['11010519491231002X', '11010519491231002x', '110105194913310021', '01010519491231002X']
  expect(cards.map(idCard)).toEqual([true, false, false, false])
})

it('a Chinese character is as wide as two letters', () => {
  expect(bytesLength('维途App')).toBe(7)
  // A character that would pass the limit is left out whole: at width 3 the second Chinese
  // character would make 4.
  expect([subChar('维途App', 7), subChar('维途App', 3), subChar('ab维', 3)]).toEqual(['维途App', '维', 'ab'])
})

it('a time near today is named by its day', () => {
  // Ten minutes before the new year, so that tomorrow, only hours away, lies in another year:
  // calendar days count, not spans of 24 hours.
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 50) })
  const at = (...day: [number, number, number]) => sayTime(+new Date(...day, 9, 5))
  expect([
    at(2026, 11, 29),
    at(2026, 11, 30),
    at(2026, 11, 31),
    at(2027, 0, 1),
    at(2027, 0, 2),
    at(2027, 0, 3),
    at(2026, 4, 9),
  ]).toEqual([
    '前天 09:05',
    '昨天 09:05',
    '今天 09:05',
    '明天 09:05',
    '后天 09:05',
    '1月3日 09:05',
    '2026年5月9日 09:05',
  ])
  // The end repeats its day only when it differs from that of the beginning.
  expect([
    saySpan('2026-12-31 09:00:00', '2026-12-31 18:00:00'),
    saySpan('2026-12-31 09:00', '2027-01-04 18:00'),
  ]).toEqual(['今天 09:00 至 18:00', '今天 09:00 至 1月4日 18:00'])
  // In whichever way the server writes it.
  expect([
    sayDay('2027/01/01'),
    sayDay('2027-01-01 23:59:59'),
    sayTime('2027-01-01'),
    sayTime('今天 09:05'),
    sayTime(''),
  ]).toEqual(['明天', '明天', '明天', '今天 09:05', ''])
  vi.useRealTimers()
})

it('at midnight what is on the screen names its days anew', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 59) })
  clockMoved()
  // Both periods start as the last seven days, today included. Only `list` is left alone and moves
  // on at midnight; `chosen` is set by hand and must keep its days.
  const [list, chosen] = [usePeriod(() => lastDays(7)), usePeriod(() => lastDays(7))]
  chosen.days = ['2026-12-01', '2026-12-31']
  const shown = computed(() => [sayTime('2027-01-01 09:00'), ...list.days, chosen.days[1]])
  expect(shown.value).toEqual(['明天 09:00', '2026-12-25', '2026-12-31', '2026-12-31'])
  vi.setSystemTime(new Date(2027, 0, 1, 0, 0))
  // A computed value is cached and doesn't notice that `Date` has moved; this call makes it count
  // again.
  clockMoved()
  expect(shown.value).toEqual(['今天 09:00', '2026-12-26', '2027-01-01', '2026-12-31'])
  vi.useRealTimers()
})

// Neither midnight nor the hours alone decide: 00:30 after 16.5 hours is still the same working
// day, 08:30 after 10.5 hours is another.
it.each([
  ['20:00', '2 06:00', false],
  ['23:50', '2 00:10', false],
  ['08:00', '1 23:00', false],
  ['08:00', '2 00:30', false],
  ['08:00', '2 06:00', true],
  ['17:30', '2 07:30', true],
  ['22:00', '2 08:30', true],
  ['20:00', '3 06:00', true],
])('who begins at %s is at %s on another working day: %s', (from, to, another) => {
  // `to` begins with the day of January; `from` is on the 1st.
  const [day, time] = to.split(' ')
  const times = [`2027-01-01T${from}`, `2027-01-0${day}T${time}`].map((text) => +new Date(text))
  expect(isAnotherWorkday(...(times as [number, number]))).toBe(another)
})

it('another day is proposed at the same time of day', () => {
  // The day after is counted from the given time or from now, whichever is later: 2 January is
  // past, so 6 January is proposed, still at 09:00. Without a time, now supplies the time of day.
  const now = Date.parse('2027-01-05T10:00:00')
  expect(dayAfter('2027-01-06 09:00:00', now)).toBe('2027-01-07 09:00:00')
  expect(dayAfter('2027-01-02 09:00:00', now)).toBe('2027-01-06 09:00:00')
  expect(dayAfter('', now)).toBe('2027-01-06 10:00:00')
})

// A day that the month lacks becomes its last one: 31 March goes back to 28 February, not into
// March.
it.each([
  ['2027-03-31', 1, '2027-02-28'],
  ['2027-01-15', 3, '2026-10-15'],
  ['2028-02-29', 12, '2027-02-28'],
])('%s minus %d months is %s', (today, months, start) => {
  vi.useFakeTimers({ now: new Date(`${today}T12:00`) })
  expect(lastMonths(months)).toEqual([start, today])
  vi.useRealTimers()
})
