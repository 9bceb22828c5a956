/*
 * Builds a small HTTP server whose API answers are read from the samples and tables of
 * docs/server.md, and lets a phone sign in and take a photo against it. Requests outside /api/ are
 * passed on to the usual test server, so the app itself still loads. The calls made so far, kept
 * in `done`, decide what later answers say.
 */
import { readFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect } from 'vitest'
import { journey } from './journey'

/** What docs/server.md says that a server must answer for an engineer's first order, by method and address. */
function documented() {
  const page = readFileSync('docs/server.md', 'utf8')
  const [, samples = ''] = /```jsonc\n([^]*?)```/.exec(page) ?? []
  // A sample begins at a comment line whose first word is in capitals and ends at a blank line or
  // with the block. Further comment lines in it are dropped below.
  const found = samples.matchAll(/^\/\/ ([A-Z]+)\b.*\n([^]*?)(?=\n\n|\n$)/gm)
  const records = new Map(
    Array.from(found, ([, name, record]) => [name!, record!.replace(/^\/\/.*\n/gm, '')]),
  )
  // A word of four or more capitals is replaced by the sample of that name, and so on inside that
  // sample. A name without a sample throws, and one that contained itself would never end.
  const full = (answer: string): string =>
    answer.replace(/\b[A-Z]{4,}\b/g, (name) => full(records.get(name)!))
  const rows = page.matchAll(/^\| (GET|POST) `(\/[^`]+)` +\| `(.+?)`/gm)
  return {
    answers: new Map(
      Array.from(rows, ([, method, address, answer]) => [`${method} ${address}`, full(answer!)]),
    ),
    file: full('FILE'),
  }
}

journey(
  'an engineer signs in and proves a step on a server that answers no more than its documentation says',
  async ({ phone, server }) => {
    server.troubled = true
    const { answers, file } = documented()
    const done: string[] = []
    const small = createServer(async ({ method, url = '' }, response) => {
      const path = url.replace(/\?.*/, '')
      if (!path.startsWith('/api/')) {
        const app = await fetch(server.url + url)
        return response
          .writeHead(app.status, { 'content-type': app.headers.get('content-type') ?? '' })
          .end(Buffer.from(await app.arrayBuffer()))
      }
      if (path.endsWith('/f1')) return response.end(readFileSync('tests/photo.jpg'))
      done.push(path.split('/').at(-1)!)
      let answer = answers.get(`${method} ${path}`)
      // The call is noted before this check, so the answer to signIn itself already says that he
      // has signed in.
      if (done.includes('signIn'))
        answer = answer
          ?.replace('"isSign": 0', '"isSign": 1')
          .replace('"haveSign": false', '"haveSign": true')
      // Replaces the first empty fileList of an answer, so the photo shows up after the save.
      if (done.includes('save')) answer = answer?.replace('"fileList": []', `"fileList": [${file}]`)
      // A call that the page doesn't document gets 404 and an empty object.
      response.writeHead(answer ? 200 : 404, { 'content-type': 'application/json' }).end(answer ?? '{}')
    }).listen()
    try {
      await phone.page.goto(`http://localhost:${(small.address() as AddressInfo).port}/?phone=1`)
      await phone.logIn('13800000001')
      await phone.tap('工单')
      await phone.tap('人民路网点')
      await phone.tap('开始任务')
      await phone.tap('同意')
      await phone.tap('签到')
      await phone.sees('整体照片')
      await phone.tap('拍照')
      await phone.page.locator('[aria-label="拍照"]:enabled').tap()
      await expect.poll(() => done, { timeout: 20_000 }).toContain('save')
    } finally {
      small.close()
      small.closeAllConnections()
    }
  },
)
