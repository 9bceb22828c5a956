import { createPublicKey } from 'node:crypto'
import { existsSync, renameSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { compressBuild } from './build/compress.mjs'
import { installPackages, root, run, stop } from './installed.mjs'

// `npm run build` makes the production build for the maker's engineers, with the settings of `.env.online`; `npm run
// build -- uat` with those of `.env.uat`.

const [name = 'online'] = process.argv.slice(2)
const file = `.env.${name}`
await installPackages()
const { loadEnv } = await import('vite')
const settings = loadEnv(name, root, 'VITE_')

const isWebAddress = (text) => /^https?:\/\/[^/\s]+$/.test(text)
function isKey(text) {
  try {
    const key = createPublicKey({ key: Buffer.from(text, 'base64'), format: 'der', type: 'spki' })
    return key.asymmetricKeyType === 'rsa'
  } catch {
    return false
  }
}
const needed = {
  VITE_ENV_NAME: ['"online", or "uat" for a test system', (text) => text !== 'dev'],
  VITE_MAIN_HOST: ['the address of the server, as https://weitu.example.com', isWebAddress],
  VITE_PAGES_HOST: [
    "the address of the maker's web pages, under another host name than the app's",
    (text) => isWebAddress(text) && text !== settings.VITE_MAIN_HOST,
  ],
  VITE_LOGIN_KEY: ["the server's public RSA key for passwords, in Base64", isKey],
  // A browser refuses a TURN relay without credentials, and every call with it.
  ...(/turns?:/.test(settings.VITE_CALL_RELAYS) && {
    VITE_CALL_USER: ['the login of the relay in VITE_CALL_RELAYS', Boolean],
    VITE_CALL_PASSWORD: ['its password', Boolean],
  }),
}
const wrong = Object.entries(needed).filter(([key, [, fits]]) => !settings[key] || !fits(settings[key]))
if (wrong.length)
  stop(`The app can't be built for its users without these settings:
${wrong.map(([key, [what]]) => `  ${key}  ${what}`).join('\n')}
They stand in ${file}${existsSync(join(root, file)) ? '' : `, which is missing: copy .env.example to ${file}`}.`)

// The build is written beside `dist` and swapped in at the end, so a running web server never serves half of it.
const draft = join(root, 'dist.new')
const code = await run('npx', ['vite', 'build', '--outDir', draft, '--emptyOutDir', '--logLevel', 'error'], {
  env: { ...process.env, ...settings },
})
if (code) process.exit(code)
await compressBuild(draft)
rmSync(join(root, 'dist'), { recursive: true, force: true })
renameSync(draft, join(root, 'dist'))

/** Features that don't work without these settings, for the warning after the build. */
const missed = {
  VITE_CALL_RELAYS: 'most calls between mobile networks fail',
  VITE_CLAIMS_HOTLINE: 'who had an accident finds no number to call',
  VITE_GROUP_POLICY: 'nor that of his policy',
  VITE_MAP_TILES: 'maps show places without streets',
  VITE_CONSULT_URL: 'the tools lack 技术咨询',
  VITE_PARCEL_SITE: 'parcels of some carriers can only be copied by their number',
  VITE_DEBUG_TOOL: "the tool for devices can't be downloaded",
  VITE_PROVIDER_PORTAL: "providers don't read where to upload results on a computer",
  VITE_SETTLEMENT_DESK: 'settlements lack 结算咨询',
  VITE_PAYROLL_PAGE: "途匠 can't show their face where they sign",
  VITE_PAYROLL_SERVICE: '途匠 can ask nobody about a payment',
  VITE_PAYROLL_HOTLINE: 'nor call',
  VITE_TAX_ARTICLE: 'or read how they are taxed',
}
const isSet = (key) => settings[key] || settings[key.replace('PAYROLL_', 'PAYROLL_TEST_')]
const lacking = Object.entries(missed).filter(([key]) => !isSet(key))
if (lacking.length)
  console.log(`Done without, since ${file} doesn't set it:
${lacking.map(([key, what]) => `  ${key.padEnd(21)} ${what}`).join('\n')}
`)
console.log(
  `The app for ${settings.VITE_MAIN_HOST} stands in dist/. deploy/nginx.conf shows how to serve it.`,
)
