import { rmSync } from 'node:fs'
import { join } from 'node:path'
import { installChromium } from './chromium.mjs'
import { installPackages, root, run } from './installed.mjs'

// `npm run journeys` builds the app and runs all journeys; `npm run journeys -- login` those with "login" in
// their file's name. The build has a folder of its own, so that runs side by side don't meet.

await installPackages()
await installChromium()
const built = join(root, '.cache', `app-${process.pid}`)
process.once('exit', () => rmSync(built, { recursive: true, force: true }))

let code = await run('npx', ['vite', 'build', '--outDir', built, '--logLevel', 'warn'])
if (!code)
  code = await run('npx', ['vitest', 'run', '--config', 'tests/vitest.config.ts', ...process.argv.slice(2)], {
    env: { ...process.env, BUILT_APP: built },
  })
process.exit(code)
