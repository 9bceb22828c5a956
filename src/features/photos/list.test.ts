/*
 * Checks `groupsOf` and `countsOf` with three photos of one task, spread over two steps and all
 * three statuses.
 */
import { expect, it } from 'vitest'
import { countsOf, groupsOf } from './list'
import type { QueuedPhoto } from './photo'

const photos = [
  { id: 1, taskId: 'a', typeId: '1', typeName: '支架固定', status: 0 },
  { id: 2, taskId: 'a', typeId: '2', typeName: '线缆标签', status: 2 },
  { id: 3, taskId: 'a', typeId: '1', typeName: '支架固定', status: 1 },
] as QueuedPhoto[]
const shown = (only?: 0 | 1 | 2) =>
  groupsOf(photos, only).map(({ name, photos }) => [name, ...photos.map(({ id }) => id)])

it('shows photos by step, what failed or waits first, and counts them whatever is shown', () => {
  // The only photo of step 2 has failed, so its group leads; within step 1, status 0 goes before
  // 1.
  expect(shown()).toEqual([
    ['线缆标签', 2],
    ['支架固定', 1, 3],
  ])
  expect(shown(2)).toEqual([['线缆标签', 2]])
  expect(countsOf(photos)).toEqual({ 0: 1, 1: 1, 2: 1 })
})
