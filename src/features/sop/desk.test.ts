/*
 * Builds a desk from five task cards and checks which steps come out, in which order, and which of
 * them count as finished. All cases share the same cards, so a changed card affects each
 * expectation.
 */
import { expect, test } from 'vitest'
import type { Step, TaskCard } from '@/api/records/sop'
import { deskSteps, finished } from './desk'

const step = (itemId: string, picSelected: boolean) =>
  ({ taskId: 't', taskName: '安装', itemId, itemName: itemId, picSelected }) as Step
const card = (taskType: string, more: Partial<TaskCard> = {}) => ({ taskType, ...more }) as TaskCard
const titles: Record<string, string> = { 0: '扫码收货', 5: '现场确认单' }
const point = { pointId: '7', pointName: '东门', itemList: [step('A', true), step('B', false)] }
const cards = [
  card('0', { isFinish: true }),
  card('2'),
  card('4', {
    pointTaskType: 1,
    implementList: [point],
    taskItemList: [
      {
        id: 't',
        taskName: '',
        finish: false,
        itemList: [{ id: 'A', itemName: '', finish: true, picList: [] }],
      },
    ],
  }),
  card('5'),
  card('9'),
]
const steps = (inspected: boolean) => deskSteps(cards, inspected, (kind) => titles[kind])

test('the desk goes through the steps of the work, and through other tasks as a whole', () => {
  // Cards "2" and "9" yield no step, since no title is known for them.
  expect(steps(false).map(({ title, component }) => [title, component])).toEqual([
    ['扫码收货', 'productList'],
    ['A', 'waterCamera'],
    ['B', 'serviceExecute'],
    ['现场确认单', 'acceptanceData'],
  ])
  expect(steps(false)[1]!.params).toMatchObject({ itemId: 'A', pointId: '7', feedbackType: '2' })
  // A is done by its entry in `taskItemList`, the scan by its card's `isFinish`; B has no entry,
  // and card "5" no flag.
  expect(finished(steps(false), cards)).toEqual([true, true, false, false])
})

test('the steps of the work are closed once the completion check was asked for', () =>
  expect(steps(true).map(({ title }) => title)).toEqual(['扫码收货', '现场确认单']))
