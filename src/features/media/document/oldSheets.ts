import { read, utils } from '@e965/xlsx'
import type { Sheet } from 'read-excel-file/browser'

/** The sheets of a file from before 2007 (".xls"), as those of newer ones are read. */
export function readOldSheets(content: ArrayBuffer): Sheet[] {
  const { SheetNames, Sheets } = read(content, { cellDates: true, UTC: true })
  return SheetNames.map((sheet) => ({
    sheet,
    data: utils.sheet_to_json(Sheets[sheet]!, { header: 1, defval: null, blankrows: true, UTC: true }),
  }))
}
