import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs'
import { join, resolve } from 'node:path'

const root = resolve(import.meta.dirname, '..')
const cache = join(root, '.cache')

/** A hash of all files that declare the data of calls. */
export function stateOfTypes() {
  const state = createHash('sha1')
  for (const name of ['read-schemas', 'api-types'])
    state.update(readFileSync(join(root, `scripts/${name}.mjs`)))
  for (const folder of ['src/api', 'src/api/records'])
    for (const name of readdirSync(join(root, folder)))
      if (name.endsWith('.ts')) state.update(`${name} ${statSync(join(root, folder, name)).mtimeMs}`)
  return state.digest('hex').slice(0, 12)
}

/** The schemas of all calls (see scripts/read-schemas.mjs). Reading the types takes a second, once for each state of them. */
export async function schemas(state = stateOfTypes()) {
  const file = join(cache, `schemas-${state}.json`)
  if (!existsSync(file)) {
    mkdirSync(cache, { recursive: true })
    await make(file)
  }
  return JSON.parse(readFileSync(file, 'utf8'))
}

/** A lock: when many start at once, for tests, one reads the types, and the others wait for its result. */
async function make(file) {
  const claim = `${file}.claim`
  try {
    mkdirSync(claim)
  } catch {
    for (let wait = 0; wait < 100 && existsSync(claim); wait++)
      await new Promise((done) => setTimeout(done, 200))
    return
  }
  for (const old of readdirSync(cache))
    if (/^schemas-\w+\.json$/.test(old)) rmSync(join(cache, old), { force: true })
  const child = spawn(process.execPath, [join(root, 'scripts/read-schemas.mjs'), file], {
    stdio: 'inherit',
  })
  await new Promise((done) => child.on('close', done).on('error', done))
  rmSync(claim, { recursive: true, force: true })
}
