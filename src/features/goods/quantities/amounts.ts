import type { QuantityRow } from '@/api/records/quantity'
import { plus, times } from '@/lib/decimal'

/**
 * Removes invalid characters from a typed or pasted amount: it has one decimal point at most, and up to three decimals.
 */
export function getNumber(text: string): string {
  const [whole = '', ...rest] = text.replace(/[^\d.]/g, '').split('.')
  if (!rest.length) return whole
  return `${whole || '0'}.${rest.join('').slice(0, 3)}`
}

/** Normalises a typed amount: "08." becomes "8". */
export const amountWhole = (text: string): string => (text === '' ? '' : String(Number(text)))

export const isNothing = (amount: string): boolean => !Number(amount)

/** The reported amount; "0" if there is none. */
export const amountOf = ({ actualAmount }: QuantityRow): string =>
  Number(actualAmount) ? String(actualAmount) : '0'

const priceOf = ({ unitPrice }: QuantityRow) => Number(unitPrice) || 0

/** The price of a row in yuan, with two decimals. */
export const rowTotalOf = (row: QuantityRow, amount: string): string =>
  amount === '' ? '' : times(Number(amount), priceOf(row)).toFixed(2)

export const moneyOf = (rows: QuantityRow[], amount: (row: QuantityRow) => string): string =>
  rows.reduce((sum, row) => plus(sum, times(Number(amount(row)), priceOf(row))), 0).toFixed(2)
