import { openDB, type IDBPDatabase } from 'idb'
import { phoneName } from '../phone'
import { copy } from './copy'

/* eslint-disable @typescript-eslint/no-empty-object-type -- filled by merging */
/** The keys that features store, with the type of their value. Other keys are `unknown`. */
export interface StoredValues {}

type Known = Extract<keyof StoredValues, string>
export interface Store {
  get<K extends Known>(key: K): StoredValues[K] | undefined
  get<T = unknown>(key: string): T | undefined
  set<K extends Known>(key: K, value: StoredValues[K]): void
  set(key: string, value: unknown): void
  remove(key: string): void
  keys(): string[]
}

let database: IDBPDatabase | undefined
const changed = new Map<string, [store: string, key: string]>()
let writing: Promise<void> | undefined

function memory(name: string): Store & { fill(keys: string[], values: unknown[]): void } {
  const values = new Map<string, unknown>()
  const note = (key: string) => {
    changed.set(`${name} ${key}`, [name, key])
    writing ??= Promise.resolve().then(write)
  }
  return {
    get: (key: string) => copy(values.get(key)) as never,
    set(key: string, value: unknown) {
      values.set(key, copy(value))
      note(key)
    },
    remove(key) {
      values.delete(key)
      note(key)
    },
    keys: () => [...values.keys()],
    fill: (keys, found) => keys.forEach((key, at) => values.has(key) || values.set(key, found[at])),
  }
}

/** Small values, read and written at once; the disk follows by itself. Big things belong into `files`. */
export const storage = memory('values')
/** The same for what nobody may read from the disk. */
export const secrets = memory('secrets')

async function write(): Promise<void> {
  const keys = [...changed.values()]
  changed.clear()
  writing = undefined
  if (!database) return
  const writer = database.transaction(['values', 'secrets'], 'readwrite')
  for (const [store, key] of keys) {
    const value = (store === 'values' ? storage : secrets).get(key)
    void (value === undefined
      ? writer.objectStore(store).delete(key)
      : writer.objectStore(store).put(value, key))
  }
  await writer.done
}

/** Settles when everything set so far is on disk. */
export async function saved(): Promise<void> {
  await writing
}

/** Reads what is stored. To be awaited once, before the first page. */
export async function openStorage(): Promise<void> {
  if (typeof indexedDB === 'undefined') return
  database = await openDB(`phone ${await phoneName}`, 1, {
    upgrade(fresh) {
      fresh.createObjectStore('values')
      fresh.createObjectStore('secrets')
    },
  })
  for (const [name, store] of [
    ['values', storage],
    ['secrets', secrets],
  ] as const)
    store.fill((await database.getAllKeys(name)) as string[], await database.getAll(name))
}
