/*
 * Keeps the app's own files on the phone. The build fills in `page`, which is the whole `index.html`, and `files`, in
 * the order in which they are wanted: those that every start has to find, and those that can follow. Whatever else the
 * app asks for goes to the network as if there were no worker.
 */
const page = ''
const files = { needed: [], later: [] }

const open = () => caches.open('app')
const html = {
  'content-type': 'text/html; charset=utf-8',
  // As the web server says: no other page may show the app in a frame.
  'content-security-policy': "frame-ancestors 'none'",
}

async function load(name) {
  const answer = await fetch(name, { priority: 'low' })
  // Some servers answer with the page for what they don't have.
  const isFile = answer.ok && !answer.headers.get('content-type')?.includes('html')
  if (!isFile) throw new Error(`${name} answered ${answer.status}`)
  return answer
}

/** Fetches what isn't there yet, several at once. A try that was broken off goes on where it ended. */
async function bring(names) {
  const cache = await open()
  const there = new Set((await cache.keys()).map(({ url }) => new URL(url).pathname))
  const missing = names.filter((name) => !there.has(name))
  const work = async () => {
    for (let name = missing.shift(); name; name = missing.shift())
      await cache.put(name, await load(name).catch(() => load(name)))
  }
  await Promise.all(Array.from({ length: 6 }, work))
}

/** From here on each start has this version. An open page of another one still finds all its files. */
async function install() {
  await bring(files.needed)
  await (await open()).put('/', new Response(page, { headers: html }))
  await skipWaiting()
}

/** Keeps the page of the version for which all is done: to look through hundreds of files costs each start its time. */
const SETTLED = '/settled'

/** A window has begun with this version: files of older ones go, unless another window or a newer version came. */
async function settle() {
  const cache = await open()
  const textOf = async (name) => (await cache.match(name))?.text()
  if ((await textOf('/')) !== page || (await textOf(SETTLED)) === page) return
  const windows = await clients.matchAll({ type: 'window', includeUncontrolled: true })
  const isLast = windows.filter(({ url }) => new URL(url).pathname === '/').length < 2
  const mine = new Set(['/', ...files.needed, ...files.later])
  if (isLast)
    for (const request of await cache.keys())
      if (!mine.has(new URL(request.url).pathname)) await cache.delete(request)
  await bring(files.later)
  if (isLast) await cache.put(SETTLED, new Response(page))
}

/** One after the other: what one brings, the other must not clear away. */
const alone = (task) => navigator.locks.request('app files', task)

async function find(request, name) {
  const kept = await (await open()).match(name)
  if (kept) return kept
  const answer = await fetch(request)
  const copy = answer.clone()
  if (answer.ok && name !== '/') void open().then((cache) => cache.put(name, copy))
  return answer
}

/** Where the browser can, it takes them from the disk itself, and calls the server, without starting a worker for it. */
const routes = [
  ...[{ pathname: '/', search: '' }, { pathname: '/assets/*' }].map((urlPattern) => ({
    condition: { urlPattern, requestMethod: 'GET' },
    source: { cacheName: 'app' },
  })),
  { condition: { urlPattern: { pathname: '/*/*' } }, source: 'network' },
]

/** Another app hands over a picture: it waits here until the app, which opens now, takes it. */
async function receive(request) {
  const picture = (await request.formData()).get('picture')
  if (picture?.size) await (await caches.open('shared')).put('/share', new Response(picture))
  return Response.redirect('/?shared', 303)
}

addEventListener('install', (event) => {
  event.waitUntil(alone(install))
  // A browser that knows them in another form does without.
  Promise.resolve(event.addRoutes?.(routes)).catch(() => {})
})
addEventListener('activate', (event) => event.waitUntil(clients.claim()))
addEventListener('fetch', (event) => {
  const { pathname, origin } = new URL(event.request.url)
  if (pathname === '/share' && event.request.method === 'POST')
    return event.respondWith(receive(event.request))
  const isMine = event.request.mode === 'navigate' ? pathname === '/' : pathname.startsWith('/assets/')
  if (isMine && origin === location.origin) event.respondWith(find(event.request, pathname))
})
// An app that runs says which version it is.
addEventListener('message', (event) => {
  if (page.includes(event.data)) event.waitUntil(alone(settle))
})
