import { fileURLToPath } from 'node:url'
import { buildApp } from './build-app.mjs'
import { installChromium } from './chromium.mjs'
import { installPackages, run } from './installed.mjs'
import { bundleServerCode } from './server-code.mjs'

// `npm run journeys` builds the app and runs all end-to-end tests in a browser; `npm run journeys -- login` those
// with "login" in their file's name.

export async function runJourneys(folder, args, env = {}) {
  const { main } = await bundleServerCode()
  return run('npx', ['vitest', 'run', '--config', 'tests/vitest.config.ts', ...args], {
    env: { ...process.env, BUILT_APP: folder, SERVER_CODE: main, ...env },
  })
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  await installPackages()
  const [{ code, output, folder }] = await Promise.all([buildApp(), installChromium()])
  if (code) console.log(output)
  process.exit(code || (await runJourneys(folder, process.argv.slice(2))))
}
