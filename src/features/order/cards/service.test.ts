/*
 * Checks by tables which time rows appear for a kind of work and its state, and how a description
 * is cut at parcel numbers.
 */
import { expect, it } from 'vitest'
import { descriptionParts, timeRows } from './service'

const times = {
  timeSM: '2027-03-01 09:00:00',
  timeYQ: '2027-03-04 18:00:00',
  timeQR: '2027-03-01 10:00:00',
  timeSJSM: '2027-03-01 10:12:00',
  timeSJ: '2027-03-03 16:30:00',
}

// The 2400 row with an acceptance time still lacks "验收时间", since that row needs a plain kind as
// well as a time.
it.each([
  ['2200', '', '', '要求上门时间 要求完成时间'],
  ['2200', '', '2027-03-05 10:00:00', '要求上门时间 要求完成时间 验收时间'],
  ['2300', '待上门', '', '要求上门时间 要求完成时间 确认上门时间'],
  ['2300', '执行中', '', '要求上门时间 要求完成时间 确认上门时间 实际上门时间'],
  ['2100', '待验收', '', '要求上门时间 要求完成时间 确认上门时间 实际上门时间 实际完成时间'],
  ['2400', '待派工', '2027-03-05 10:00:00', '要求完成时间'],
  ['2400', '已完成', '', '要求完成时间 实际上门时间 实际完成时间'],
  ['2500', '执行中', '', '要求完成时间'],
  ['2500', '已完成', '', '要求完成时间 实际完成时间'],
] as const)('work of kind %s, "%s", accepted "%s" shows %s', (taskType, state, acceptanceTime, labels) => {
  const rows = timeRows({ taskType, acceptanceTime }, times, state)
  expect(rows.map(({ label }) => label).join(' ')).toBe(labels)
})

// A "#" counts only in a pair with text between, so "3# 楼" and "a##b" stay whole. Splitting
// "#SF1#" leaves empty pieces at both ends, which are dropped.
it.each([
  ['', ['暂无描述']],
  ['先到 #SF1# 再到 #SF2#', ['先到 ', { parcel: 'SF1' }, ' 再到 ', { parcel: 'SF2' }]],
  ['#SF1#', [{ parcel: 'SF1' }]],
  ['3# 楼', ['3# 楼']],
  ['a##b', ['a##b']],
])('"%s" is read in parts', (text, parts) => {
  expect(descriptionParts(text)).toEqual(
    parts.map((part) => (typeof part === 'string' ? { text: part } : { text: part.parcel, parcel: true })),
  )
})
