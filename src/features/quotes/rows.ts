import { markRaw, toRaw } from 'vue'
import { QUOTED, SOURCE, type QuotationRow, type QuotedKind } from '@/api/records/quote'
import { amountOf, isAmount } from '@/lib/quoted'

export const KINDS = Object.values(QUOTED)

export const TITLES: Record<QuotedKind, string> = { 1: '材料报价', 2: '人工报价', 3: '其他报价' }

export type Lists = Record<QuotedKind, QuotationRow[]>

export const noLists = (): Lists => ({ 1: [], 2: [], 3: [] })

export const emptyRow = (): QuotationRow => ({
  id: '',
  className: '',
  quotaName: '',
  brand: '',
  specifications: '',
  provinceName: '',
  cityName: '',
  unit: '',
  price: '',
  quotaNum: '',
  quotaAmount: 0,
  quotaConfigId: '',
  standardCode: '',
  quoteSource: '',
})

/** Typed by hand, and in no catalogue. */
export const isCustom = ({ quoteSource, quotaConfigId }: QuotationRow): boolean =>
  quoteSource ? Number(quoteSource) === SOURCE.custom : !quotaConfigId || String(quotaConfigId) === '0'

/**
 * What one has changed in a quotation and not saved yet. It lies over whatever the server has, so that colleagues'
 * rows stay.
 */
export interface Changes {
  /** By the list in which they are. */
  added: Record<string, QuotationRow[]>
  /** Only what was changed, by the rows' ids. */
  changed: Record<string, Partial<QuotationRow>>
  /** The same rows as a whole, in case a colleague deletes them meanwhile. */
  whole: Record<string, { list: string; row: QuotationRow }>
  removed: string[]
  /** How they looked then, by their ids: a colleague who has changed one since still wants it. */
  removedAs: Record<string, QuotationRow>
  /** Null: as it was. */
  remark: string | null
  /** What it said when he wrote that. */
  remarkBefore: string | null
  profitRate: number | null
  taxRate: number | null
}

export const noChanges = (): Changes => ({
  added: {},
  changed: {},
  whole: {},
  removed: [],
  removedAs: {},
  remark: null,
  remarkBefore: null,
  profitRate: null,
  taxRate: null,
})

export const listKey = (solution: string, kind: QuotedKind) => `${solution} ${kind}`

const isSame = (row: QuotationRow, other: QuotationRow) =>
  Object.entries(other).every(([name, value]) => String(row[name as keyof QuotationRow]) === String(value))

/** He has deleted it, and a colleague has changed it since: it is for him to see that first. */
export const isWantedBack = (row: QuotationRow, { removed, removedAs }: Changes): boolean =>
  removed.includes(row.id) && !!removedAs[row.id] && !isSame(row, removedAs[row.id]!)

/** A list as the user sees it: the server's rows with his changes, those that are gone from there, then his own. */
export function laidOver(stored: QuotationRow[], key: string, mine: Changes): QuotationRow[] {
  const added = new Map((mine.added[key] ?? []).map((row) => [row.id, row]))
  const removed = new Set(mine.removed)
  const rows: QuotationRow[] = []
  const gone = new Map(Object.entries(mine.whole).filter(([, { list }]) => list === key))
  for (const row of stored) {
    gone.delete(row.id)
    // An earlier save may have arrived though its answer didn't: then his row is there already.
    const change = added.get(row.id) ?? mine.changed[row.id]
    added.delete(row.id)
    if (!removed.has(row.id) || isWantedBack(row, mine))
      rows.push(change ? priced({ ...row, ...change }) : row)
  }
  return [...rows, ...[...gone.values()].map(({ row }) => row), ...added.values()]
}

/** A remark as the user wrote it, with the lines that a colleague has saved since. */
export function remarkOver(stored: string, { remark, remarkBefore }: Changes): string {
  if (remark === null) return stored
  const before = remarkBefore ?? stored
  const since = stored.split('\n').filter((line) => !before.includes(line) && !remark.includes(line))
  return [remark, ...since].join('\n')
}

const priced = (row: QuotationRow): QuotationRow => ({ ...row, quotaAmount: amountOf(row) })

// What has changed comes new as a whole: then Vue needn't look through hundreds of rows at each change.

const ownOf = (mine: Changes, key: string): QuotationRow[] => toRaw(mine.added[key]) ?? []

export function addRow(mine: Changes, key: string, row: QuotationRow): void {
  mine.added[key] = markRaw([...ownOf(mine, key), priced(row)])
}

/** `before` is how the row looked when the change began. */
export function changeRow(mine: Changes, key: string, before: QuotationRow, row: QuotationRow): void {
  const own = ownOf(mine, key)
  if (own.some(({ id }) => id === row.id))
    return void (mine.added[key] = markRaw(own.map((one) => (one.id === row.id ? priced(row) : one))))
  const differs = Object.entries(row).filter(([name, value]) => value !== before[name as keyof QuotationRow])
  if (!differs.length) return
  mine.changed[row.id] = markRaw({ ...mine.changed[row.id], ...Object.fromEntries(differs) })
  mine.whole[row.id] = markRaw({ list: key, row: priced(row) })
}

/** `stored` is the row as the server has it, if it does. */
export function removeRow(
  mine: Changes,
  key: string,
  { id }: QuotationRow,
  stored: QuotationRow | undefined,
): void {
  if (mine.added[key]) mine.added[key] = markRaw(ownOf(mine, key).filter((row) => row.id !== id))
  delete mine.changed[id]
  delete mine.whole[id]
  if (!mine.removed.includes(id)) mine.removed.push(id)
  if (stored) mine.removedAs[id] = markRaw({ ...stored })
}

/** How a row is filled in. */
export interface Form {
  /** By hand, from its name to its price. */
  custom?: boolean
  /** Labour that costs something else in each city: it has a province and a city in place of brand and specification. */
  districts?: boolean
}

export function isComplete(row: QuotationRow, { custom, districts }: Form): boolean {
  const needed = [
    ...(districts ? ([row.provinceName, row.cityName] as const) : ([row.brand, row.specifications] as const)),
    ...(custom ? [row.quotaName, row.unit, row.price] : []),
  ]
  return (
    needed.every((text) => !!text.trim()) &&
    isAmount(row.quotaNum) &&
    // Who doesn't know the price yet may leave it open.
    (row.price === '' || isAmount(row.price))
  )
}
