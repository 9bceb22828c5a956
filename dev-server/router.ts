import type { Family } from '../src/api/endpoint'
import { now } from './clock'
import { DROPPED, faultFor } from './faults'
import { written } from './habits'
import { note } from './log'
import { namesOf } from './names'
import { tellNews } from './news'
import { handlers, refuse, Refusal, Whole, type Call, type Handler, type Upload } from './on'
import { pathOf } from './path'
import { validate } from './schemas'
import { transaction, collection, remembered, save } from './store'
import { sessionOf, users, type Session } from './who'

const byAddress = new Map<string, Handler[]>()
const withTail: Handler[] = []

/** Sorts the handlers by address once all modules are loaded. */
export function layRoutes(): void {
  byAddress.clear()
  withTail.length = 0
  for (const handler of handlers) {
    const { method, address } = handler.endpoint
    if (handler.hasTail && !address.includes('?')) withTail.push(handler)
    const key = `${method} ${pathOf(address)}`
    const there = byAddress.get(key) ?? []
    if (!handler.when && there.some((other) => !other.when))
      console.error(`Two handlers for ${key} (${namesOf(method, address)}): tell them apart with "when"`)
    // Those that look at the data are asked first.
    byAddress.set(key, handler.when ? [handler, ...there] : [...there, handler])
  }
  withTail.sort((a, b) => b.endpoint.address.length - a.endpoint.address.length)
}

/** Whether a handler takes this call. One with `when` takes only the calls that match it. */
function takes({ when }: Handler, data: object): boolean {
  try {
    return !when || when(data as never)
  } catch {
    return false
  }
}

