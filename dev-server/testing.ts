import { afterAll, vi } from 'vitest'
import type { Endpoint } from '../src/api/endpoint'
import type { Answered, Asked, CallName, ServerFrame } from '../src/lib/socket'
import type { LoginAnswer } from '../src/api/records/account'
import { newRegisterV3, codeLogin } from '../src/api/accounts'
import { owns } from '../scripts/another.mjs'
import { respond, sockets, start, stop } from './main'
import { hold, type Held } from './store'

const HOST = 'http://localhost:3000'

/**
 * Connects a unit test to the real handlers without a port. After `await playServer()` all requests of
 * `@/platform/http` to our own host are answered here, and so is the web socket of `@/platform/socket`. The seeds are
 * there; `reset()` and `as(account)` of this folder work on the same records.
 */
export async function playServer(held: Held = hold()): Promise<void> {
  await start(held)
  vi.stubGlobal('fetch', async (asked: string | URL | Request, options?: RequestInit) => {
    const address = asked instanceof Request ? asked.url : String(asked)
    const url = new URL(address, HOST)
    if (!owns(url.pathname)) throw new TypeError(`fetch failed: ${address} isn't the development server's`)
    url.host = new URL(HOST).host
    const request = asked instanceof Request ? new Request(url, asked) : new Request(url, options)
    // A request that its sender gives up must fail like a real one.
    const gone = new Promise<never>((_, fail) =>
      options?.signal?.addEventListener('abort', () => fail(options.signal!.reason as Error)),
    )
    const response = await Promise.race([respond(request), gone])
    if (!response) throw new TypeError('fetch failed')
    return response
  })
  vi.stubGlobal('XMLHttpRequest', UploadCall)
  vi.stubGlobal('WebSocket', Line)
  afterAll(() => {
    vi.unstubAllGlobals()
    stop()
  })
}

/** A mock of `XMLHttpRequest`, by which the app uploads and which Node lacks; it uses `fetch`. */
class UploadCall {
  status = 0
  responseText = ''
  readonly upload: { onprogress?: (event: { loaded: number; total: number }) => void } = {}
  onloadend?: () => void
  private readonly stop = new AbortController()
  private readonly headers = new Headers()
  private address = ''

  open(_method: string, address: string): void {
    this.address = address
  }

  setRequestHeader(name: string, value: string): void {
    this.headers.append(name, value)
  }

  async send(body: FormData): Promise<void> {
    const { headers, stop } = this
    try {
      const answer = await fetch(this.address, { method: 'POST', headers, body, signal: stop.signal })
      this.responseText = await answer.text()
      this.status = answer.status
      this.upload.onprogress?.({ loaded: 1, total: 1 })
    } catch {
      // Without a status it counts as failed.
    }
    this.onloadend?.()
  }

  abort(): void {
    this.stop.abort()
  }
}

/** A mock of a web socket. */
class Line {
  static readonly OPEN = 1
  readyState = 0
  onopen?: () => void
  onmessage?: (event: { data: string }) => void
  onclose?: () => void
  private readonly socket

  constructor(address: string | URL) {
    this.socket = {
      url: new URL(address).pathname,
      send: (data: string) => void setTimeout(() => this.readyState === 1 && this.onmessage?.({ data })),
      close: () => void setTimeout(() => this.close()),
      terminate: () => this.close(),
    }
    setTimeout(() => {
      this.readyState = 1
      sockets.opened(this.socket)
      this.onopen?.()
    })
  }

  send(text: string): void {
    setTimeout(() => this.readyState === 1 && void sockets.heard(this.socket, text))
  }

  close(): void {
    if (this.readyState > 1) return
    this.readyState = 3
    void sockets.closed(this.socket)
    setTimeout(() => this.onclose?.())
  }
}

interface Body {
  status?: number
  code?: string
  message?: string
  data: unknown
}

/** Calls an endpoint, and answers the server's raw reply. */
export async function ask<Answer, Data>(
  { method, address }: Endpoint<Answer, Data>,
  data?: Data,
  headers: Record<string, string> = {},
): Promise<Body> {
  const query = method === 'GET' ? `?${new URLSearchParams(data as Record<string, string>)}` : ''
  const body = method === 'GET' ? undefined : JSON.stringify(data ?? {})
  return (await fetch(address + query, { method, headers, body })).json() as Promise<Body>
}

/** Logs in by code: "01" stands for 13900000001. */
export async function logIn(who: string): Promise<LoginAnswer> {
  const asked = { phone: who.length === 2 ? `139000000${who}` : who, verificationCode: '246810', pushId: '' }
  await ask(newRegisterV3, asked)
  return (await ask(codeLogin, asked)).data as LoginAnswer
}

/** Turns a switch of the page `/dev`. */
export async function turn(name: string, how: object = {}): Promise<unknown> {
  return (await fetch(`/dev/${name}`, { method: 'POST', body: JSON.stringify(how) })).json()
}

/** Connects a user's phone by a mocked web socket, to see its events and the answers to its calls. */
export async function phoneOf(who: string) {
  const { token, user } = await logIn(who)
  const heard: (ServerFrame & { [more: string]: unknown })[] = []
  const socket = {
    url: '/api/line',
    send: (text: string) => void heard.push(JSON.parse(text) as ServerFrame),
    close() {},
    terminate() {},
  }
  sockets.opened(socket)
  await sockets.heard(socket, JSON.stringify({ token, phone: who }))
  let last = 0
  return {
    id: user.id,
    token,
    heard,
    /** Answers the data; a refusal comes as `{ code, message }`. */
    async call<M extends CallName>(name: M, data: Asked<M>) {
      const id = ++last
      await sockets.heard(socket, JSON.stringify({ id, call: name, data }))
      const answer = heard.find((one) => one.id === id)!
      return ('code' in answer ? answer : answer.data) as Answered<M> & { code?: number | string }
    },
    leave: () => sockets.closed(socket, 1001),
  }
}
