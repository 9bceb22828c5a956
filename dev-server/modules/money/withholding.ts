import { AMOUNT, WITHDRAWAL } from '../../../src/api/records/money'
import { now } from '../../clock'
import { amountsOf, sumOf, type Amount } from './amounts'

/** The payroll partner withholds income tax since this day. */
const WITHHELD_SINCE = new Date(2026, 10, 19).getTime()

/** The income tax rates, each with the yearly income in yuan up to which it is valid. */
const RATES: [upTo: number, rate: number][] = [
  [36_000, 0.03],
  [144_000, 0.1],
  [300_000, 0.2],
  [420_000, 0.25],
  [660_000, 0.3],
  [960_000, 0.35],
  [Infinity, 0.45],
]
/** The share of a payment that is taxable. */
const COUNTED = 0.8

/** The tax on all payments of a year, in fen. */
function yearly(cents: number): number {
  const income = (cents / 100) * COUNTED
  let [tax, from] = [0, 0]
  for (const [upTo, rate] of RATES) {
    tax += Math.max(0, Math.min(income, upTo) - from) * rate
    from = upTo
  }
  return Math.round(tax * 100)
}

/** The tax on a payment: that on all payments of this year, minus what was withheld from earlier ones. */
export function taxOn(cents: number, earlier: number, kept = yearly(earlier)): number {
  return cents > 0 ? Math.max(0, yearly(earlier + cents) - kept) : 0
}

const yearOf = (time: number) => new Date(time).getFullYear()

/** The tax on a withdrawal now. The wallet and the withdrawal itself use the same rule. */
export function withheldFrom(userId: string, cents: number): number {
  const time = now()
  if (time < WITHHELD_SINCE) return 0
  const counts = (one: Amount) =>
    one.kind === AMOUNT.withdrawal &&
    one.state !== WITHDRAWAL.failed &&
    one.time >= WITHHELD_SINCE &&
    yearOf(one.time) === yearOf(time)
  // An earlier withdrawal may have failed since, which changes the tax on the later ones. So the amounts that were
  // really withheld count.
  const earlier = amountsOf(userId).filter(counts)
  const kept = earlier.reduce((sum, { tax = 0 }) => sum + tax, 0)
  return taxOn(cents, -sumOf(earlier), kept)
}
