/*
 * Checks how a table's room is shared among its columns and where sticky ones come to rest.
 */
import { expect, it } from 'vitest'
import { edgesOf, widthsOf, type Column } from './columns'

const columns = (...some: Partial<Column>[]): Column[] =>
  some.map((column, index) => ({ fieldName: `c${index}`, fieldDesc: '', ...column }))

it('columns without a width share what is left', () => {
  expect(widthsOf(columns({}, {}, {}), 400, 80)).toEqual([133, 133, 133])
  expect(widthsOf(columns({ width: '120px' }, {}), 400, 80)).toEqual([120, 280])
  // The minimum wins over the room: 300 + 2 × 100 makes 500 px in a table of 400.
  expect(widthsOf(columns({ width: 300 }, {}, {}), 400, 100)).toEqual([300, 100, 100])
})

it('fixed columns stay beside each other', () =>
  expect(
    edgesOf(
      columns({ fixed: 'left' }, {}, { fixed: 'left' }, { fixed: 'right' }, { fixed: 'yes' }),
      [9, 8, 7, 6, 5],
      60,
    ),
  ).toEqual([60, undefined, 69, 5, 0]))
