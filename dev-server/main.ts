import './controls'
import './labels'
import { liveIn, offset } from './clock'
import './socket'
import { loadNames } from './names'
import { tellNews } from './news'
import { answer, layRoutes } from './router'
import './page'
import { playSeeds } from './scenarios'
import { loadSchemas } from './schemas'
import { sockets } from './upgrade'
import { transaction, close, use, type Held } from './store'
import { NO_PAGE, web } from './web'

/** Starts the server's code with the state that the last version of the code held. */
export async function start(held: Held): Promise<void> {
  use(held)
  // Nobody gets up by UTC, to which rented machines are set: what the seeds tell of happens in China.
  if (new Intl.DateTimeFormat().resolvedOptions().timeZone === 'UTC') liveIn('-480')
  const modules = Object.entries(import.meta.glob('./modules/*/index.ts'))
  await Promise.all([
    loadNames(),
    loadSchemas(),
    ...modules.map(([file, load]) =>
      // One broken module must not keep the others from answering.
      load().catch((error) =>
        console.error(`${file} doesn't load; its addresses answer 501\n${(error as Error).stack}`),
      ),
    ),
  ])
  layRoutes()
  await playSeeds()
}

/** Answers a request; `undefined` breaks the connection without an answer. */
export async function respond(request: Request): Promise<Response | undefined> {
  const url = new URL(request.url)
  // A web server before this one has taken the certificate's part.
  if (request.headers.get('x-forwarded-proto') === 'https') url.protocol = 'https:'
  if (isStranger(request.headers, url))
    return Response.json({ message: '只接受本机应用的请求' }, { status: 403 })
  liveIn(request.headers.get('x-phone-zone'))
  // A customer on a web page changes what others have open, too.
  const page = await transaction(() => web.fetch(request), tellNews)
  const asked = page.headers.has(NO_PAGE) && /^\/(api|wxDev)\//.test(url.pathname)
  const reply = asked ? await answer(request, url.origin) : page
  sockets.check()
  if (!(reply instanceof Response)) return undefined
  // The app adopts a moved clock, since it compares times itself.
  reply.headers.set(CLOCK, String(offset()))
  return reply
}

/** The header with the milliseconds by which the server's clock is ahead. */
const CLOCK = 'x-clock-offset'

export { sockets }

/** Whether a web socket may be opened, by the same rule as for requests. */
export const admits = (headers: Headers, url: URL) => !isStranger(headers, url) && sockets.known(url.pathname)

/** The host names of this machine, for phones of its network and through a web server. */
const names = () => ['localhost', '127.0.0.1', '[::1]', ...(process.env.SHOWN_AT ?? '').split(',')]

/** Whether a request comes from another origin: a foreign web page in this browser could call this port, too. */
function isStranger(headers: Headers, url: URL): boolean {
  const origin = headers.get('origin')
  const foreign = origin && origin !== 'null' ? new URL(origin).host !== url.host : origin === 'null'
  const crossSite =
    headers.get('sec-fetch-site') === 'cross-site' && headers.get('sec-fetch-mode') !== 'navigate'
  return !names().includes(url.hostname) || !!foreign || crossSite
}

/** Closes the server. Everything is on disk already. */
export const stop = close
