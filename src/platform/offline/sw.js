/*
 * The service worker: it caches the app's own files on the phone. The build fills in `page`, which is the whole
 * `index.html`, and `files` by priority: what a site needs, the other pages, and documents. All other requests go to
 * the network as if there were no worker.
 *
 * Each group of files has `names`; a `pack` with all of them, or the `parts` of a single large one.
 */
const page = ''
const files = { site: [], rest: [], documents: [] }

const open = () => caches.open('app')
const html = {
  'content-type': 'text/html; charset=utf-8',
  // Other sites may not show the app in a frame; the web server sends the same header.
  'content-security-policy': "frame-ancestors 'none'",
}
const TYPES = {
  js: 'text/javascript',
  mjs: 'text/javascript',
  css: 'text/css',
  svg: 'image/svg+xml',
  wasm: 'application/wasm',
}
const typed = (name) => ({
  headers: { 'content-type': TYPES[name.split('.').at(-1)] ?? 'application/octet-stream' },
})

async function load(name) {
  const answer = await fetch(name, { priority: 'low' })
  // Some servers answer `index.html` in place of a 404.
  const isFile = answer.ok && !answer.headers.get('content-type')?.includes('html')
  if (!isFile) throw new Error(`${name} answered ${answer.status}`)
  return answer
}

/** Begins a download while the user waits for nothing: the app holds this lock meanwhile, see `platform/ahead.ts`. */
const aside = (download) => navigator.locks.request('user waits', { mode: 'shared' }, download)

/** So many single files are asked for at once. */
const FEW = 8

/** The downloads that bring these files, unless they are there: where to load from, and what to do with the answers. */
function downloadsFor({ names, pack, parts = [] }, there, cache) {
  const missing = names.filter((name) => !there.has(name))
  const store = (names) => (answers) =>
    Promise.all(answers.map((answer, index) => cache.put(names[index], answer)))
  // After a release most of a pack is there already.
  if (pack && missing.length > names.length / 2)
    return {
      from: [pack],
      async use([answer]) {
        const texts = await answer.json()
        for (const name of missing)
          await cache.put(name, texts[name] ? new Response(texts[name], typed(name)) : await load(name))
      },
    }
  if (parts.length)
    return missing.flatMap(() =>
      parts.filter((name) => !there.has(name)).map((name) => ({ from: [name], use: store([name]) })),
    )
  return Array.from({ length: Math.ceil(missing.length / FEW) }, (_, index) => {
    const from = missing.slice(index * FEW, (index + 1) * FEW)
    return { from, use: store(from) }
  })
}

/**
 * Downloads the files that are missing, in their order. Each download begins when the one before it arrives: so a bad
 * line is never idle, and who taps something meanwhile waits for one of them at most. An interrupted installation
 * resumes where it ended.
 */
async function bring(groups) {
  const cache = await open()
  const there = new Set((await cache.keys()).map(({ url }) => new URL(url).pathname))
  const stored = []
  for (const { from, use } of groups.flatMap((group) => downloadsFor(group, there, cache))) {
    const loadAll = () => Promise.all(from.map(load))
    const answers = await aside(loadAll).catch(() => aside(loadAll))
    const again = async () => use(await loadAll())
    stored.push(
      use(answers)
        .catch(again)
        .then(
          () => true,
          () => false,
        ),
    )
  }
  if (!(await Promise.all(stored)).every(Boolean)) throw new Error('The line broke')
  for (const { names, parts } of groups) if (parts && !there.has(names[0])) await join(cache, names[0], parts)
}

async function join(cache, name, parts) {
  const answers = await Promise.all(parts.map((part) => cache.match(part)))
  const whole = new Blob(await Promise.all(answers.map((answer) => answer.blob())))
  await cache.put(name, new Response(whole, typed(name)))
  for (const part of parts) await cache.delete(part)
}

/**
 * Installs this version: each start from now on uses it. Open pages of the old version still find all their files. The
 * first one is there as soon as a site's files are; a later one replaces a whole app, and has to be whole itself.
 */
async function install() {
  const cache = await open()
  await bring(files.site)
  if (await cache.match('/')) await bring(files.rest)
  await cache.put('/', new Response(page, { headers: html }))
  await skipWaiting()
}

/** Remembers the version that has been cleaned up after, since looking through hundreds of files slows a start down. */
const SETTLED = '/settled'

/**
 * Deletes the files of older versions once a window runs this one, unless another window still uses them or a newer
 * version came. Then brings what can follow, and calls `kept` when only documents are missing.
 */
async function settle(kept) {
  const cache = await open()
  const textOf = async (name) => (await cache.match(name))?.text()
  if ((await textOf('/')) !== page || (await textOf(SETTLED)) === page) return kept()
  const windows = await clients.matchAll({ type: 'window', includeUncontrolled: true })
  const isLast = windows.filter(({ url }) => new URL(url).pathname === '/').length < 2
  const mine = new Set(['/'])
  for (const { names, parts = [] } of Object.values(files).flat())
    for (const name of [...names, ...parts]) mine.add(name)
  if (isLast)
    for (const request of await cache.keys())
      if (!mine.has(new URL(request.url).pathname)) await cache.delete(request)
  await bring(files.rest)
  kept()
  await bring(files.documents)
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
// A running app reports its version, and hears whether all its pages are here.
addEventListener('message', (event) => {
  const answer = (kept) => event.ports[0].postMessage(kept)
  if (!page.includes(event.data)) return answer(true)
  event.waitUntil(alone(() => settle(() => answer(true))).catch(() => answer(false)))
})
