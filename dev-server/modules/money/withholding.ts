import { AMOUNT, WITHDRAWAL } from '../../../src/api/records/money'
import { now } from '../../clock'
import { amountsOf, sumOf, type Amount } from './amounts'

/** Since this day the payroll partner withholds the income tax. */
const WITHHELD_SINCE = new Date(2026, 10, 19).getTime()

/** A year's income in yuan up to which each rate holds. */
const RATES: [upTo: number, rate: number][] = [
  [36_000, 0.03],
  [144_000, 0.1],
  [300_000, 0.2],
  [420_000, 0.25],
  [660_000, 0.3],
  [960_000, 0.35],
  [Infinity, 0.45],
]
/** So much of it counts as income. */
const COUNTED = 0.8

/** The tax on a year's payments, in hundredths like them. */
function yearly(cents: number): number {
  const income = (cents / 100) * COUNTED
  let [tax, from] = [0, 0]
  for (const [upTo, rate] of RATES) {
    tax += Math.max(0, Math.min(income, upTo) - from) * rate
    from = upTo
  }
  return Math.round(tax * 100)
}

/** What is withheld of a payment: the tax on all of this year's, less what was kept of the earlier ones. */
export function taxOn(cents: number, earlier: number, kept = yearly(earlier)): number {
  return cents > 0 ? Math.max(0, yearly(earlier + cents) - kept) : 0
}

const yearOf = (time: number) => new Date(time).getFullYear()

/** The one rule by which the wallet shows the tax and a withdrawal keeps it. */
export function withheldFrom(userId: string, cents: number): number {
  const time = now()
  if (time < WITHHELD_SINCE) return 0
  const counts = (one: Amount) =>
    one.kind === AMOUNT.withdrawal &&
    one.state !== WITHDRAWAL.failed &&
    one.time >= WITHHELD_SINCE &&
    yearOf(one.time) === yearOf(time)
  // Another one may have come back since, on top of which these were taxed.
  const earlier = amountsOf(userId).filter(counts)
  const kept = earlier.reduce((sum, { tax = 0 }) => sum + tax, 0)
  return taxOn(cents, -sumOf(earlier), kept)
}
