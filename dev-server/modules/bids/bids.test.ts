/*
 * Checks the stage, ranking and outcome that the model computes for an invitation at chosen
 * moments.
 */
import { expect, it } from 'vitest'
import { at } from '../../clock'
import { judge, pastRounds, progressOf, secondsLeft, type Invitation } from './model'

/** Two rounds of one minute each, which start after five seconds. */
const one = (prices: Invitation['prices'] = {}, more: Partial<Invitation> = {}): Invitation => ({
  id: '1',
  supplierId: 'a',
  projectName: '',
  networkName: '',
  begin: 1000_000,
  length: 60_000,
  firstPrice: 100,
  budget: 95,
  rounds: 2,
  rivals: [0.9, 0.94],
  prices,
  ...more,
})
const after = <T>(seconds: number, run: () => T): T => at(1000_000 + seconds * 1000, run)

// The seconds count from `begin`. The check takes 5, so the rounds end at 65 and 125, and stage 4
// can last until 135.
it.each([
  ['before it begins', -1, {}, 0],
  ['while bidders are checked', 4, {}, 1],
  ['in the first round', 6, {}, 2],
  ['after its price', 6, { 1: 97 }, 3],
  ['in the second round', 66, { 1: 97 }, 2],
  ['just after the last price', 126, { 1: 97, 2: 92 }, 4],
  ['later', 140, { 1: 97, 2: 92 }, 5],
  ['just after the last round without a price', 126, { 1: 97 }, 5],
])('is %s in its stage', (_, seconds, prices, progress) =>
  expect(after(seconds, () => progressOf(one(prices)))).toBe(progress),
)

it('ranks a price among the rivals of its round, and keeps to the last one named', () => {
  expect(after(65, () => secondsLeft(one()))).toBe(60)
  // After round 1 the rivals stand at 95 and 97, so 96 is second. After round 2 they stand at 90
  // and 94, so the same price is third.
  expect(after(130, () => pastRounds(one({ 1: 96 })))).toEqual([
    { quoteRound: 1, quoteAmount: 96, rank: 2 },
    { quoteRound: 2, quoteAmount: 96, rank: 3 },
  ])
})

// The best rival ends at 90, which 89 beats and 91 doesn't; a budget of 80 is below both.
it.each([
  ['won', { 2: 89 }, 95],
  ['lost', { 2: 91 }, 95],
  ['lost', {}, 95],
  ['tooDear', { 2: 91 }, 80],
] as const)('is %s', (how, prices, budget) => expect(judge(one(prices, { budget }))).toBe(how))
