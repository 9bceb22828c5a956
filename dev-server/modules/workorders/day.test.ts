import { beforeAll, expect, test } from 'vitest'
import { subTaskList } from '../../../src/api/order'
import { as } from '../../call'
import { playServer } from '../../testing'

beforeAll(async () => {
  const t = performance.now()
  await playServer()
  console.log('start', performance.now() - t)
})

const engineer = as('13900000001')

test('x', async () => {
  const all = await engineer(subTaskList, { current: 1, pageSize: 50 })
  console.log(
    all.total,
    all.list.slice(0, 6),
    all.list.map(
      (r) =>
        r.taskName + r.workOrderStateName + r.overFlag + ' ' + new Date(r.actualVisitTime!).toISOString(),
    ),
  )
  expect(all.total).toBe(44)
})
