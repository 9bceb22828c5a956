/*
 * Sends values of the wrong kind to the registered handlers over HTTP and expects no answer with
 * status 500. The schema of a call gives the shape of its body, and one hostile value at a time
 * takes the place of each single value in it. The other tests check that calls have a schema and
 * that a transaction which fails halfway puts the records back.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { cancelAccount, loginout } from '../src/api/accounts'
import { namesOf } from './names'
import { handlers } from './on'
import { pathOf } from './path'
import type { Schema } from './convert'
import { schemasOf } from './schemas'
import { transaction, collection } from './store'
import { logIn, playServer } from './testing'
import { sessionOf } from './who'

await playServer()

/** What no page sends, in the place of every single value that a call takes. */
const HOSTILE: [string, unknown][] = [
  ['nothing', undefined],
  ['null', null],
  ['an empty text', ''],
  ['a strange word', '__proto__'],
  ['a long number', '9'.repeat(400)],
  ['a number below 0', -7.5],
  ['a list', [null]],
  ['a list of nothing, as JSON', '[null]'],
  ['a record', { a: 1 }],
]

/**
 * Keeps the lists and records of a schema and replaces what stands at their ends: `{ 'id?':
 * 'text', list: ['number'] }` with -7.5 becomes `{ id: -7.5, list: [-7.5] }`. The "?" only marks a
 * field as optional, so it must not reach the name that is sent.
 */
const filled = (schema: Schema, value: unknown): unknown => {
  if (Array.isArray(schema)) return [filled(schema[0] as Schema, value)]
  if (typeof schema !== 'object' || !schema) return value
  return Object.fromEntries(
    Object.entries(schema).map(([name, kind]) => [name.replace('?', ''), filled(kind, value)]),
  )
}

beforeAll(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterAll(() => vi.restoreAllMocks())

test.each(['00', '01', '03', '05', '07'])(
  'no value from %s breaks a handler',
  async (who) => {
    const { token } = await logIn(who)
    const failed: string[] = []
    const known = new Set<string>()
    for (const { endpoint, hasTail } of handlers) {
      const { method, address } = endpoint
      const path = pathOf(address) + (hasTail ? '/x' : '')
      // With these the login would end, and all that follows be refused.
      if (known.has(method + path) || [loginout, cancelAccount].some((one) => one.address === address))
        continue
      known.add(method + path)
      for (const [what, value] of HOSTILE) {
        const [name = ''] = namesOf(method, address)
        // The detour through JSON drops fields that are undefined, so "nothing" sends a record
        // without them; inside a list it becomes null.
        const body = JSON.parse(JSON.stringify(filled(schemasOf(name)[0]!, value) ?? {})) as object
        const query =
          method === 'GET'
            ? `?${new URLSearchParams(Object.entries(body).map(([key, one]) => [key, String(one)]))}`
            : ''
        const answer = await fetch(path + query, {
          method,
          headers: { token },
          body: method === 'GET' ? undefined : JSON.stringify(body),
        })
        // A refusal is a fine answer here. Failures are gathered instead of thrown, so that one
        // run names all of them.
        if (answer.status === 500) failed.push(`${name}: ${what}`)
      }
    }
    expect(failed).toEqual([])
    // Had a call ended the login on the way, later handlers might have been refused before they
    // read their data.
    expect(sessionOf(token)).toBeDefined()
  },
  300_000,
)

test('every call says what it brings', () => {
  const names = handlers.flatMap(({ endpoint: { method, address } }) => namesOf(method, address))
  const open = [...new Set(names)].filter((name) => schemasOf(name).includes(null))
  // Only uploads: a file comes with the fields of its form.
  expect(open.filter((name) => !/upload|upInvoice|ocrCertificate/i.test(name))).toEqual([])
})

test('a call that fails leaves the records as they were, in their order', async () => {
  const rows = collection<{ id: string; list: string[]; more?: { word: string } }>('tried')
  for (const id of ['a', 'b', 'c']) rows.add({ id, list: [id] })
  const before = JSON.stringify(rows.all())
  // Changes lie on both sides of the `await`, at the top of a record and deep in it. Comparing the
  // JSON text checks the order as well: "b" has to come back between "a" and "c".
  const fails = transaction(async () => {
    rows.get('a')!.list.push('x')
    rows.get('a')!.more = { word: 'y' }
    rows.remove('b')
    rows.add({ id: 'd', list: [] })
    await Promise.resolve()
    rows.get('c')!.list = []
    throw new Error('half-way')
  })
  await expect(fails).rejects.toThrow('half-way')
  expect(JSON.stringify(rows.all())).toBe(before)
})
