import { createServer } from 'node:http'
import { readFileSync, statSync } from 'node:fs'
import { join, resolve, sep } from 'node:path'
import { brotliCompressSync, constants, gzipSync } from 'node:zlib'
import { getRequestListener } from '@hono/node-server'
import { WebSocketServer } from 'ws'
import { leadTo, owns } from './another.mjs'
import { loadServerCode } from './server-code.mjs'

const root = resolve(import.meta.dirname, '..')

/**
 * Starts app and development server as one process on one port of this machine.
 * `built` serves a production build instead of the live app: `true` for `dist`, else its folder.
 * The server's state lives here, outside the code that reloads, and in `dataDir`; without a `dataDir` it ends with
 * the process.
 * `shownAt` lets real phones in, which reach this machine under that address of its network.
 * `another` is the address of another server, which answers the live app in place of the development server.
 * @param {{ port?: number, dataDir?: string, built?: boolean | string, shownAt?: string, another?: string }} [how]
 */
export async function startServer({ port = 0, dataDir, built, shownAt, another } = {}) {
  const held = { dataDir, collections: new Map(), changed: new Map(), memory: new Map() }
  let vite, server, loading
  let files = new Set()
  let stale = false
  const http = createServer()
  // First the port: who doesn't get it must not touch the data either.
  await new Promise((done, fail) => http.once('error', fail).listen(port, '127.0.0.1', done))
  const ready = prepare()
  http.on('request', (request, response) => void ready.then((serve) => serve(request, response)))
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 4_000_000 })
  http.on('upgrade', (request, stream, head) => {
    // Vite's own web socket for hot reloading.
    if (!built && request.headers['sec-websocket-protocol']?.startsWith('vite-')) return
    if (another && !owns(request.url, true)) return
    stream.on('error', () => {})
    // While files change under it, as during a `git pull`, the code may not answer: the phone connects again.
    void ready
      .then(() => connect(request, stream, head))
      .catch((error) => {
        console.error('A web socket was refused', error)
        stream.destroy()
      })
  })
  await ready.catch((error) => {
    http.close()
    throw error
  })
  const { port: taken } = http.address()
  // The web pages in the app come from a port of their own, since this address has one name only.
  const secure = []
  if (shownAt)
    await listenFor(shownAt, taken + 1000, taken + 3000).catch(async (error) => {
      // One of these is taken: nothing stays behind on the others.
      await close()
      throw error
    })
  return { url: `http://localhost:${taken}`, port: taken, close }

  /**
   * Listens with HTTPS, without which a browser gives no camera and no position. Requests are answered as those over
   * HTTP.
   */
  async function listenFor(host, ...ports) {
    process.env.SHOWN_AT = [process.env.SHOWN_AT, host].filter(Boolean).join()
    const [{ createServer }, { getCertificate }] = await Promise.all([
      import('node:https'),
      import('@vitejs/plugin-basic-ssl'),
    ])
    const pem = await getCertificate(join(root, '.cache/certificate'), 'weitu', [host])
    for (const port of ports) {
      const server = createServer({ key: pem, cert: pem })
      for (const event of ['request', 'upgrade']) server.on(event, (...given) => http.emit(event, ...given))
      await new Promise((done, fail) => server.once('error', fail).listen(port, host, done))
      secure.push(server)
    }
  }

  async function prepare() {
    // The live app first: whichever Vite begins with decides whether this is development or production.
    ;[vite] = await Promise.all([built ? undefined : createLiveApp(), load()])
    vite?.watcher.on('all', (event, path) => {
      const file = path.split(sep).join('/')
      if (files.has(file) || (event === 'add' && /\/dev-server\/.*\.ts$/.test(file))) stale = true
    })
    const answer = getRequestListener(async (request, { outgoing }) => {
      await newest()
      const response = await server.respond(request)
      if (response) return response
      outgoing.destroy()
      return new Response(null)
    })
    const app = built ? serveBuilt(resolve(root, built === true ? 'dist' : built)) : live
    return (request, response) => (owns(request.url, !!another) ? answer : app)(request, response)
  }

  /**
   * Removes the service worker of a build that was once served on this port: the browser would go on showing that
   * build.
   */
  function live(request, response) {
    if (request.url !== '/sw.js') return vite.middlewares(request, response)
    response.writeHead(200, { 'content-type': TYPES.js, 'cache-control': 'no-store' }).end(leave)
  }

  /** Keeps the web socket open while the server's code is edited; each frame goes to the newest code. */
  async function connect(request, stream, head) {
    await newest()
    const url = new URL(request.url, `http://${request.headers.host}`)
    if (!server.admits(new Headers(request.headers), url)) return stream.destroy()
    sockets.handleUpgrade(request, stream, head, (socket) => {
      const mine = {
        url: url.pathname,
        send: (text) => socket.send(text),
        close: () => socket.close(),
        terminate: () => socket.terminate(),
      }
      // Frames are handled one after another, in the order in which they came.
      let order = Promise.resolve()
      const then = (what) =>
        (order = order
          .then(newest)
          .then(what)
          .catch((error) => console.error('A frame failed', error)))
      server.sockets.opened(mine)
      socket.on('message', (text) => then(() => void server.sockets.heard(mine, String(text))))
      socket.on('close', (code) => then(() => server.sockets.closed(mine, code)))
      socket.on('error', () => {})
    })
  }

  function newest() {
    if (stale) loading = load()
    return loading
  }

  async function createLiveApp() {
    const vite = await import('vite')
    return vite.createServer({
      root,
      logLevel: 'warn',
      server: {
        middlewareMode: { server: http },
        hmr: { server: http },
        proxy: another && leadTo(another),
        fs: { deny: [...closed, ...closedByVite] },
        // A build that writes a page there would reload the app.
        watch: { ignored: ['.cache', '.data', 'dist'].map((name) => join(root, name, '**')) },
      },
    })
  }

  /** Loads the server's code as it stands now. Code that doesn't load leaves the last good version running. */
  async function load() {
    stale = false
    try {
      const loaded = await loadServerCode()
      files = loaded.files
      await loaded.code.start(held)
      server = loaded.code
    } catch (error) {
      if (!server) throw error
      console.error('The development server keeps its last good state', error)
    }
  }

  async function close() {
    server.stop()
    for (const socket of sockets.clients) socket.terminate()
    http.closeAllConnections()
    for (const server of secure) {
      server.close()
      server.closeAllConnections()
    }
    await Promise.all([new Promise((done) => http.close(done)), vite?.close()])
  }
}

