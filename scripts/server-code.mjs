import { existsSync, readdirSync, rmSync } from 'node:fs'
import { dirname, join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { isRunning } from './installed.mjs'

const root = resolve(import.meta.dirname, '..')
const folder = join(root, '.cache/server')
let count = 0

// Source maps make errors name the original lines.
process.setSourceMapsEnabled(true)

/**
 * Bundles the development server's code as it stands and loads it; this takes a tenth of a second. Answers the module
 * and the files that it was made from. A file with a syntax error throws only where it is used, so that a module in
 * the middle of an edit doesn't stop the others.
 */
export async function loadServerCode() {
  // A test run bundles the code once for all its servers.
  const { main, files } = process.env.SERVER_CODE
    ? { main: process.env.SERVER_CODE }
    : await bundleServerCode()
  return { files: files ?? new Set(), code: await import(pathToFileURL(main).href) }
}

export async function bundleServerCode() {
  const outDir = join(folder, `${process.pid}-${++count}`)
  const files = await bundle(outDir, new Map())
  return { files, main: join(outDir, 'main.js') }
}

async function bundle(outDir, broken) {
  const { build } = await import('vite')
  try {
    const { output } = await build({
      root,
      configFile: false,
      publicDir: false,
      logLevel: 'silent',
      resolve: { alias: { '@': join(root, 'src') } },
      plugins: [ownPlaces, without(broken)],
      build: {
        ssr: 'dev-server/main.ts',
        outDir,
        minify: false,
        sourcemap: true,
        target: 'node20',
        rolldownOptions: { shimMissingExports: true },
      },
    })
    return new Set(output.flatMap(({ moduleIds = [] }) => moduleIds))
  } catch (error) {
    const found = (error.errors ?? [error]).map((one) => [one.id ?? one.loc?.file, one.message])
    const fresh = found.filter(([file]) => file && !broken.has(file))
    if (!fresh.length) throw error
    for (const [file, message] of fresh) {
      broken.set(file, message)
      console.error(message)
    }
    return bundle(outDir, broken)
  }
}

/** Makes `import.meta.url` of bundled code name its source file, so that it finds the files beside it. */
const ownPlaces = {
  name: 'own-places',
  enforce: 'pre',
  transform(code, id) {
    if (!code.includes('import.meta.') || id.includes('node_modules')) return
    return code
      .replaceAll('import.meta.dirname', JSON.stringify(dirname(id)))
      .replaceAll('import.meta.url', JSON.stringify(pathToFileURL(id).href))
  },
}

const without = (broken) => ({
  name: 'without-broken',
  enforce: 'pre',
  load: (id) => (broken.has(id) ? `throw new Error(${JSON.stringify(`${id} can't be read`)})` : undefined),
})

// Bundles are deleted when their process ends, since code may still import more of itself; those of killed processes
// at the next start.
process.once('exit', () => tidy((pid) => pid === process.pid))
tidy((pid) => !isRunning(pid))

function tidy(done) {
  if (!existsSync(folder)) return
  for (const name of readdirSync(folder))
    if (done(Number.parseInt(name))) rmSync(join(folder, name), { recursive: true, force: true })
}
