import { QUOTED, SOURCE, type QuotationRow, type QuotedKind } from '@/api/records/quote'
import { amountOf, isAmount } from '@/lib/quoted'
import type { SharedRules } from '@/session/shared'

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

const priced = (row: QuotationRow): QuotationRow => ({ ...row, quotaAmount: amountOf(row) })

/** What the user can change of a quotation. */
export interface Quoted {
  remark: string
  /** In percent; empty until they were chosen. */
  profitRate: number | string
  taxRate: number | string
  solutions: { id: string; lists: Lists }[]
}
export const rowsOf = (quoted?: Pick<Quoted, 'solutions'>): QuotationRow[] =>
  (quoted?.solutions ?? []).flatMap(({ lists }) => KINDS.flatMap((kind) => lists[kind]))

export const addRow = (rows: QuotationRow[], row: QuotationRow): void => void rows.push(priced(row))

/** `before` is how the row looked when the change began. A colleague may have deleted it since: then it is there again. */
export function changeRow(rows: QuotationRow[], before: QuotationRow, row: QuotationRow): void {
  const there = rows.find(({ id }) => id === row.id)
  if (!there) return addRow(rows, row)
  const differs = Object.entries(row).filter(([name, value]) => value !== before[name as keyof QuotationRow])
  if (!differs.length) return
  Object.assign(there, Object.fromEntries(differs))
  there.quotaAmount = amountOf(there)
}

// ---- Several people at one quotation ----

const isRow = (part: unknown): part is QuotationRow =>
  !!part && typeof part === 'object' && 'quotaName' in part
const FIELDS: Partial<Record<string, string>> = {
  quotaNum: '数量',
  price: '单价',
  unit: '单位',
  brand: '品牌',
  specifications: '规格',
  remark: '备注',
  profitRate: '利润率',
  taxRate: '开票税率',
}

export const ROWS = {
  hasLines: (_owner, field) => field === 'remark',
  both(owner, field, theirs) {
    const name = FIELDS[field]
    if (name) return `${isRow(owner) ? `“${owner.quotaName}”的` : ''}${name}：同事填的是“${theirs as string}”`
  },
  kept(part, isOwn) {
    if (!isRow(part)) return
    return isOwn
      ? `同事删除了您改过的“${part.quotaName}”，您填的内容还在，保存会恢复；不需要的请删除`
      : `同事修改了您删除的“${part.quotaName}”，所以它还在；仍不需要的请再次删除`
  },
  /** One has changed the price of a row, another one its number. */
  settle(joined, newest) {
    const there = new Map(rowsOf(newest).map((row) => [row.id, row]))
    for (const row of rowsOf(joined)) {
      const { price, quotaNum } = there.get(row.id) ?? row
      if (price !== row.price || quotaNum !== row.quotaNum) row.quotaAmount = amountOf(row)
    }
  },
} satisfies SharedRules<Quoted>

// ---- What a former version of the app has kept ----

/** What somebody had changed, by lists ("solution kind") and the rows' ids. */
export interface Changes {
  added: Record<string, QuotationRow[]>
  changed: Record<string, Partial<QuotationRow>>
  whole: Record<string, { list: string; row: QuotationRow }>
  removed: string[]
  remark: string | null
  profitRate: number | null
  taxRate: number | null
}

export function withChanges(newest: Quoted, { added, changed, whole, removed, ...given }: Changes): Quoted {
  const solutions = newest.solutions.map(({ id, lists }) => {
    const listOf = (kind: QuotedKind) => {
      const key = `${id} ${kind}`
      const own = [
        ...Object.values(whole)
          .filter(({ list }) => list === key)
          .map(({ row }) => row),
        ...(added[key] ?? []),
      ]
      const there = new Set(lists[kind].map((row) => row.id))
      const stored = lists[kind].filter((row) => !removed.includes(row.id))
      return [
        ...stored.map((row) => (changed[row.id] ? priced({ ...row, ...changed[row.id] }) : row)),
        ...own.filter((row) => !there.has(row.id)),
      ]
    }
    return { id, lists: { 1: listOf('1'), 2: listOf('2'), 3: listOf('3') } }
  })
  const { remark, profitRate, taxRate } = newest
  return {
    remark: given.remark ?? remark,
    profitRate: given.profitRate ?? profitRate,
    taxRate: given.taxRate ?? taxRate,
    solutions,
  }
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
