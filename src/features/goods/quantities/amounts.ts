import type { QuantityRow } from '@/api/records/quantity'
import { plus, times } from '@/lib/decimal'

/** What stays of an amount as it is typed or pasted: digits with one point and three more behind it at most. */
export function getNumber(text: string): string {
  const [whole = '', ...rest] = text.replace(/[^\d.]/g, '').split('.')
  if (!rest.length) return whole
  return `${whole || '0'}.${rest.join('').slice(0, 3)}`
}

/** An amount without what typing has left over: "08." is 8. */
export const amountWhole = (text: string): string => (text === '' ? '' : String(Number(text)))

export const isNothing = (amount: string): boolean => !Number(amount)

/** What the server says was done; where it says nothing, nothing was. */
export const amountOf = ({ actualAmount }: QuantityRow): string =>
  Number(actualAmount) ? String(actualAmount) : '0'

const priceOf = ({ unitPrice }: QuantityRow) => Number(unitPrice) || 0

/** In yuan, as it is written. */
export const rowTotalOf = (row: QuantityRow, amount: string): string =>
  amount === '' ? '' : times(Number(amount), priceOf(row)).toFixed(2)

export const moneyOf = (rows: QuantityRow[], amount: (row: QuantityRow) => string): string =>
  rows.reduce((sum, row) => plus(sum, times(Number(amount(row)), priceOf(row))), 0).toFixed(2)
