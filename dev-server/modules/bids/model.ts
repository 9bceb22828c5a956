import type { PastRound, Progress } from '../../../src/api/records/bid'
import { now } from '../../clock'
import { collection } from '../../store'

/**
 * Providers name prices in rounds, each lower than the last if they like. All of it runs by the clock: in which stage
 * an invitation is gets worked out when somebody looks. Rivals bid by themselves, and nobody else learns their prices.
 */
export interface Invitation {
  id: string
  supplierId: string
  projectName: string
  networkName: string
  /** Several demands in one. */
  demands?: string[]
  begin: number
  /** From which the prices go down. */
  firstPrice: number
  /** More than this the maker doesn't pay. */
  budget: number
  rounds: number
  /** How long a round is, in milliseconds. */
  length: number
  /** How low each rival goes in the end, as a part of the first price. */
  rivals: number[]
  /** What the provider named, by rounds. */
  prices: Record<number, number>
  decided?: { time: number; how: 'won' | 'lost' | 'fewBidders' | 'tooDear' }
}

export const invitations = collection<Invitation>('bids')

/** Who may take part is checked first; the last prices are looked through before the review. */
const CHECK = 5000
const LOOK = 10_000

/** The round that is open now, from 1; 0 before the first, and more than there are after the last. */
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

/** What stands after a round: who names no price keeps to his last one. */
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

/** The lowest price wins, if the maker can pay it. */
export function judge(one: Invitation): NonNullable<Invitation['decided']>['how'] {
  const { quoteAmount = Infinity, rank } = standing(one, one.rounds)
  const lowest = Math.min(quoteAmount, ...one.rivals.map((rival) => rivalAfter(one, rival, one.rounds)))
  return lowest > one.budget ? 'tooDear' : rank === 1 ? 'won' : 'lost'
}
