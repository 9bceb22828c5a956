import { AsyncLocalStorage } from 'node:async_hooks'
import { randomBytes } from 'node:crypto'
import {
  closeSync,
  copyFileSync,
  ftruncateSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  writeSync,
} from 'node:fs'
import { join } from 'node:path'

/**
 * The server's database. `collection<Order>('orders')` answers a table: change a record like any object, and the
 * change is on disk before the answer is sent. Records survive an edit of the code (the starter owns `Held`), a
 * restart and a crash; only a reset deletes them. They may contain only what JSON can express.
 */
export interface Held {
  /** Where files are kept; without it everything lives in memory only. */
  dataDir?: string
  collections: Map<string, Map<string, object>>
  /** Changed since the last write: collection → ids. */
  changed: Map<string, Set<string>>
  journal?: { file: number; size: number; compact: number }
  /** What parts of the server keep for the life of the process, such as the log of requests. */
  memory: Map<string, unknown>
}

let held: Held = hold()

export function hold(dataDir?: string): Held {
  return { dataDir, collections: new Map(), changed: new Map(), memory: new Map() }
}

/** Takes over the state that the last version of the code held. */
export function use(state: Held): void {
  held = state
  if (held.dataDir && !held.journal) openJournal(held.dataDir)
}

export const dataDir = () => held.dataDir

/** Keeps a value in memory across edits of the code, until the process ends. */
export function remembered<T>(name: string, start: () => T): T {
  if (!held.memory.has(name)) held.memory.set(name, start())
  return held.memory.get(name) as T
}

export interface Collection<T extends object> {
  get(id: string | number | undefined | null): T | undefined
  /** Keeps a new record (in place of one with the same id) and answers the kept one: go on with that. */
  add(record: T): T
  remove(id: string | number): void
  all(): T[]
  find(test: (record: T) => boolean): T | undefined
  filter(test: (record: T) => boolean): T[]
  clear(): void
  readonly size: number
}

/** Answers the table of this name. `key` is its primary key; a record without one gets a new `id`. */
export function collection<T extends object>(
  name: string,
  key: keyof T & string = 'id' as never,
): Collection<T> {
  const records = () => {
    const found = held.collections.get(name)
    if (found) return found as Map<string, T>
    const made = new Map<string, T>()
    held.collections.set(name, made)
    return made
  }
  const kept = (id: string, record: T) =>
    (seen.get(record)?.proxy as T) ?? track(record, { touch: () => touch(name, id) })
  const all = () => Array.from(records(), ([id, record]) => kept(id, record))

  return {
    get(id) {
      const record = id === undefined || id === null ? undefined : records().get(String(id))
      return record && kept(String(id), record)
    },
    add(record) {
      const raw = own(record) as T
      const fields = raw as Record<string, unknown>
      fields[key] ??= newId()
      const id = String(fields[key])
      touch(name, id)
      records().set(id, raw)
      return kept(id, raw)
    },
    remove(id) {
      if (!records().has(String(id))) return
      rememberOrder(name)
      touch(name, String(id))
      records().delete(String(id))
    },
    all,
    find(test) {
      for (const [id, record] of records()) {
        const one = kept(id, record)
        if (test(one)) return one
      }
    },
    filter: (test) => all().filter(test),
    clear() {
      rememberOrder(name)
      for (const id of records().keys()) touch(name, id)
      records().clear()
    },
    get size() {
      return records().size
    },
  }
}

let last = 0

/** A new id of digits, made of the time and a counter, so that ids are ascending. */
export function newId(): string {
  last = Math.max(last + 1, Date.now() * 100)
  return String(last)
}

/** A new random code of 32 hexadecimal characters. */
export const newCode = () => randomBytes(16).toString('hex')

// ---- Change tracking ----

interface Owner {
  touch: () => void
}

const seen = new WeakMap<object, { proxy: object; owner: Owner }>()
const rawOf = new WeakMap<object, object>()

