import { afterAll, vi } from 'vitest'
import { owns, respond, start, stop } from './main'
import { hold, type Held } from './store'

/**
 * Lets a unit test's requests reach the real handlers without a port. In a test file:
 * `await playServer()`, and everything that `@/platform/http` sends to our own host is answered here.
 * The seeds are there; `reset()` and `as(account)` of this folder work on the same records.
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
  afterAll(() => {
    vi.unstubAllGlobals()
    stop()
  })
}

const HOST = 'http://localhost:3000'
