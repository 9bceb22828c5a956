/*
 * Checks how the rows of a collection follow the selected models, and how scanned devices, which
 * are rows with a serial number, use up the number available for listed ones.
 */
import { expect, test } from 'vitest'
import { mostOf, withModels } from './rows'

const model = (materialNo: string, canCollectionCount = 9) => ({
  materialNo,
  productName: '枪式摄像机',
  productModel: materialNo,
  canCollectionCount,
})
const row = (materialNo: string, thisCount: number, productSerialNum?: string) => ({
  ...model(materialNo),
  thisCount,
  productSerialNum,
})

test('changing the selected models keeps all other rows', () => {
  const rows = [row('a', 4), row('b', 2), row('a', 1, 's1')]
  const models = ['a', 'b', 'c'].map((one) => model(one))
  // The order of the selection doesn't matter: "a" keeps its place and its 4, "c" is added after
  // it with 0, and the device stays last.
  expect(withModels(rows, ['c', 'a'], models)).toEqual([
    row('a', 4),
    { ...model('c'), thisCount: 0 },
    rows[2],
  ])
  expect(withModels(rows, [], models)).toEqual([rows[2]])
})

test('listed and scanned products of one model share the available number', () => {
  const rows = [row('a', 4), row('a', 1, 's1'), row('a', 0, 's2'), row('b', 1, 's3')]
  // Of 5 available, "s1" takes 1, "s2" counts 0 and "s3" is another model, so 4 are left.
  expect(mostOf(rows[0]!, rows, 5)).toBe(4)
  expect(mostOf(rows[0]!, rows, 0)).toBe(0)
  expect(mostOf(rows[1]!, rows, 5)).toBe(1)
})
