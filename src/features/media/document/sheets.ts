import { read, SSF, type CellObject, type WorkSheet } from '@e965/xlsx'

interface SheetCell {
  text: string
  isNumber: boolean
  /** The number of columns that the cell spans. */
  span: number
  /** The cell continues in the row below. */
  goesOn?: boolean
}

export interface ShownSheet {
  name: string
  /** The widths of the visible columns in px. */
  widths: number[]
  rows: SheetCell[][]
}

/** The sheets of an Excel or CSV file, with the values formatted as in Excel. */
export function readSheets(content: ArrayBuffer | string): ShownSheet[] {
  const options = { dense: true, cellNF: true, cellStyles: true, cellFormula: false, cellHTML: false }
  // In a CSV file, values such as "2027-01-02" and "007" must not be converted.
  const { SheetNames, Sheets } =
    typeof content === 'string'
      ? read(content, { ...options, type: 'string', raw: true })
      : read(content, { ...options, type: 'array' })
  return SheetNames.map((name) => ({ name, ...shown(Sheets[name]!) }))
}

function shown(sheet: WorkSheet): Pick<ShownSheet, 'widths' | 'rows'> {
  const cells = (sheet['!data'] ?? []) as ((CellObject | undefined)[] | undefined)[]
  const hidden = (all?: { hidden?: boolean }[]) => (index: number) => !!all?.[index]?.hidden
  const [isHiddenColumn, isHiddenRow] = [hidden(sheet['!cols']), hidden(sheet['!rows'])]
  const merges = sheet['!merges'] ?? []
  const last = merges.reduce((most, { e }) => Math.max(most, e.c), -1)
  const count = cells.reduce((most, row = []) => Math.max(most, row.findLastIndex(says) + 1), 0)
  const columns = Array.from({ length: count && Math.max(count, last + 1) }, (_, at) => at).filter(
    (at) => !isHiddenColumn(at),
  )
  const mergedIn = new Map<number, typeof merges>()
  for (const merge of merges)
    for (let row = merge.s.r; row <= Math.min(merge.e.r, cells.length); row++)
      mergedIn.set(row, [...(mergedIn.get(row) ?? []), merge])

  const rows = cells.slice(0, cells.findLastIndex((row) => row?.some(says)) + 1).flatMap((row = [], at) => {
    if (isHiddenRow(at)) return []
    const here = mergedIn.get(at) ?? []
    return [
      columns.flatMap((column): SheetCell[] => {
        const merge = here.find(({ s, e }) => s.c <= column && column <= e.c)
        const covered = merge ? columns.filter((one) => merge.s.c <= one && one <= merge.e.c) : [column]
        if (covered[0] !== column) return []
        // A merged cell shows its text only in its first row.
        const cell = merge ? (merge.s.r === at ? row[merge.s.c] : undefined) : row[column]
        const goesOn = !!merge && at < merge.e.r
        return [{ text: textOf(cell), isNumber: cell?.t === 'n', span: covered.length, goesOn }]
      }),
    ]
  })
  return { rows, widths: widthsOf(rows, columns.length) }
}

const says = (cell?: CellObject) => !!cell && cell.t !== 'z' && cell.v !== ''

/** The file stores these two formats as "the local format", so they are replaced by the Chinese ones. */
const local: Record<string, string> = { 'm/d/yy': 'yyyy/m/d', 'm/d/yy h:mm': 'yyyy/m/d h:mm' }

/** Chinese versions of Excel write characters such as ¥ and 年 into a format without quotes, which the library needs. */
const quoted = (form: string): string =>
  form.replace(/"[^"]*"|\[[^\]]*\]|[\\_*].|[^\p{ASCII}€]+/gu, (part) =>
    /^\P{ASCII}/u.test(part) ? `"${part}"` : part,
  )

function textOf(cell?: CellObject): string {
  if (!cell) return ''
  const { t, v, w, z = '' } = cell
  const form = local[z] ?? (w === undefined && z ? quoted(String(z)) : '')
  try {
    if (form && t === 'n') return SSF.format(form, v).trim()
  } catch {
    // For an invalid format the plain number is shown.
  }
  return (w ?? String(v ?? '')).trim()
}

/**
 * The width of each column, by its content in the first rows. Cells that span several columns use their total width.
 */
function widthsOf(rows: SheetCell[][], count: number): number[] {
  const needed = Array.from({ length: count }, () => 48)
  for (const row of rows.slice(0, 100)) {
    let column = 0
    for (const { text, span } of row) {
      if (span === 1) needed[column] = Math.max(needed[column]!, Math.min(240, widthOf(text) + 26))
      column += span
    }
  }
  return needed
}

/** The width in px at a font size of 14. Chinese characters are twice as wide. */
const widthOf = (text: string) =>
  Math.max(
    ...text.split('\n').map((line) => [...line].reduce((sum, sign) => sum + (sign > '\u2E80' ? 14 : 8), 0)),
  )
