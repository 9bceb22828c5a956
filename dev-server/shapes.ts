import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { ofKind, type Kind } from './kinds'
import { remembered } from './store'

// Validates each call by the types that app and server share (read by scripts/shapes.mjs): a list where a text is due
// is refused before any handler runs. Handlers still check the user's rights, and what the values mean.

const root = resolve(import.meta.dirname, '..')
const cache = join(root, '.cache')

/** A hash of all files that declare the data of calls. */
function stateOfTypes(): string {
  const state = createHash('sha1').update(readFileSync(join(root, 'scripts/shapes.mjs')))
  for (const folder of ['src/api', 'src/api/records'])
    for (const name of readdirSync(join(root, folder)))
      if (name.endsWith('.ts')) state.update(`${name} ${statSync(join(root, folder, name)).mtimeMs}`)
  return state.digest('hex').slice(0, 12)
}

const known = () => remembered('shapes', () => ({ state: '', all: {} as Record<string, Kind[]> }))

/** Reads the types again when they have changed. This takes some seconds, during which the former schema counts. */
export async function loadShapes(): Promise<void> {
  const state = stateOfTypes()
  if (known().state === state) return
  const file = join(cache, `shapes-${state}.json`)
  const take = () => {
    if (!existsSync(file)) return false
    Object.assign(known(), { state, all: JSON.parse(readFileSync(file, 'utf8')) as object })
    return true
  }
  if (take()) return
  mkdirSync(cache, { recursive: true })
  const made = make(file).then(take)
  if (!known().state) await made
}

/** A lock: when many servers start at once, for tests, one reads the types, and the others wait for its result. */
async function make(file: string): Promise<void> {
  const claim = `${file}.claim`
  try {
    mkdirSync(claim)
  } catch {
    for (let wait = 0; wait < 100 && existsSync(claim); wait++)
      await new Promise((done) => setTimeout(done, 200))
    return
  }
  for (const old of readdirSync(cache))
    if (/^shapes-\w+\.json$/.test(old)) rmSync(join(cache, old), { force: true })
  const child = spawn(process.execPath, [join(root, 'scripts/shapes.mjs'), root, file], { stdio: 'inherit' })
  await new Promise((done) => child.on('close', done).on('error', done))
  rmSync(claim, { recursive: true, force: true })
}

/** The schemas of an endpoint's data, one for each way of calling it; null for an endpoint without a declared type. */
export const shapesOf = (name: string): Kind[] => known().all[name] ?? [null]

/**
 * Validates and converts the data of a call by the schemas of all endpoints that share its address; refuses it when
 * none fits.
 */
export function inShape<T>(names: string[], data: T, isWritten = false): T {
  const shapes = names.flatMap(shapesOf)
  if (!shapes.length || shapes.includes(null)) return data
  const refusals: unknown[] = []
  for (const shape of shapes)
    try {
      return ofKind(shape, data, '', isWritten) as T
    } catch (refusal) {
      refusals.push(refusal)
    }
  throw refusals[0]
}
