/*
 * Checks how a stored log gets its answers back. Newer logs keep them in a separate JSON text,
 * keyed by `uniqueValue`; old ones keep them inside the questions. The tests pass such texts
 * through `itemsOf` and compare answers and visibility.
 */
import { expect, test } from 'vitest'
import { FORM } from '@/api/records/form'
import { itemsOf } from './logForm'

const choice = { type: FORM.single, title: '施工状态', uniqueValue: 'a', feedback: '', task: [] }
/**
 * Shown only while question "a" has the answer 3.
 */
const bound = {
  type: FORM.text,
  title: '暂停原因',
  uniqueValue: 'b',
  feedback: '',
  bindKey: 'a',
  bindOptionKey: [3],
}
const log = (more: object) => ({
  isHistory: '2' as const,
  feedbackInfo: '',
  feedbackInfoNew: '',
  templateInfo: '',
  ...more,
})
const shown = (items: ReturnType<typeof itemsOf>) => items.map(({ feedback, isShow }) => [feedback, isShow])

test('a log shows its answers, and what hangs on a choice as that choice says', () => {
  const templateInfo = JSON.stringify([choice, bound])
  const answered = (a: unknown) => log({ templateInfo, feedbackInfoNew: JSON.stringify({ a, b: '下雨' }) })
  expect(shown(itemsOf(answered(3)))).toEqual([
    [3, undefined],
    ['下雨', true],
  ])
  expect(shown(itemsOf(answered(1)))[1]).toEqual(['下雨', false])
  // A list that contains 3 isn't the answer 3, so the bound question stays hidden.
  expect(shown(itemsOf(answered([3])))[1]).toEqual(['下雨', false])
  expect(shown(itemsOf(log({ templateInfo })))[0]).toEqual(['', undefined])
})

test('an old log shows what was stored, and its empty form where nothing was', () => {
  const stored = [
    { ...choice, feedback: '施工中' },
    { ...bound, isShow: true },
  ]
  const old = { isHistory: '1', templateInfo: JSON.stringify([choice]) }
  expect(shown(itemsOf(log({ ...old, feedbackInfo: JSON.stringify(stored) })))).toEqual([
    ['施工中', undefined],
    ['', true],
  ])
  // With an empty `feedbackInfo`, the single question comes from `templateInfo`.
  expect(itemsOf(log(old))).toHaveLength(1)
})
