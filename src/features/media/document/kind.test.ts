import { expect, test } from 'vitest'
import { utils, write } from '@e965/xlsx'
import { kindOf, plainAddress } from './kind'
import { readOldSheets } from './oldSheets'

test('a workbook from before 2007 reads like newer ones', () => {
  const when = new Date(Date.UTC(2027, 0, 2, 9, 30))
  const rows = [
    ['点位', '数量', '时间'],
    ['东门岗亭', 6, when],
  ]
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet(rows, { UTC: true }), '清单')
  const file = write(book, { type: 'array', bookType: 'biff8' }) as ArrayBuffer
  expect(readOldSheets(file)).toEqual([{ sheet: '清单', data: rows }])
})

test.each([
  ['规程.PDF', 'pdf'],
  ['说明.docx', 'word'],
  ['旧说明.doc', 'other'],
  ['现场.JPG', 'picture'],
  ['2027.01.01 现场记录', undefined],
])('%s is shown as %s', (name, kind) => {
  expect(kindOf(name)).toBe(kind)
})

test.each([
  ['https://files/download?attachCode=c0de&.pdf', 'https://files/download?attachCode=c0de'],
  ['https://files/download?attachCode=c0de.pdf', 'https://files/download?attachCode=c0de'],
  ['https://files/plans/a.v2.pdf', 'https://files/plans/a.v2.pdf'],
  ['phone:/temp/a&b.pdf', 'phone:/temp/a&b.pdf'],
])('%s is loaded from %s', (address, plain) => {
  expect(plainAddress(address)).toBe(plain)
})
