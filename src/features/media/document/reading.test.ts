/*
 * Checks the document readers with small inputs: a workbook built in memory and written in two
 * formats, a CSV string, and packed .doc and .ppt samples. The tables go through readSheets, which
 * must return the displayed text, spans and widths; the old files go through oldPages, which
 * returns one string per page. One sample is altered in memory first, to show that reading still
 * ends.
 */
import { readFileSync } from 'node:fs'
import { gunzipSync } from 'node:zlib'
import { CFB, utils, write, type BookType } from '@e965/xlsx'
import { expect, test } from 'vitest'
import { oldPages } from './old'
import { readSheets } from './sheets'

/** A test file with a heading over all columns, a hidden column, and values in many formats. */
function workbook(bookType: BookType): ArrayBuffer {
  const sheet = utils.aoa_to_sheet([
    ['施工清单 2027'],
    ['序号', '底价', '进度', '金额', '开工', '签到'],
    [1, 900, 0.256, 1234.5, 46389, 46389.39],
    [2, 900, 1, -8, 46390, ''],
  ])
  const forms = {
    C3: '0.0%',
    C4: '0%',
    D3: '"¥"#,##0.00',
    D4: '_ ¥* #,##0.00_ ;_ ¥* \\-#,##0.00_ ',
    E3: 'm/d/yy',
    F3: 'm/d/yy h:mm',
  }
  // The formats are set on cells that already hold plain numbers. 46389.39 in F3 thus has to come
  // out as 2027/1/2 9:21, since 0.39 of a day is 9.36 hours.
  for (const [place, z] of Object.entries({ ...forms, E4: 'yyyy年m月d日' })) sheet[place].z = z
  sheet['!merges'] = [utils.decode_range('A1:F1')]
  sheet['!cols'] = [{ wch: 6 }, { wch: 6, hidden: true }]
  const book = utils.book_new()
  utils.book_append_sheet(book, sheet, '清单')
  return write(book, { type: 'array', bookType }) as ArrayBuffer
}

test.each<BookType>(['xlsx', 'biff8'])('a workbook (%s) shows what Excel shows', (type) => {
  const [{ name, rows, widths }] = readSheets(workbook(type)) as [ReturnType<typeof readSheets>[0]]
  expect(name).toBe('清单')
  expect(rows.map((row) => row.map(({ text }) => text))).toEqual([
    ['施工清单 2027'],
    ['序号', '进度', '金额', '开工', '签到'],
    ['1', '25.6%', '¥1,234.50', '2027/1/2', '2027/1/2 9:21'],
    ['2', '100%', '¥-8.00', '2027年1月3日', ''],
  ])
  // The heading spans all columns, so it doesn't make the first one wider.
  expect(rows[0]![0]!.span).toBe(5)
  // The widest single cell here is 序号, which needs 2 × 14 + 26 = 54 px. The heading would need 4 ×
  // 14 + 5 × 8 + 26 = 122.
  expect(widths[0]).toBeLessThan(60)
})

test('a CSV file is shown as a table, without converting its values', () => {
  const [{ rows }] = readSheets('编号,日期\n007,2027-01-02') as [ReturnType<typeof readSheets>[0]]
  expect(rows.map((row) => row.map(({ text }) => text))).toEqual([
    ['编号', '日期'],
    ['007', '2027-01-02'],
  ])
})

/**
 * Copying gives the bytes a buffer of their own. A Node buffer can be a view into a larger one,
 * and then `.buffer` would contain foreign bytes.
 */
const sample = (name: string) => Uint8Array.from(gunzipSync(readFileSync(`tests/${name}.gz`)))

test('shows the text of files from before 2007', () => {
  const pagesOf = (name: string) => oldPages(sample(name).buffer)
  expect(pagesOf('rules.doc')).toEqual([
    '高处作业安全操作规程\n作业前检查安全带 Model DS-2CD，每班一次。\n序号\t检查项\n1\t梯子\n最后一段 链接文字。',
  ])
  expect(pagesOf('training.ppt')).toEqual(['云台维护培训\n第一步：断电\nStep two', '第二页'])
})

test('reads a damaged presentation whose list of saves is an endless loop', () => {
  const file = CFB.read(sample('training.ppt'), { type: 'array' })
  const viewOf = (name: string) => {
    const entry = CFB.find(file, name)!
    // The copy is also put back into the entry, so that changes through the view end up in the
    // file written below.
    const bytes = (entry.content = Uint8Array.from(entry.content as Uint8Array) as never) as Uint8Array
    return new DataView(bytes.buffer)
  }
  const save = viewOf('/Current User').getUint32(16, true)
  // The number read above is the position of the latest save. Its link to the save before now
  // holds that same position, so following it leads back to the same place.
  viewOf('/PowerPoint Document').setUint32(save + 16, save, true)
  const broken = CFB.write(file, { type: 'array' }) as unknown as number[]
  expect(oldPages(Uint8Array.from(broken).buffer)).toHaveLength(2)
})
