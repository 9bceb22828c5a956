/*
 * Checks the texts that the cards show for tasks and warehouses. `foot` reduces a card to its last
 * line, so that one table can cover the states of all four kinds of task. The times are single
 * letters, which makes it visible which field each text was built from.
 */
import { expect, test } from 'vitest'
import type { MaterialTask, WarehouseSummary } from '@/api/records/material'
import { cardOf, warehouseTaskCard } from './cards'

const times = {
  taskTime: 't',
  auditTime: 'a',
  outTime: 'o',
  feedbackTime: 'f',
  lastTime: 'l',
  rejectReason: 'r',
}
const foot = (taskType: number, state: number, more: Partial<MaterialTask> = {}) => {
  const card = cardOf({ dataId: '', taskType, state, ...times, ...more } as MaterialTask)!
  // The hint comes first, so a rejected collection shows "请尽快处理" here although its card also has a
  // state.
  return [card.hint ?? card.state ?? card.status, card.time]
}

test('the last line of each card tells the state of the task and its time', () => {
  // State 2 has neither a hint nor a state name, and an empty `signTime` leaves out the time of a
  // finished transfer. For the unknown state 99 the stock-take card is still built, but without a
  // last line.
  const rows: [kind: number, state: number, foot: unknown[], more?: Partial<MaterialTask>][] = [
    [1, 1, ['请尽快处理', '申请时间：t']],
    [1, 2, [undefined, '申请时间：t']],
    [1, 3, ['待审批', '申请时间：t']],
    [1, 4, ['审批通过', '审批时间：a']],
    [1, 5, ['请尽快处理', '申请时间：t']],
    [3, 6, ['请尽快处理', '申请时间：t']],
    [3, 7, ['调出时间：o', '签收时间：s'], { signTime: 's' }],
    [2, 8, ['请尽快处理', '调出时间：t']],
    [2, 9, ['调出时间：o', undefined], { signTime: '' }],
    [4, 10, ['请尽快处理', '申请时间：t']],
    [4, 11, ['待审核', '反馈时间：f']],
    [4, 12, ['审核通过', '审核时间：a']],
    [4, 13, ['重新盘点', '审核时间：a']],
    [4, 99, [undefined, undefined]],
  ]
  for (const [kind, state, expected, more] of rows)
    expect(foot(kind, state, more), `${state}`).toEqual(expected)
  // A kind without an entry gives no card at all, unlike an unknown state.
  expect(cardOf({ taskType: 5 } as never)).toBeUndefined()
  // The manager who has rejected it has nothing more to do.
  const sentBack = cardOf({ dataId: '', taskType: 1, state: 5, ...times }, true)!
  expect([sentBack.hint, sentBack.state]).toEqual([undefined, '审批驳回'])
})

test('a rejected stock-take shows the reason instead of the deadline', () => {
  const card = cardOf({ taskType: 4, state: 13, dataId: '', ...times })!
  expect(card.rejected).toBe(true)
  // The reason takes the place of the fourth line, which is the deadline on other stock-take
  // cards.
  expect(card.lines.at(-1)?.text).toBe('驳回原因：r')
})

test('a warehouse shows its open tasks and whether it is closed', () => {
  const tags = (waitTaskCount: number, isClose: 0 | 1) =>
    warehouseTaskCard({ waitTaskCount, isClose } as WarehouseSummary).tags
  expect([tags(0, 0), tags(3, 1)]).toEqual([[], ['3条任务待处理', '已关闭']])
})
