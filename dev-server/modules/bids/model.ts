import type { PastRound, Progress } from '../../../src/api/records/bid'
import { now } from '../../clock'
import { collection } from '../../store'

/**
 * In a bidding, providers enter a price in each round, and can only lower it. The state depends on the clock and is
 * computed when somebody looks at it. The competitors are simulated, and nobody sees their prices.
 */
export interface Invitation {
  id: string
  supplierId: string
  projectName: string
  networkName: string
  /** The demands that are combined in it. */
  demands?: string[]
  begin: number
  /** The highest price of the first round. */
  firstPrice: number
  /** The most that the maker pays. */
  budget: number
  rounds: number
  /** The length of a round in milliseconds. */
  length: number
  /** The final prices of the competitors, as fractions of the first price. */
  rivals: number[]
  /** The provider's prices, by round. */
  prices: Record<number, number>
  decided?: { time: number; how: 'won' | 'lost' | 'fewBidders' | 'tooDear' }
}

export const invitations = collection<Invitation>('bids')

/** The length of the check before the first round, and of that after the last one. */
const CHECK = 5000
const LOOK = 10_000

/** The current round, from 1; 0 before the first, and more than `rounds` after the last. */
function roundAt({ begin, length, rounds }: Invitation, time: number): number {
  const since = time - begin - CHECK
  return since < 0 ? 0 : Math.min(Math.floor(since / length), rounds) + 1
}
export const openRound = (one: Invitation) => roundAt(one, now())
const endOf = ({ begin, length }: Invitation, round: number) => begin + CHECK + round * length

export const secondsLeft = (one: Invitation) => Math.floor((endOf(one, openRound(one)) - now()) / 1000)

export function progressOf(one: Invitation): Progress {
  if (one.decided) return one.decided.how === 'won' ? 7 : one.decided.how === 'lost' ? 6 : 8
  const round = openRound(one)
  if (!round) return now() < one.begin ? 0 : 1
  if (round <= one.rounds) return one.prices[round] === undefined ? 2 : 3
  return one.prices[one.rounds] !== undefined && now() < endOf(one, one.rounds) + LOOK ? 4 : 5
}

/** The valid price after a round: without a new price, the last one counts. */
function priceAfter({ prices }: Invitation, round: number): number | undefined {
  for (let past = round; past > 0; past--) if (prices[past] !== undefined) return prices[past]
  return undefined
}
const rivalAfter = ({ firstPrice, rounds }: Invitation, lowest: number, round: number) =>
  firstPrice * (1 - (1 - lowest) * (round / rounds))

export function standing(one: Invitation, round: number): Omit<PastRound, 'quoteRound'> {
  const quoteAmount = priceAfter(one, round)
  if (quoteAmount === undefined) return {}
  const lower = one.rivals.filter((lowest) => rivalAfter(one, lowest, round) < quoteAmount)
  return { quoteAmount, rank: lower.length + 1 }
}

export const pastRounds = (one: Invitation): PastRound[] =>
  Array.from({ length: Math.max(0, Math.min(openRound(one) - 1, one.rounds)) }, (_, index) => ({
    quoteRound: index + 1,
    ...standing(one, index + 1),
  }))

/** The lowest price wins if it is within the budget. */
export function judge(one: Invitation): NonNullable<Invitation['decided']>['how'] {
  const { quoteAmount = Infinity, rank } = standing(one, one.rounds)
  const lowest = Math.min(quoteAmount, ...one.rivals.map((rival) => rivalAfter(one, rival, one.rounds)))
  return lowest > one.budget ? 'tooDear' : rank === 1 ? 'won' : 'lost'
}
