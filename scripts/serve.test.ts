import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { startServer } from './serve.mjs'

const folder = join(import.meta.dirname, '../.data', `test ${process.pid}`)
afterAll(() => rmSync(folder, { recursive: true }))

test('the live app hands out none of the records and uploads that lie beside it', async () => {
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, 'records.jsonl'), 'everybody')
  const { url, close } = await startServer()
  try {
    for (const address of [`/.data/test ${process.pid}/records.jsonl`, `/@fs${folder}/records.jsonl?raw`]) {
      const reply = await fetch(url + address)
      expect([reply.status, await reply.text()]).toEqual([403, expect.not.stringContaining('everybody')])
    }
    expect((await fetch(`${url}/src/main.ts`)).status).toBe(200)
  } finally {
    await close()
  }
})

test('an address that nobody can read ends no server', async () => {
  const { url, close } = await startServer({ built: 'public' })
  expect((await fetch(`${url}/%zz`)).status).toBe(404)
  const icon = await fetch(`${url}/icon.svg`)
  expect([icon.status, icon.headers.get('content-encoding')]).toEqual([200, 'gzip'])
  expect(await icon.text()).toContain('<svg')
  await close()
})

test('no web page from elsewhere opens a line', async () => {
  const { url, port, close } = await startServer({ built: 'public' })
  const opened = (origin: string, path = '/api/line') =>
    new Promise((resolve) => {
      const line = new WebSocket(`ws://localhost:${port}${path}`, { origin })
      line.on('open', () => resolve(true)).on('error', () => resolve(false))
    })
  expect(await opened(url)).toBe(true)
  expect(await opened('https://elsewhere.example')).toBe(false)
  expect(await opened(url, '/api/unknown')).toBe(false)
  await close()
})

test('calls and web sockets of the live app reach another server as if they came from an app of its own', async () => {
  const another = await startServer({ built: 'public' })
  const { url, port, close } = await startServer({ another: another.url })
  const ask = async (origin: string) =>
    (await fetch(`${url}/api/basicinfo/version/getOne?type=1`, { headers: { origin } })).status
  expect([await ask(url), await ask('https://elsewhere.example')]).toEqual([200, 403])
  const line = new WebSocket(`ws://localhost:${port}/api/line`, { origin: url })
  await new Promise((done, fail) => line.on('open', done).on('error', fail))
  line.terminate()
  await Promise.all([close(), another.close()])
})
