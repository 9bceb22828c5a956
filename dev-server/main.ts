import './controls'
import './labels'
import { liveIn, offset } from './clock'
import './line'
import { loadNames } from './names'
import { tellNews } from './news'
import { answer, layRoutes } from './router'
import './page'
import { playSeeds } from './scenarios'
import { loadShapes } from './shapes'
import { sockets } from './sockets'
import { allOrNothing, close, use, type Held } from './store'
import { NO_PAGE, web } from './web'

/** Takes over what an earlier state of the code held, and is ready for requests. */
export async function start(held: Held): Promise<void> {
  use(held)
  // Nobody gets up by UTC, to which rented machines are set: what the seeds tell of happens in China.
  if (new Intl.DateTimeFormat().resolvedOptions().timeZone === 'UTC') liveIn('Asia/Shanghai')
  const modules = Object.entries(import.meta.glob('./modules/*/index.ts'))
  await Promise.all([
    loadNames(),
    loadShapes(),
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

/** Whether an address belongs to this server; all others are the app's own files. After `system` come web pages. */
export const owns = (path: string) =>
  /^\/+(api|dev|system|wx|wxDev|h5-wtp|h5-v3|zhixing|annual|appraisal|appmall|partner)(\/|\?|$)/.test(path)

/** `undefined` breaks the connection without an answer. */
export async function respond(request: Request): Promise<Response | undefined> {
  const url = new URL(request.url)
  // A web server before this one has taken the certificate's part.
  if (request.headers.get('x-forwarded-proto') === 'https') url.protocol = 'https:'
  if (isStranger(request.headers, url))
    return Response.json({ message: '只接受本机应用的请求' }, { status: 403 })
  liveIn(request.headers.get('x-phone-zone'))
  // A customer on a web page changes what others have open, too.
  const page = await allOrNothing(() => web.fetch(request), tellNews)
  const asked = page.headers.has(NO_PAGE) && /^\/(api|wxDev)\//.test(url.pathname)
  const reply = asked ? await answer(request, url.origin) : page
  sockets.check()
  if (!(reply instanceof Response)) return undefined
  // The app adopts a moved clock, since it compares times itself.
  reply.headers.set(CLOCK, String(offset()))
  return reply
}

/** How many milliseconds this server's clock is ahead. */
const CLOCK = 'x-clock-offset'

export { sockets }

/** Whether a web socket may be opened: the same people may as may ask. */
export const admits = (headers: Headers, url: URL) => !isStranger(headers, url) && sockets.known(url.pathname)

/** Under which this machine is known, to phones of its network or through a web server. */
const names = () => ['localhost', '127.0.0.1', '[::1]', ...(process.env.SHOWN_AT ?? '').split(',')]

/** Nobody but the app in this machine's browser: a web page elsewhere can name this port too. */
function isStranger(headers: Headers, url: URL): boolean {
  const origin = headers.get('origin')
  const foreign = origin && origin !== 'null' ? new URL(origin).host !== url.host : origin === 'null'
  const crossSite =
    headers.get('sec-fetch-site') === 'cross-site' && headers.get('sec-fetch-mode') !== 'navigate'
  return !names().includes(url.hostname) || !!foreign || crossSite
}

/** The end of the process: everything is on disk already. */
export const stop = close
