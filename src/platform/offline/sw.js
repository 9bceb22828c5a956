/*
 * The service worker: it caches the app's own files on the phone. The build fills in `page`, which is the whole
 * `index.html`, and `files` by priority: those that every start needs, and those that can follow. All other requests
 * go to the network as if there were no worker.
 */
const page = ''
const files = { needed: [], later: [] }

const open = () => caches.open('app')
const html = {
  'content-type': 'text/html; charset=utf-8',
  // Other sites may not show the app in a frame; the web server sends the same header.
  'content-security-policy': "frame-ancestors 'none'",
}

async function load(name) {
  const answer = await fetch(name, { priority: 'low' })
  // Some servers answer `index.html` in place of a 404.
  const isFile = answer.ok && !answer.headers.get('content-type')?.includes('html')
  if (!isFile) throw new Error(`${name} answered ${answer.status}`)
  return answer
}

/** Downloads the files that are missing, several at once. An interrupted installation resumes where it ended. */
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

/** Installs this version: each start from now on uses it. Open pages of the old version still find all their files. */
async function install() {
  await bring(files.needed)
  await (await open()).put('/', new Response(page, { headers: html }))
  await skipWaiting()
}

/** Remembers the version that has been cleaned up after, since looking through hundreds of files slows a start down. */
const SETTLED = '/settled'

/**
 * Deletes the files of older versions once a window runs this one, unless another window still uses them or a newer
 * version came.
 */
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

/** A lock: installing and cleaning up must not run at the same time. */
const alone = (task) => navigator.locks.request('app files', task)

async function find(request, name) {
  const kept = await (await open()).match(name)
  if (kept) return kept
  const answer = await fetch(request)
  const copy = answer.clone()
  if (answer.ok && name !== '/') void open().then((cache) => cache.put(name, copy))
  return answer
}

/**
 * Static routes, where the browser supports them: it reads cached files and calls the server without starting the
 * worker.
 */
const routes = [
  ...[{ pathname: '/', search: '' }, { pathname: '/assets/*' }].map((urlPattern) => ({
    condition: { urlPattern, requestMethod: 'GET' },
    source: { cacheName: 'app' },
  })),
  { condition: { urlPattern: { pathname: '/*/*' } }, source: 'network' },
]

/**
 * Receives a picture that another app shares (web share target). It is stored until the app, which opens now, takes
 * it.
 */
async function receive(request) {
  const picture = (await request.formData()).get('picture')
  if (picture?.size) await (await caches.open('shared')).put('/share', new Response(picture))
  return Response.redirect('/?shared', 303)
}

addEventListener('install', (event) => {
  event.waitUntil(alone(install))
  // Some browsers support static routes only in an older form.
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
// A running app reports its version.
addEventListener('message', (event) => {
  if (page.includes(event.data)) event.waitUntil(alone(settle))
})
