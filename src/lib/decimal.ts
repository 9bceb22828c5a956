/** Decimal arithmetic without the rounding errors of floating point: 0.1 and 0.2 are 0.3. */

/** The number of decimal places. */
function decimalsOf(number: number): number {
  const [digits = '', power = '0'] = String(number).split('e')
  return Math.max(0, (digits.split('.')[1]?.length ?? 0) - Number(power))
}

/** Rounds to so many decimal places; an exact half goes up. */
export const round = (number: number, decimals = 2): number => Number(number.toFixed(Math.min(decimals, 20)))

export const plus = (one: number, other: number): number =>
  round(one + other, Math.max(decimalsOf(one), decimalsOf(other)))

export const times = (one: number, other: number): number =>
  round(one * other, decimalsOf(one) + decimalsOf(other))

/**
 * The sum of all numbers in a list, also of those written as texts. Empty values count as 0; undefined when there is
 * no number at all.
 */
export function sum(values: unknown[]): number | undefined {
  const numbers = values
    .map((value) => (value === undefined ? Number.NaN : Number(value)))
    .filter((number) => !Number.isNaN(number))
  return numbers.length ? numbers.reduce(plus, 0) : undefined
}

const written = (full: boolean, sign?: '+') => {
  const signDisplay = sign ? 'exceptZero' : 'auto'
  return full
    ? new Intl.NumberFormat('zh-CN', { style: 'currency', currency: 'CNY', signDisplay })
    : new Intl.NumberFormat('zh-CN', { maximumFractionDigits: 2, signDisplay })
}
const [inFull, change, plain, plainChange] = [
  written(true),
  written(true, '+'),
  written(false),
  written(false, '+'),
]

/** An amount of money as people read it: "¥1,042.00"; with "+", as a change: "+¥1,042.00". */
export const yuan = (amount: unknown, sign?: '+'): string =>
  (sign ? change : inFull).format(Number(amount) || 0)

/**
 * The same where "元" or a heading names the unit: "1,042", "1,042.50". A text keeps its decimals, and what isn't a number
 * stays as it is.
 */
export function money(amount: unknown, sign?: '+'): string {
  const number = Number(amount ?? Number.NaN)
  if (amount === '' || Number.isNaN(number)) return String(amount ?? '')
  const text = (sign ? plainChange : plain).format(number || 0)
  const [, decimals = ''] = text.split('.')
  if (decimals.length === 1) return `${text}0`
  return decimals || !String(amount).includes('.') ? text : `${text}.00`
}
