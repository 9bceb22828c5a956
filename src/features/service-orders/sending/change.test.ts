/*
 * Two copies of one work order are changed differently, merged with the rules in CHANGE and
 * settled, to check which values survive and which conflict is reported.
 */
import { expect, it } from 'vitest'
import { deepClone } from '@/lib/clone'
import { merge } from '@/lib/merge'
import { CHANGE, type Entry } from './change'

const operator = (operatorId: string) => ({
  operatorId,
  operatiorName: `工程师${operatorId}`,
  operatiorPhone: '',
  operatiorIdCard: '',
})
const helper = (attendId: string) => ({ attendId, attendName: '', attendPhone: '', attendIdCard: '' })

it('two administrators change one work order: time, words and team of both hold', () => {
  const was = {
    workDes: '安装',
    actualVisitTime: '2027-01-05 18:00:00',
    array: [operator('1')],
    array1: [helper('2')],
  } as Entry
  const [mine, theirs] = [deepClone(was), deepClone(was)]
  mine.workDes = '安装并调试'
  mine.array = [operator('3')] as Entry['array']
  mine.array1.push(helper('4') as never)
  theirs.actualVisitTime = '2027-01-06 18:00:00'
  theirs.array = [operator('5')] as Entry['array']
  // Meanwhile this person has joined by an invitation.
  theirs.array1 = [helper('2'), helper('3')] as never
  const heard: (string | void)[] = []
  const both = (...all: Parameters<typeof CHANGE.both>) => void heard.push(CHANGE.both(...all))
  const joined = merge(was, mine, theirs, { ...CHANGE, both })
  // Engineer 3 leads in one copy and assists in the other, so settling has to drop him from the
  // assistants; 2 and 4 remain.
  CHANGE.settle(joined)
  expect(joined).toMatchObject({ workDes: '安装并调试', actualVisitTime: theirs.actualVisitTime })
  expect(joined.array.map(({ operatorId }) => operatorId)).toEqual(['3'])
  expect(joined.array1.map(({ attendId }) => attendId)).toEqual(['2', '4'])
  // Only the leading engineer was changed in both copies, to 3 and to 5: 3 stays, and the message
  // names 5.
  expect(heard).toEqual(['执行人：同事派的是“工程师5”'])
})
