import { read, SSF, type CellObject, type WorkSheet } from '@e965/xlsx'

interface SheetCell {
  text: string
  isNumber: boolean
  /** Over how many columns it reaches. */
  span: number
  /** It goes on in the row below. */
  goesOn?: boolean
}

export interface ShownSheet {
  name: string
  /** In px, of each column that shows. */
  widths: number[]
  rows: SheetCell[][]
}

/** The sheets of an Excel file of any age, or of a text with commas, as Excel itself shows them. */
export function readSheets(content: ArrayBuffer | string): ShownSheet[] {
  const options = { dense: true, cellNF: true, cellStyles: true, cellFormula: false, cellHTML: false }
  // In a text, "2027-01-02" and "007" stay as they were written.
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
        // The rows below the first one of a merged cell stay empty.
        const cell = merge ? (merge.s.r === at ? row[merge.s.c] : undefined) : row[column]
        const goesOn = !!merge && at < merge.e.r
        return [{ text: textOf(cell), isNumber: cell?.t === 'n', span: covered.length, goesOn }]
      }),
    ]
  })
  return { rows, widths: widthsOf(rows, columns.length) }
}

const says = (cell?: CellObject) => !!cell && cell.t !== 'z' && cell.v !== ''

/** These two look as the phone's country writes dates: the file names no form of its own. */
const local: Record<string, string> = { 'm/d/yy': 'yyyy/m/d', 'm/d/yy h:mm': 'yyyy/m/d h:mm' }

/** Chinese Excel writes signs such as ¥ and 年 into a form as they are; the library wants them between quotes. */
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
    // A form that nobody can read leaves the bare number.
  }
  return (w ?? String(v ?? '')).trim()
}

/** As wide as the first rows need. What reaches over several columns has their room. */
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

/** In px at a size of 14: signs of Chinese take the whole square. */
const widthOf = (text: string) =>
  Math.max(
    ...text.split('\n').map((line) => [...line].reduce((sum, sign) => sum + (sign > '\u2E80' ? 14 : 8), 0)),
  )
