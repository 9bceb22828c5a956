/*
 * Tests what the store keeps on disk and what it undoes. The server runs on a temporary folder,
 * and `crash` starts it again on the same folder, so a test sees afterwards what the files could
 * give back. The call `finish` exists for these tests alone: it raises `done` by one, which shows
 * how often it really ran, and refuses while `trouble` holds a text.
 */
import { mkdtempSync, rmSync, appendFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { getPointsCount } from '../src/api/community'
import { endpoint } from '../src/api/endpoint'
import * as uploads from '../src/api/files'
import { layRoutes } from './router'
import { start } from './main'
import { on, refuse } from './on'
import { transaction, collection, hold, save } from './store'
import { ask, logIn, playServer, turn } from './testing'

const folder = mkdtempSync(join(tmpdir(), 'weitu-test-'))
afterAll(() => rmSync(folder, { recursive: true }))

interface Order {
  id: string
  team: { name: string; tools: string[] }[]
  done: number
}
const orders = collection<Order>('testOrders')

/** Ends a journey of three seconds; the test decides how it goes. */
let trouble = ''
const finish = endpoint<number, { id: string }>('POST', '/api/test/finish', 'status')
// The pause leaves room for a second request with the same id while the first one is running. The
// refusal comes before the count, so a refused call has changed nothing.
on(finish, async ({ data }) => {
  await new Promise((resolve) => setTimeout(resolve, 20))
  if (trouble) refuse(trouble)
  return ++orders.get(data.id)!.done
})

await playServer(hold(folder))
layRoutes()

/** The process is gone without a word, and a new one starts on what lies on the disk. */
const crash = () => start(hold(folder))

test('logins, records, changes deep in them and uploads survive a crash', async () => {
  const { token } = await logIn('01')
  const order = orders.add({ id: '1', team: [{ name: '陆远航', tools: ['梯子'] }], done: 0 })
  // Nothing tells the store about this change deep in the record; it has to be kept all the same.
  order.team[0]!.tools.push('安全带')
  orders.add({ id: '2', team: [], done: 0 })
  // Order "2" is saved here and removed afterwards, so the restart must not bring it back from
  // what was saved.
  save()
  orders.remove('2')
  orders.get('1')!.team.push({ name: '顾清和', tools: [] })
  const body = new FormData()
  body.append('file', new File(['abc'], 'a.txt'))
  const sent = await (
    await fetch(uploads.uploadUrl.address, { method: 'POST', headers: { token }, body })
  ).json()

  // The last line was being written when the power went.
  appendFileSync(join(folder, 'records.jsonl'), '[["testOrders","1",{"id"')
  // The line that was cut off is no valid JSON; starting has to pass over it and still keep what
  // the lines before it say.
  await crash()
  expect(orders.all()).toEqual([
    {
      id: '1',
      team: [
        { name: '陆远航', tools: ['梯子', '安全带'] },
        { name: '顾清和', tools: [] },
      ],
      done: 0,
    },
  ])
  expect(await (await fetch((sent as { data: { url: string } }).data.url)).text()).toBe('abc')
  expect(await ask(getPointsCount, {}, { token })).toMatchObject({ status: 0 })

  // A reset has to last, too: after the crash neither the orders nor the login may return.
  await turn('reset')
  await crash()
  expect(orders.size).toBe(0)
  expect(await ask(getPointsCount, {}, { token })).toMatchObject({ status: 1401 })
})

test('what succeeded under an id is done once, also across a crash', async () => {
  const { token } = await logIn('01')
  orders.add({ id: '1', team: [], done: 0 })
  const again = (id: string) => ask(finish, { id: '1' }, { token, 'request-id': id })

  // A refusal is not remembered under its id, so the same id "a" runs properly once the trouble is
  // over.
  trouble = '电量不足'
  expect(await again('a')).toMatchObject({ status: 1, message: trouble })
  trouble = ''
  // Both requests get the answer 1 and `done` is 1, so the handler ran once for the two.
  const [first, second] = await Promise.all([again('a'), again('a')])
  expect([first.data, second.data, orders.get('1')!.done]).toEqual([1, 1, 1])
  await crash()
  // The id "a" is still known after the crash and gets its old answer, 1. The new id "b" counts on
  // to 2, and a call without an id to 3.
  expect((await again('a')).data).toBe(1)
  expect((await again('b')).data).toBe(2)
  expect((await ask(finish, { id: '1' }, { token })).data).toBe(3)
})

test('an answer that gets lost has been done', async () => {
  const { token } = await logIn('01')
  orders.add({ id: '1', team: [], done: 0 })
  const again = () => ask(finish, { id: '1' }, { token, 'request-id': 'lost' })
  // The handler runs, but its answer never arrives. The second try with the same id gets 1; had it
  // run again, it would be 2.
  await turn('fault', { key: '*', as: 'lost', times: 1 })
  await expect(again()).rejects.toThrow('fetch failed')
  expect((await again()).data).toBe(1)
})

test('a call that fails is undone, but for what another one has deleted meanwhile', async () => {
  for (const id of ['a', 'b']) orders.add({ id, team: [], done: 0 })
  const fails = transaction(async () => {
    for (const id of ['a', 'b']) orders.get(id)!.done = 5
    await new Promise((resolve) => setTimeout(resolve, 5))
    refuse('没有成功')
  })
  // Runs while the other transaction waits. Undoing that one sets "b" back to 0 but must not
  // revive "a".
  await transaction(() => orders.remove('a'))
  await expect(fails).rejects.toThrow('没有成功')
  expect([orders.get('a'), orders.get('b')!.done]).toEqual([undefined, 0])
})

test('records share nothing, and what would be lost is refused', () => {
  const tools = ['梯子']
  const one = orders.add({ id: '7', team: [{ name: '甲', tools }], done: 0 })
  // Hands the team of one record to another; the rope added there must not show up in the first.
  const other = orders.add({ id: '8', team: one.team, done: 0 })
  other.team[0]!.tools.push('绳')
  expect(one.team[0]!.tools).toEqual(['梯子'])
  // The list that was handed in can no longer be changed from outside, as such a change would not
  // reach the record.
  expect(() => tools.push('绳')).toThrow()
  // JSON would turn a Map into `{}` and lose its entries without a word.
  expect(() => orders.add({ id: '9', team: new Map() as never, done: 0 })).toThrow('only what JSON can say')
})
