import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { refuse } from './refusal'
import { remembered } from './store'

/**
 * What each call may bring, read from the types that app and server share (scripts/shapes.mjs): a list where a text is
 * due is refused before any handler sees it. Handlers still ask whether the user may, and what the values mean.
 */
export type Shape = 's' | 't' | [Shape] | { [name: string]: Shape } | null

const root = resolve(import.meta.dirname, '..')
const cache = join(root, '.cache')

/** Changes with every file that declares what is sent. */
function stateOfTypes(): string {
  const state = createHash('sha1').update(readFileSync(join(root, 'scripts/shapes.mjs')))
  for (const folder of ['src/api', 'src/api/records'])
    for (const name of readdirSync(join(root, folder)))
      if (name.endsWith('.ts')) state.update(`${name} ${statSync(join(root, folder, name)).mtimeMs}`)
  return state.digest('hex').slice(0, 12)
}

const known = () => remembered('shapes', () => ({ state: '', all: {} as Record<string, Shape> }))

/** The types are read anew when they have changed, which takes some seconds: until then what was known before holds. */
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

/** Many servers may start at once, for tests: one of them reads the types, the others wait for what it finds. */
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

/** What a call takes; null for what nobody has described. */
export const shapeOf = (name: string): Shape => known().all[name] ?? null

interface Fault {
  name: string
  lacks?: boolean
  due?: string
}

function faultsIn(shape: Shape, value: unknown, name: string, isText: boolean): Fault[] {
  if (shape === null || value === undefined || value === null) return []
  // What comes in an address or a form is all text.
  if (isText && typeof value === 'string') return []
  if (shape === 's' || shape === 't') return typeof value === 'object' ? [{ name, due: '单个值' }] : []
  if (Array.isArray(shape)) {
    if (!Array.isArray(value)) return [{ name, due: '列表' }]
    return value.flatMap((one, place) => faultsIn(shape[0], one, `${name}[${place}]`, isText))
  }
  if (typeof value !== 'object' || Array.isArray(value)) return [{ name, due: '一组字段' }]
  const fields = value as Record<string, unknown>
  return Object.entries(shape).flatMap(([key, kind]) => {
    const field = key.replace(/\?$/, '')
    const inside = name ? `${name}.${field}` : field
    if (fields[field] == null) return field === key ? [{ name: inside, lacks: true }] : []
    return faultsIn(kind, fields[field], inside, isText)
  })
}

/** A number where a text is due becomes one, and null in place of what may be missing is nothing. */
function toTexts(shape: Shape, value: unknown): unknown {
  if (shape === 't') return typeof value === 'number' ? String(value) : value
  if (typeof shape !== 'object' || !shape || typeof value !== 'object' || !value) return value
  const all = value as Record<string, unknown>
  if (Array.isArray(shape)) for (const place of Object.keys(all)) all[place] = toTexts(shape[0], all[place])
  else
    for (const [key, kind] of Object.entries(shape)) {
      const field = key.replace(/\?$/, '')
      if (field !== key && all[field] === null) delete all[field]
      else if (Object.hasOwn(all, field)) all[field] = toTexts(kind, all[field])
    }
  return value
}

/**
 * Refuses what is of another shape than any of these calls takes. What is missing may not matter: it is answered, to
 * be told if the call fails.
 */
export function checkShape(names: string[], data: unknown, isText = false): string {
  const shapes = names.map(shapeOf)
  if (!shapes.length || shapes.includes(null)) return ''
  const all = shapes.map((shape) => faultsIn(shape, data, '', isText))
  const wrong = all.map((faults) => faults.find(({ due }) => due))
  if (wrong.every(Boolean)) refuse(`提交的内容有误：${wrong[0]!.name || '内容'} 应为${wrong[0]!.due}`)
  if (shapes.length === 1) toTexts(shapes[0]!, data)
  const lacking = all.map((faults) => faults.filter(({ lacks }) => lacks))
  return lacking.every((faults) => faults.length) ? lacking[0]!.map(({ name }) => name).join('、') : ''
}
