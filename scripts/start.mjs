import { existsSync, readdirSync } from 'node:fs'
import { connect } from 'node:net'
import { networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { installPackages, root, stop } from './installed.mjs'

// `npm start` runs app and development server on a free port; `npm start -- --phone` also lets real phones of this
// network in. `SERVER=https://test.example.com npm start` shows the app with the answers of that server.

const another = process.env.SERVER && new URL(process.env.SERVER).origin
// The browser keeps a login by its port, and that of another server is another one.
const firstPort = another ? 5273 : 5173
const shownAt = process.argv.includes('--phone') ? ownAddress() : undefined
/** The host names under which a web server leads here. */
const names = process.env.SHOWN_AT
const started = performance.now()
await installPackages()
const { startServer } = await import('./serve.mjs')

const { url, port, close } = await startOnFreePort()
console.log(`
  维途  ${url}/desk        (ready in ${((performance.now() - started) / 1000).toFixed(1)} s)
        ${url}             the app alone, as a phone opens it

${another ? toConnect() : whoLogsIn()}
`)

if (names) {
  const { loginKey } = await import('./login-key.mjs')
  console.log(`  Also answers a web server for ${names}. The key for .env.online:
  VITE_LOGIN_KEY=${loginKey().publicKey}
`)
}
if (shownAt) {
  const { default: codes } = await import('qrcode')
  const address = `https://${shownAt}:${port + 1000}`
  console.log(await codes.toString(address, { type: 'terminal', small: true }))
  console.log(`  A phone in the same network scans this, or opens ${address}
  It warns of the certificate, which this machine made itself: go on all the same.
  As long as this runs, anybody in this network can open it.
`)
}

// Compiles the first modules while the user opens the browser.
for (const file of ['main.ts', 'desk/main.ts']) void fetch(`${url}/src/${file}`).catch(() => {})

for (const signal of ['SIGINT', 'SIGTERM'])
  process.once(signal, () => {
    void close().finally(() => process.exit(0))
    setTimeout(() => process.exit(0), 2000).unref()
  })

function whoLogsIn() {
  return `  Log in with code 246810 or password Veitu_8351 as
    13900000000  administrator of a service provider     13900000005  途匠, a provider of his own
    13900000001  field engineer                          13900000009  temporary engineer
    13900000003  resident engineer                       13900000012  one person with several roles
  or with any new number. All accounts, and the server's switches: ${url}/dev`
}

function toConnect() {
  return `  ${another} answers. The browser's console says what its answers lack: see docs/server.md${
    process.env.VITE_LOGIN_KEY ? '' : '\n  For logins by password set VITE_LOGIN_KEY, too.'
  }`
}

/**
 * Starts the server on a free port. The browser keeps its storage by port, and the server its data in a folder for
 * each, so the ports that this checkout has used before are tried first.
 */
async function startOnFreePort() {
  const data = join(root, '.data')
  const all = existsSync(data) ? readdirSync(data).map(Number) : []
  const used = all.filter((port) => port && (port >= 5273 && port < 5323) === !!another).sort()
  const ports = process.env.PORT
    ? [Number(process.env.PORT)]
    : [...used, ...Array.from({ length: 50 }, (_, index) => firstPort + index)]
  for (const port of ports)
    try {
      if (await isAnothers(port)) continue
      return await startServer({ port, dataDir: join(data, String(port)), shownAt, another })
    } catch (error) {
      if (error.code !== 'EADDRINUSE') throw error
    }
  stop(`Port ${ports.join(', ')} is taken. Name a free one: PORT=8080 npm start`)
}

/** The address under which phones of the same network reach this machine. */
function ownAddress() {
  const all = Object.values(networkInterfaces()).flat()
  const found = all.find(({ family, internal }) => family === 'IPv4' && !internal)
  return found?.address ?? stop('This machine is in no network that a phone could share.')
}

/** Whether another program listens on this port under IPv6: browsers try that first for "localhost". */
function isAnothers(port) {
  return new Promise((resolve) => {
    const line = connect({ host: '::1', port })
    line.once('error', () => resolve(false))
    line.once('connect', () => {
      line.destroy()
      resolve(true)
    })
  })
}
