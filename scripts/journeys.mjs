import { mkdirSync, readdirSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { hear } from './check.mjs'
import { installChromium } from './chromium.mjs'
import { installPackages, isRunning, root, run } from './installed.mjs'
import { takeTurn } from './turns.mjs'

// `npm run journeys` builds the app and runs all journeys; `npm run journeys -- login` those with "login" in
// their file's name.

/** Builds the app into a folder of its own, so that runs side by side don't meet. */
export async function buildApp() {
  mkdirSync(join(root, '.cache'), { recursive: true })
  for (const name of readdirSync(join(root, '.cache')))
    if (/^app-\d+$/.test(name) && !isRunning(name.slice(4)))
      rmSync(join(root, '.cache', name), { recursive: true, force: true })
  const folder = join(root, '.cache', `app-${process.pid}`)
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }))
  return {
    folder,
    ...(await hear(`vite build --bypass-lock --outDir ${folder} --emptyOutDir --logLevel warn`)),
  }
}

export const runJourneys = (folder, ...args) =>
  run('npx', ['vitest', 'run', '--config', 'tests/vitest.config.ts', ...args], {
    env: { ...process.env, BUILT_APP: folder },
  })

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  await installPackages()
  await takeTurn('journeys')
  const [{ code, output, folder }] = await Promise.all([buildApp(), installChromium()])
  if (code) console.log(output)
  process.exit(code || (await runJourneys(folder, ...process.argv.slice(2))))
}
