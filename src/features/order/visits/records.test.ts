/*
 * Checks how `rowsOf` pairs the stamps of sign-ins and sign-outs into rows, for each person and
 * day. Every case gives the same stamps to two days, so it also shows that the days are kept
 * apart.
 */
import { expect, test } from 'vitest'
import type { SignRecord } from '@/api/records/attendance'
import { rowsOf } from './records'

/**
 * Only a sign-out carries a `logId`, made from its time: a sign-out at 3 has 'log3'.
 */
const stamp = (signStatus: 1 | 2, signInTime: number, userName = '林远'): SignRecord => ({
  signStatus,
  signInTime,
  userName,
  detailAddressIn: `地址${signInTime}`,
  ...(signStatus === 2 && { logId: `log${signInTime}` }),
})

test.each<[name: string, stamps: [1 | 2, number, string?][], pairs: [number?, number?][]]>([
  [
    'two stays on one day',
    [
      [1, 1],
      [2, 2],
      [1, 3],
      [2, 4],
    ],
    [
      [1, 2],
      [3, 4],
    ],
  ],
  [
    'signed in twice, out once',
    [
      [1, 1],
      [1, 2],
      [2, 3],
    ],
    [
      [1, undefined],
      [2, 3],
    ],
  ],
  [
    'signed out twice: the last counts',
    [
      [1, 1],
      [2, 2],
      [2, 3],
    ],
    [[1, 3]],
  ],
  [
    'two people, in order of time',
    [
      [1, 1],
      [1, 2, '苏禾'],
      [2, 3],
      [2, 4, '苏禾'],
    ],
    [
      [1, 3],
      [2, 4],
    ],
  ],
  ['signed out only', [[2, 1]], [[undefined, 1]]],
])('%s', (_, stamps, pairs) => {
  const day = (signDate: string) => ({
    id: signDate,
    signDate,
    workOrderSignInList: [
      {
        id: '1',
        workOrderCode: 'GD1',
        workHour: '3小时',
        signInVOList: stamps.map((one) => stamp(...one)),
      },
    ],
  })
  const rows = rowsOf({ orderSignInList: [day('2027-01-05'), day('2027-01-04')] })
  // Both days have the same stamps and so the same number of rows: with two pairs, rows 0 and 1
  // belong to the first day and the rest to the second.
  const [today, before] = [rows.slice(0, pairs.length), rows.slice(pairs.length)]
  expect(today.map(({ record }) => [record.signInTime, record.signOutTime])).toEqual(pairs)
  // A row takes its `logId` from its sign-out, so a stay without one has none.
  expect(today.map(({ record }) => record.logId)).toEqual(pairs.map(([, out]) => out && `log${out}`))
  // Only the first row of each day carries the date.
  expect(rows.filter((row) => row.signDate)).toEqual([today[0], before[0]])
})
