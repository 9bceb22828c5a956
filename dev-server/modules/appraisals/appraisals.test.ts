/*
 * Checks that two separately computed figures agree: the finished orders in the provider's list of
 * engineers, and those in the engineer's own history.
 */
import { expect, it } from 'vitest'
import { asEngineerList } from '../../../src/api/appraisals'
import { engineerServiceProcess } from '../../../src/api/workorders'
import { as } from '../../call'
import { playServer } from '../../testing'

await playServer()

it('a provider and his engineer read the same number of finished work orders', async () => {
  // The engineer must be on this first page of 50 rows.
  const { list } = await as('13900000000')(asEngineerList, { pageNum: 1, pageSize: 50 } as never)
  const history = await as('13900000001')(engineerServiceProcess)
  expect(list.find(({ engineerId }) => engineerId === '100001')?.finCount).toBe(history!.orderNum)
})
