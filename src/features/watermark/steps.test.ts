/*
 * Runs the functions of ./steps on one shared list of four steps: finding the step that a choice
 * leads to, moving steps to another point, marking those with photos, and shortening texts for the
 * screen. The shared list stays unchanged; tests that need a different step spread a copy.
 */
import { expect, test } from 'vitest'
import { atPoint, changesPoint, findStep, photographed, samplesOf, shortName, type CameraStep } from './steps'

const step = (type: string, taskId: string, itemId: string, pointId = ''): CameraStep => ({
  title: itemId,
  component: 'waterCamera',
  type: type as CameraStep['type'],
  pointTaskType: pointId ? 1 : 0,
  params: { taskId, itemId, taskName: `任务${taskId[0]}`, itemName: `工序${itemId[0]}`, pointId },
})
const steps = [
  step('3', 'a', 'x'),
  step('4', 'b', 'y', '7'),
  step('4', 'c', 'z', '7'),
  step('4', 'c', 'w', '7'),
]

// The last column is the expected index. Without isSop only the type counts, so type 4 stops at
// its first step, 1. Task c has two steps at the point, and only the itemId w leads past index 2
// to 3.
test.each([
  ['a whole task', { itemType: '4' }, 1],
  ['one step', { itemType: '4', isSop: true, taskId: 'c', itemId: 'w' }, 3],
  ['a task at a point', { itemType: '4', isSop: true, isPoint: true, pointId: '7', taskId: 'c' }, 2],
  ['a point', { itemType: '4', isSop: true, isPoint: true, pointId: '7' }, 1],
  ['what is not there', { itemType: '6' }, -1],
])('the overview leads to %s', (_, jump, index) => expect(findStep(steps, jump)).toBe(index))

test('at another point photos go to its own steps, and to the old ones where it has none', () => {
  expect(changesPoint(steps, { itemType: '4', isSop: true, isPoint: true, pointId: '8' })).toBe(true)
  expect(changesPoint(steps, { itemType: '4', isSop: true, isPoint: true, pointId: '7' })).toBe(false)
  const twin = { taskId: 'b8', taskName: '任务b', itemId: 'y8', itemName: '工序y' }
  const blurred = { ...steps[1]!, params: { ...steps[1]!.params, replaces: 'photo at 7' } }
  // Only the step of task b finds its twin by both names. Its id changes from y to y8, so the
  // photo to replace is dropped, while both steps of task c stay at point 7.
  const moved = atPoint(steps.with(1, blurred), { pointId: '8', pointName: '八号' }, [twin])
  expect(moved[1]!.params!.replaces).toBeUndefined()
  expect(moved.map(({ params }) => [params!.pointId, params!.taskId, params!.itemId])).toEqual([
    ['', 'a', 'x'],
    ['8', 'b8', 'y8'],
    ['7', 'c', 'z'],
    ['7', 'c', 'w'],
  ])
})

test('steps are marked whose photos are on the server or on their way', () => {
  const [first, ...others] = steps
  const known = { ...first!, params: { ...first!.params, photos: 2 } }
  expect(photographed([known, ...others], [{ typeId: 'z' }])).toEqual([true, false, true, false])
})

test('names and samples as the screen shows them', () => {
  expect([shortName('一二三四五六七'), shortName('一二三四五六七八')]).toEqual([
    '一二三四五六七',
    '一二三四五六...',
  ])
  // The trailing ";" leaves an empty code after the split, which must not become a sample.
  expect(samplesOf({ picRequired: 'a;b;' })).toEqual(['a', 'b'])
})