function track<T extends object>(raw: T, owner: Owner): T {
  const known = seen.get(raw)
  if (known) return known.proxy as T
  const proxy = new Proxy(raw, {
    get(target, field, receiver) {
      const value = Reflect.get(target, field, receiver)
      return typeof value === 'object' && value !== null ? track(value, owner) : value
    },
    set(target, field, value) {
      const mine = typeof value === 'object' && value !== null ? own(value, owner) : value
      const same = Object.is(Reflect.get(target, field), mine) && field in target
      if (!same) {
        owner.touch()
        Reflect.set(target, field, mine)
      }
      return true
    },
    deleteProperty(target, field) {
      owner.touch()
      return Reflect.deleteProperty(target, field)
    },
  })
  seen.set(raw, { proxy, owner })
  rawOf.set(proxy, raw)
  return proxy
}

/**
 * Copies a value into a record, so that no two records share an object. The original is frozen, since later changes
 * to it would be lost: use the stored record.
 */
function own(value: unknown, owner?: Owner): unknown {
  if (typeof value === 'function' || typeof value === 'symbol' || typeof value === 'bigint')
    throw new TypeError(`A record can't keep a ${typeof value}`)
  if (typeof value !== 'object' || value === null) return value
  const raw = rawOf.get(value)
  if (raw) return owner && seen.get(raw)?.owner === owner ? raw : structuredClone(raw)
  const kind = Object.getPrototypeOf(value)
  if (!Array.isArray(value) && kind !== Object.prototype && kind !== null)
    throw new TypeError(`A record can't keep a ${kind.constructor?.name}: only what JSON can say`)
  Object.freeze(value)
  if (Array.isArray(value)) return value.map((part) => own(part, owner))
  return Object.fromEntries(Object.entries(value).map(([field, part]) => [field, own(part, owner)]))
}

// ---- The journal: an append-only log with one line for each write, which is complete or ignored ----

const journalName = 'records.jsonl'

/** Notes a record as changed; called before each change. */
function touch(name: string, id: string) {
  remember(name, id)
  const ids = held.changed.get(name)
  if (ids) ids.add(id)
  else held.changed.set(name, new Set([id]))
}

/** Writes all changes to disk. Runs before each answer is sent. */
export function save(): void {
  if (!held.changed.size) return
  if (held.journal) {
    const changes: [string, string, object | null][] = []
    for (const [name, ids] of held.changed)
      for (const id of ids) changes.push([name, id, held.collections.get(name)?.get(id) ?? null])
    append(held.journal, JSON.stringify(changes) + '\n')
  }
  held.changed.clear()
  if (held.journal && held.journal.size > 4 * held.journal.compact + 64_000_000) compact(held.dataDir!)
}

function append(journal: { file: number; size: number }, line: string) {
  const bytes = Buffer.from(line)
  try {
    for (let done = 0; done < bytes.length;)
      done += writeSync(journal.file, bytes, done, bytes.length - done, journal.size + done)
  } catch (error) {
    // A torn line would hide all that follow it.
    ftruncateSync(journal.file, journal.size)
    throw error
  }
  journal.size += bytes.length
}

function openJournal(folder: string) {
  mkdirSync(folder, { recursive: true, mode: 0o700 })
  const path = join(folder, journalName)
  let bytes = Buffer.alloc(0)
  try {
    bytes = readFileSync(path)
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error
  }
  let [start, read, damaged] = [0, 0, 0]
  for (let end; (end = bytes.indexOf(10, start)) >= 0; start = end + 1) {
    try {
      const changes = JSON.parse(bytes.toString('utf8', start, end)) as [string, string, object | null][]
      read += changes.length
      for (const [name, id, record] of changes) {
        if (!held.collections.has(name)) held.collections.set(name, new Map())
        const records = held.collections.get(name)!
        if (record) records.set(id, record)
        else records.delete(id)
      }
    } catch {
      damaged++
    }
  }
  if (damaged) {
    copyFileSync(path, path + '.damaged')
    console.error(`${path}: ${damaged} lines can't be read; the file is kept as ${journalName}.damaged`)
  }
  const live = [...held.collections.values()].reduce((sum, records) => sum + records.size, 0)
  if (damaged || !start || read > 2 * live + 1000) return compact(folder)
  const file = openSync(path, 'r+')
  // What was being written when the process ended goes.
  ftruncateSync(file, start)
  held.journal = { file, size: start, compact: start }
}