/** Vite must not serve the development server's records, uploads and keys: they are only for who is logged in. */
const closed = ['**/.data/**', '**/.cache/**']
const closedByVite = [
  '.env',
  '.env.*',
  '*.{crt,pem,key,p12,pfx,cer,der}',
  '.npmrc',
  '.yarnrc.yml',
  '**/.git/**',
]

const TYPES = {
  html: 'text/html; charset=utf-8',
  js: 'text/javascript',
  mjs: 'text/javascript',
  css: 'text/css',
  svg: 'image/svg+xml',
  png: 'image/png',
  jpg: 'image/jpeg',
  woff2: 'font/woff2',
  wasm: 'application/wasm',
  json: 'application/json',
  webmanifest: 'application/manifest+json',
}

/** A service worker that removes itself and its cache. */
const leave = `addEventListener('install', () => skipWaiting())
addEventListener('activate', (event) => event.waitUntil(end()))
async function end() {
  await caches.delete('app')
  await registration.unregister()
  for (const client of await clients.matchAll({ type: 'window' })) client.navigate(client.url)
}`

const packs = { br: brotliCompressSync, gzip: gzipSync }

function serveBuilt(dist) {
  const packed = new Map()
  /** Compresses a file as the browser accepts it, except pictures and fonts, which are compressed already. */
  const pack = (file, accepted) => {
    const how =
      /\.(html|js|css|svg|json|wasm)$/.test(file) && Object.keys(packs).find((one) => accepted.includes(one))
    const bytes = () => readFileSync(file)
    if (!how) return { bytes: bytes() }
    const key = `${how} ${file} ${statSync(file).mtimeMs}`
    if (!packed.has(key))
      packed.set(key, packs[how](bytes(), { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }))
    return { how, bytes: packed.get(key) }
  }
  return (request, response) => {
    try {
      const path = decodeURIComponent(new URL(request.url, 'http://app').pathname)
      const file = resolve(dist, '.' + path)
      const inside = file.startsWith(dist + sep) && /\.\w+$/.test(file)
      const { how, bytes } = pack(
        inside ? file : join(dist, 'index.html'),
        request.headers['accept-encoding'] ?? '',
      )
      const type = TYPES[(inside ? file : '.html').split('.').pop()] ?? 'application/octet-stream'
      response.writeHead(200, {
        'content-type': type,
        ...(how && { 'content-encoding': how, vary: 'accept-encoding' }),
        'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
      })
      response.end(bytes)
    } catch {
      response.writeHead(404).end()
    }
  }
}
