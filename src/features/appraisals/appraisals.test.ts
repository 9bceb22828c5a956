/*
 * Checks how counts are shortened and which scores an appraisal row shows. The counts cover both
 * sides of the limit: 20 stays exact, while 21 keeps its first digit, is padded to "20" and gets a
 * plus.
 */
import { expect, it } from 'vitest'
import { partsOf, roughly } from './appraisals'

it.each([
  [0, '0'],
  [20, '20'],
  [21, '20+'],
  [156, '100+'],
  [999, '900+'],
])('%i is shown as %s', (count, text) => expect(roughly(count)).toBe(text))

it('shows a project with its name and one score', () => {
  const row = { id: '1', engineerName: '', appraiseTime: '', appraiseContent: '', orderCode: 'FW1' }
  const itemList = [{ name: '专业性', value: 4 }]
  // Type 300 selects the single score; type 100 below keeps its own list, although it has a
  // `networkName` too.
  const project = { ...row, appraiseType: 300, networkName: '云栖里', synthesizeSatisfy: 4.5 }
  expect(partsOf(project)).toEqual({ about: '项目：云栖里', items: [{ name: '评分', value: 4.5 }] })
  expect(partsOf({ ...row, appraiseType: 100, networkName: '云栖里', itemList })).toEqual({
    about: '单号：FW1',
    items: itemList,
  })
})
