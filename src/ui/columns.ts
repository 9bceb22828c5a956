/** A column of `DataTable`. */
export interface Column {
  /** The field of the rows, which is also used for the sum. */
  fieldName: string
  fieldDesc: string
  /** "slot": the page renders the cells itself. */
  fieldType?: 'slot' | (string & {})
  /** The column stays at its edge while the others scroll: "left"; any other value means right. */
  fixed?: 'left' | 'right' | (string & {})
  align?: 'left' | 'center' | 'right'
  /** In px. Columns without a width share the remaining room. */
  width?: number | string
}

/** Calculates the column widths for a table of this width; no column is narrower than `least`. */
export function widthsOf(columns: Column[], room: number, least: number): number[] {
  const told = columns.map(({ width }) => Number.parseFloat(String(width)) || 0)
  const open = told.filter((width) => !width).length
  const taken = told.reduce((sum, width) => sum + (width || least), 0)
  const more = open ? Math.floor(Math.max(0, room - taken) / open) : 0
  return told.map((width) => width || least + more)
}

/** Calculates the offsets of sticky columns from the table's edge; undefined for those that scroll. */
export function edgesOf(columns: Column[], widths: number[], before = 0): (number | undefined)[] {
  const edges: (number | undefined)[] = columns.map(() => undefined)
  let left = before
  let right = 0
  columns.forEach(({ fixed }, index) => {
    if (fixed !== 'left') return
    edges[index] = left
    left += widths[index]!
  })
  for (let index = columns.length - 1; index >= 0; index--) {
    const { fixed } = columns[index]!
    if (!fixed || fixed === 'left') continue
    edges[index] = right
    right += widths[index]!
  }
  return edges
}
