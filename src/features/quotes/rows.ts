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

/** The row was entered by hand, so it isn't in the catalogue. */
export const isCustom = ({ quoteSource, quotaConfigId }: QuotationRow): boolean =>
  quoteSource ? Number(quoteSource) === SOURCE.custom : !quotaConfigId || String(quotaConfigId) === '0'

const priced = (row: QuotationRow): QuotationRow => ({ ...row, quotaAmount: amountOf(row) })

/** The part of a quotation that the user can change. */
export interface Quoted {
  remark: string
  /** In percent; empty until the user has chosen them. */
  profitRate: number | string
  taxRate: number | string
  solutions: { id: string; lists: Lists }[]
}
export const rowsOf = (quoted?: Pick<Quoted, 'solutions'>): QuotationRow[] =>
  (quoted?.solutions ?? []).flatMap(({ lists }) => KINDS.flatMap((kind) => lists[kind]))

/**
 * Gives the rows of a server without ids some of their own, by which they are told apart. They are made of what a row
 * is, so that the next load finds the same ones.
 */
export function identify({ solutions }: Pick<Quoted, 'solutions'>): void {
  for (const { lists } of solutions)
    for (const kind of KINDS) {
      const known = new Set<string>()
      for (const row of lists[kind]) {
        const { quotaName, brand, specifications, provinceName, cityName } = row
        const what = [kind, quotaName, brand, specifications, provinceName, cityName].join(' ')
        for (let count = 1; !row.id || known.has(row.id); count++) row.id = `${what} ${count}`
        known.add(row.id)
      }
    }
}

export const addRow = (rows: QuotationRow[], row: QuotationRow): void => void rows.push(priced(row))

/**
 * Applies the fields in which `row` differs from `before`, the row at the start of the change. If a colleague has
 * deleted the row meanwhile, it is added again.
 */
export function changeRow(rows: QuotationRow[], before: QuotationRow, row: QuotationRow): void {
  const there = rows.find(({ id }) => id === row.id)
  if (!there) return addRow(rows, row)
  const differs = Object.entries(row).filter(([name, value]) => value !== before[name as keyof QuotationRow])
  if (!differs.length) return
  Object.assign(there, Object.fromEntries(differs))
  there.quotaAmount = amountOf(there)
}

// ---- Several people in one quotation ----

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
  /** One person may have changed a row's price and another one its number, so the amount is computed again. */
  settle(joined, newest) {
    const there = new Map(rowsOf(newest).map((row) => [row.id, row]))
    for (const row of rowsOf(joined)) {
      const { price, quotaNum } = there.get(row.id) ?? row
      if (price !== row.price || quotaNum !== row.quotaNum) row.quotaAmount = amountOf(row)
    }
  },
} satisfies SharedRules<Quoted>

/** Which fields the form of a row has. */
export interface Form {
  /** All fields are entered by hand, from the name to the price. */
  custom?: boolean
  /** The price of labour depends on the city, so the row has province and city instead of brand and specification. */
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
    // The price may stay empty if the user doesn't know it yet.
    (row.price === '' || isAmount(row.price))
  )
}