function find(method: string, path: string, data: object): { handler: Handler; tail: string } | undefined {
  const exact = byAddress.get(`${method} ${path}`)?.find((one) => takes(one, data))
  if (exact) return { handler: exact, tail: '' }
  for (const handler of withTail) {
    const start = pathOf(handler.endpoint.address)
    if (handler.endpoint.method === method && path.startsWith(start))
      return { handler, tail: path.slice(start.length).replace(/^\//, '') }
  }
}

interface Body {
  data: Record<string, unknown>
  files: Upload[]
  /** It came in an address or a form, where all is text. */
  isText?: boolean
}

async function bodyOf(request: Request, url: URL): Promise<Body> {
  const data: Record<string, unknown> = Object.fromEntries(url.searchParams)
  const files: Upload[] = []
  if (request.method === 'GET' || request.method === 'HEAD') return { data, files, isText: true }
  const type = request.headers.get('content-type') ?? ''
  if (type.startsWith('multipart/form-data')) {
    for (const [field, value] of await request.formData())
      if (typeof value === 'string') data[field] = value
      else
        files.push({
          field,
          name: value.name,
          type: value.type,
          bytes: new Uint8Array(await value.arrayBuffer()),
        })
    return { data, files, isText: true }
  }
  const text = await textOf(request)
  if (!text) return { data, files }
  if (type.startsWith('application/x-www-form-urlencoded') && !text.startsWith('{'))
    return { data: { ...data, ...Object.fromEntries(new URLSearchParams(text)) }, files, isText: true }
  const sent = JSON.parse(text) as object
  if (sent === null) return { data, files }
  // A bare list or value is the data itself.
  if (typeof sent !== 'object' || Array.isArray(sent)) return { data: sent as never, files }
  return { data: { ...data, ...sent }, files }
}

/** The maximum size of a request's body; the largest is a face photo. */
const MOST_TEXT = 8_000_000

async function textOf(request: Request): Promise<string> {
  const decoder = new TextDecoder()
  let [text, size] = ['', 0]
  const reader = request.body?.getReader()
  for (let part = await reader?.read(); part && !part.done; part = await reader!.read()) {
    size += part.value.byteLength
    if (size > MOST_TEXT) {
      await reader!.cancel()
      refuse('提交的内容过大')
    }
    text += decoder.decode(part.value, { stream: true })
  }
  return text + decoder.decode()
}

function reply(body: object | string, status = 200, headers = new Headers()): Response {
  headers.set('content-type', 'application/json')
  return new Response(typeof body === 'string' ? body : JSON.stringify(body), { status, headers })
}

function success(family: Family, data: unknown): Record<string, unknown> {
  const answer = data ?? null
  if (family === 'status') return { status: 0, message: '操作成功', data: answer }
  if (family === 'code') return { code: '000', msg: '操作成功', data: answer }
  if (family === 'success') return { success: true, message: '操作成功', data: answer }
  return { code: '000', status: 0, message: '操作成功', data: answer }
}

function refusal(family: Family, { message, code, data = null }: Refusal): Record<string, unknown> {
  if (typeof code === 'number') return { status: code, message, data }
  if (code !== undefined) return { code, msg: message, data }
  if (family === 'code') return { code: '999', msg: message, data }
  if (family === 'success') return { success: false, message, data }
  return { status: 1, message, data }
}

interface Known {
  id: string
  /** The id as it came, with the mark of what was sent. */
  given: string
  time: number
  body: Record<string, unknown>
}

/**
 * The answers by idempotency key: a request that has succeeded before gets the same answer again, without running the
 * handler. The part of a key behind "." marks the content of the attempt; `repeats` tells the app which of its
 * attempts was carried out.
 */
const known = collection<Known>('answers')
const KNOWN_MOST = 20_000

/** Answers a request to an endpoint. */
export async function answer(request: Request, origin: string): Promise<Response | typeof DROPPED> {
  const url = new URL(request.url)
  const path = pathOf(url.pathname)
  let body: Body
  try {
    body = await bodyOf(request, url)
  } catch (error) {
    if (error instanceof Refusal) return reply({ message: error.message }, 413)
    return reply({ message: '请求内容无法识别' }, 400)
  }
  const { data, files, isText } = body
  const found = find(request.method, path, data)
  const token = request.headers.get('token')
  const session = sessionOf(token)
  const entry = note({
    method: request.method,
    path,
    names: namesOf(request.method, path),
    data,
    user: session?.userId,
  })

  const fault = await faultFor(entry, session)
  if (fault === DROPPED || fault instanceof Response) return fault

  if (!found) {
    entry.answer = '501'
    console.warn(
      `501 ${request.method} ${path}: nothing answers ${entry.names.join(' or ') || 'this unknown address'}`,
    )
    return reply({ message: `开发服务器尚未提供 ${entry.names[0] ?? path}` }, 501)
  }

  const out = new Headers()
  const run = () =>
    perform(found.handler, entry.names, !!isText, {
      data,
      files,
      tail: found.tail,
      headers: request.headers,
      out,
      origin,
      session,
    })
  const given = request.headers.get('request-id')
  // An id proves nobody: a visitor who knew one would read what another was answered.
  const result = given && session ? await once(`${session.userId} ${path}`, given, run) : await run()
  const text = JSON.stringify(result.body)
  entry.answer = text
  try {
    save()
  } catch (error) {
    console.error('The records could not be written', error)
    return reply({ message: '服务器存储失败' }, 500)
  }
  if (fault === 'lost') return DROPPED
  // Tests that ask beside the phones read what this server itself writes.
  return reply(request.headers.has('x-phone-name') ? written(result.body) : text, result.status, out)
}

interface Result {
  body: Record<string, unknown>
  status: number
  done: boolean
}

type Given = Pick<Call, 'files' | 'tail' | 'headers' | 'out' | 'origin'> & { data: object; session?: Session }

async function perform(handler: Handler, names: string[], isText: boolean, given: Given): Promise<Result> {
  const { family } = handler.endpoint
  const user = users.get(given.session?.userId)
  if (!user && !handler.visitors)
    return { body: { status: 1401, message: '登录已过期，请重新登录', data: null }, status: 200, done: false }
  const asked = given.headers.get('c-role')
  const role =
    user?.roleList.find((one) => one.roleId === asked || one.roleCode === asked) ?? user?.roleList[0]
  try {
    const data = validate(names, given.data, isText)
    const answer = await transaction(
      () => handler.run({ ...given, data, user, role } as never),
      tellNews,
      user?.id,
    )
    return { body: answer instanceof Whole ? answer.body : success(family, answer), status: 200, done: true }
  } catch (error) {
    if (error instanceof Refusal) return { body: refusal(family, error), status: 200, done: false }
    console.error(`${handler.endpoint.method} ${handler.endpoint.address} failed`, error)
    return { body: { message: '服务器开小差了！' }, status: 500, done: false }
  }
}

/**
 * Runs a request unless one with the same idempotency key has succeeded before. A retry that comes while the first
 * attempt is running waits for its answer.
 */
async function once(scope: string, given: string, run: () => Promise<Result>): Promise<Result> {
  const id = `${scope} ${given.split('.')[0]}`
  const running = remembered('running', () => new Map<string, Promise<Result>>())
  for (;;) {
    const before = known.get(id)
    if (before) return { body: { ...before.body, repeats: before.given ?? given }, status: 200, done: true }
    const other = running.get(id)
    if (!other) break
    await other
  }
  const mine = run()
  running.set(id, mine)
  try {
    const result = await mine
    if (result.done) {
      if (known.size >= KNOWN_MOST) known.remove(known.all()[0]!.id)
      known.add({ id, given, time: now(), body: JSON.parse(JSON.stringify(result.body)) as Result['body'] })
    }
    return result
  } finally {
    running.delete(id)
  }
}
