import { createHash } from 'node:crypto'
import {
  existsSync,
  mkdirSync,
  readFileSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
} from 'node:fs'
import { join } from 'node:path'
import { hear } from './check.mjs'
import { root } from './installed.mjs'
import { loginKey } from './login-key.mjs'

const apps = join(root, '.cache/apps')
const hour = 3_600_000

/** Builds the app with these settings (`VITE_…`), or returns the cached build when no source file has changed since. */
export async function buildApp(settings = {}) {
  const folder = join(apps, hashOfSource(settings))
  const now = new Date()
  mkdirSync(apps, { recursive: true })
  if (existsSync(folder)) {
    utimesSync(folder, now, now)
    return { folder, code: 0, output: '', seconds: 0 }
  }
  for (const old of readdirSync(apps).map((name) => join(apps, name)))
    if (now - statSync(old).mtimeMs > hour) rmSync(old, { recursive: true, force: true })

  // Builds that run side by side each write a folder of their own; the first to finish renames its folder into place.
  const draft = `${folder}.${process.pid}`
  // The test runner's environment variables would make this a test build.
  const plain = Object.fromEntries(['NODE_ENV', 'MODE', 'DEV', 'PROD', 'VITEST'].map((name) => [name]))
  const built = await hear(`vite build --bypass-lock --outDir ${draft} --emptyOutDir --logLevel warn`, {
    ...settings,
    ...plain,
  })
  if (built.code || existsSync(folder)) rmSync(draft, { recursive: true, force: true })
  else renameSync(draft, folder)
  return { folder, ...built }
}

/** A hash of all files and settings that a build reads: the key of the build cache. */
function hashOfSource(settings) {
  const hash = createHash('sha1').update(loginKey().publicKey)
  for (const [name, value] of Object.entries({ ...process.env, ...settings }))
    if (name.startsWith('VITE_')) hash.update(name + value)
  const folders = ['src', 'public', 'scripts'].flatMap((name) =>
    readdirSync(join(root, name), { recursive: true }).map((file) => join(name, file)),
  )
  const files = ['index.html', 'vite.config.ts', 'package-lock.json', '.env', '.env.local', ...folders]
  for (const file of files.sort()) {
    const path = join(root, file)
    if (file.endsWith('.test.ts') || !existsSync(path) || statSync(path).isDirectory()) continue
    hash.update(file).update(readFileSync(path))
  }
  return hash.digest('hex').slice(0, 12)
}
