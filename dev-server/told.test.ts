import { expect, test } from 'vitest'
import { allSteps } from './scenarios'
import { collection } from './store'
import { playServer } from './testing'

await playServer()
const waiting = collection<{ id: string }>('pushes')

/** What nobody waits for: it changes what the next look at a page shows, or is the work of the maker's own people. */
const SILENT = [
  'signAgain',
  'annualReport',
  'taxQuestion',
  'issuePolicy',
  'duty',
  'staffLeaves',
  'classicSop',
  'newOrder',
  'grabbed',
  'feedback',
  'newProject',
  'changeTemplate',
  'signBill',
  'settle',
  'invoice',
  // Only the last of several desks has news for the provider.
  'audit',
  // The page that waits for these asks by itself.
  'startCheck',
  'endCheck',
]

test('who waits for a word of the maker hears it on his phone', async () => {
  const silent: string[] = []
  for (const [name, { records, ways = [{ more: {} }], run }] of allSteps()) {
    if (SILENT.includes(name)) continue
    let tried = 0
    waiting.clear()
    for (const { more } of ways)
      for (const { id } of records().slice(0, 3))
        try {
          await run(id, more)
          tried++
        } catch {
          // This one isn't ready for it.
        }
    if (tried && !waiting.all().length) silent.push(name)
  }
  expect(silent).toEqual([])
}, 60_000)