/** Compacts the journal: writes a file with every record once, and replaces the old one when it is complete. */
function compact(folder: string) {
  const path = join(folder, journalName)
  const journal = { file: openSync(path + '.new', 'w', 0o600), size: 0, compact: 0 }
  for (const [name, records] of held.collections) {
    const entries = Array.from(records, ([id, record]) => [name, id, record])
    for (let i = 0; i < entries.length; i += 500)
      append(journal, JSON.stringify(entries.slice(i, i + 500)) + '\n')
  }
  renameSync(path + '.new', path)
  if (held.journal) closeSync(held.journal.file)
  journal.compact = journal.size
  held.journal = journal
}

// ---- Transactions ----

/** The records that a call has changed so far, as they were before; null for new ones. */
interface Before {
  /** Whose call it is. */
  by?: string
  records: Map<string, { name: string; id: string; record: object | null }>
  /** Of collections that lost records: in which order these stood. */
  orders: Map<string, string[]>
  /** What can't be undone, and so waits for the call to succeed. */
  later: (() => void)[]
  succeeded?: boolean
  over?: boolean
}
const calls = new AsyncLocalStorage<Before>()

function remember(name: string, id: string): void {
  const before = calls.getStore()
  const key = `${name} ${id}`
  if (!before || before.over || before.records.has(key)) return
  const records = held.collections.get(name)
  before.records.set(key, { name, id, record: structuredClone(records?.get(id) ?? null) })
}

/** Notes the order of records before some are removed, so that a rollback restores it. */
function rememberOrder(name: string): void {
  const before = calls.getStore()
  if (before && !before.orders.has(name))
    before.orders.set(name, [...(held.collections.get(name)?.keys() ?? [])])
}

/** The change of one record by a call. */
export interface Change {
  id: string
  /** Null: it is new. */
  before: object | null
  /** Null: it has gone. */
  now: object | null
}

/** The id of the user whose call is running. */
export const caller = (): string | undefined => calls.getStore()?.by

/** Runs what can't be undone, such as sending a message, once the present call has succeeded; at once outside of one. */
export function onceDone(run: () => void): void {
  const before = calls.getStore()
  if (!before || before.succeeded || before.over) run()
  else before.later.push(run)
}

/**
 * Runs a call as a transaction: when it fails or refuses, all its changes are rolled back. Else `tell` gets the
 * changes.
 */
export async function transaction<T>(
  run: () => T | Promise<T>,
  tell?: (changes: Change[]) => void,
  by?: string,
): Promise<T> {
  const before: Before = { by, records: new Map(), orders: new Map(), later: [] }
  try {
    const answer = await calls.run(before, run)
    before.succeeded = true
    for (const send of before.later) send()
    if (tell) calls.run(before, tell, changesIn(before))
    return answer
  } catch (error) {
    undo(before)
    throw error
  } finally {
    before.over = true
  }
}

const changesIn = ({ records }: Before): Change[] =>
  Array.from(records.values(), ({ name, id, record }) => ({
    id,
    before: record,
    now: held.collections.get(name)?.get(id) ?? null,
  }))

function undo({ records: changed, orders }: Before): void {
  for (const { name, id, record } of changed.values()) {
    const records = held.collections.get(name)!
    const raw = records.get(id) as Record<string, unknown> | undefined
    if (!record) records.delete(id)
    else if (!raw) {
      const stood = orders.get(name)
      // Another call has deleted it meanwhile.
      if (!stood) continue
      records.set(id, record)
      const all = [...records].sort(([a], [b]) => (stood.indexOf(a) >>> 0) - (stood.indexOf(b) >>> 0))
      records.clear()
      for (const [key, one] of all) records.set(key, one)
    } else {
      for (const field of Object.keys(raw)) if (!(field in record)) delete raw[field]
      Object.assign(raw, record)
    }
  }
}

/** Deletes all records, before a reset creates the seeds. */
export function empty(): void {
  // Nobody undoes that, nor has to hear what is no longer there.
  const before = calls.getStore()
  if (before) before.over = true
  for (const [name, records] of held.collections) {
    for (const id of records.keys()) touch(name, id)
    records.clear()
  }
}

export function close(): void {
  save()
  if (held.journal) closeSync(held.journal.file)
  held.journal = undefined
}
