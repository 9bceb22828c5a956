/** Sums and products of decimal numbers as people work them out on paper: 0.1 and 0.2 are 0.3. */

/** How many digits a number has behind its point. */
function decimalsOf(number: number): number {
  const [digits = '', power = '0'] = String(number).split('e')
  return Math.max(0, (digits.split('.')[1]?.length ?? 0) - Number(power))
}

/** The nearest number with so many digits behind its point; an exact half goes up. */
export const round = (number: number, decimals = 2): number => Number(number.toFixed(Math.min(decimals, 20)))

export const plus = (one: number, other: number): number =>
  round(one + other, Math.max(decimalsOf(one), decimalsOf(other)))

export const times = (one: number, other: number): number =>
  round(one * other, decimalsOf(one) + decimalsOf(other))

/** The sum of all that are numbers, written or not. Empty ones count as 0; nothing where there is no number at all. */
export function sum(values: unknown[]): number | undefined {
  const numbers = values
    .map((value) => (value === undefined ? Number.NaN : Number(value)))
    .filter((number) => !Number.isNaN(number))
  return numbers.length ? numbers.reduce(plus, 0) : undefined
}
