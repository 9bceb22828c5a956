import { showOnlyText } from '../feedback'
import { phoneName } from '../phone'
import { copy } from './copy'
import { Disk, UNREAD } from './disk'
import { newKey, seal, unseal, type Sealed } from './seal'
import { unpacked } from './text'

/**
 * The keys that features store, with the type of their value. Whoever owns a key merges it in:
 *
 *     declare module '@/platform/storage' {
 *       interface StoredValues { launchFlag: boolean }
 *     }
 */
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

/** Where there is no disk, as in `node`, everything is there from the beginning. */
let isOpen = typeof indexedDB === 'undefined'

/**
 * Before the disk has been read, everything would seem to be empty, and what is then written would replace what was
 * there.
 */
function mustBeOpen(key: string): void {
  if (!isOpen) throw new Error(`"${key}" is needed before the storage is open. Read it when it is first used`)
}

function memory(values: Map<string, unknown>, onChange: (key: string, value: unknown) => void): Store {
  return {
    get(key: string) {
      mustBeOpen(key)
      return copy(unpacked(values.get(key))) as never
    },
    set(key: string, value: unknown) {
      mustBeOpen(key)
      if (value === undefined) return this.remove(key)
      try {
        const own = copy(value)
        if (own === values.get(key)) return
        values.set(key, own)
        onChange(key, own)
      } catch (error) {
        console.error(`"${key}" can't be stored`, error)
      }
    },
    remove(key) {
      mustBeOpen(key)
      if (values.delete(key)) onChange(key, undefined)
    },
    keys() {
      mustBeOpen('keys')
      return [...values.keys()]
    },
  }
}

/**
 * The key-value storage, for small values. Reads and writes are synchronous, and the disk is written in the
 * background: `saved()` waits for it. Large or growing data belongs into `files`.
 */
const values = new Map<string, unknown>()
export const storage = memory(values, keep)

/** The same storage for secrets, which are encrypted on disk. */
const opened = new Map<string, unknown>()
let sealing = Promise.resolve()
/** The number of values that are still being encrypted. */
let unsealed = 0
export const secrets = memory(opened, (key, value) => {
  unsealed++
  sealing = sealing
    .then(async () => keep(SEALED + key, value === undefined ? value : await seal(await sealingKey(), value)))
    .catch((error) => console.warn(`"${key}" is kept in memory only`, error))
    .finally(() => unsealed--)
})

/** The prefix of secrets on disk, where they lie beside the values. */
const SEALED = 'sealed '
const KEY = 'sealing key'
const held = new Map<string, unknown>()

async function sealingKey(): Promise<CryptoKey> {
  if (!held.has(KEY)) keep(KEY, await newKey())
  return held.get(KEY) as CryptoKey
}

let disk: Disk | undefined
const changed = new Set<string>()
/** Values that couldn't be written; they are retried with the next change. */
const refused = new Set<string>()
let writing: Promise<void> | undefined

function keep(key: string, value: unknown): void {
  if (value === undefined) held.delete(key)
  else held.set(key, value)
  changed.add(key)
  writing ??= afterThisTask().then(write)
}

/**
 * Changes within one task are written as one batch, with their secrets: a crash between them could leave a user with
 * another one's token. Changes during a write go into the next batch.
 */
const afterThisTask = () => new Promise((resolve) => setTimeout(resolve))

async function write(): Promise<void> {
  const troubled = refused.size > 0
  for (const key of refused) changed.add(key)
  refused.clear()
  while (disk && (changed.size || unsealed || underWay.size))
    if (unsealed) await sealing
    else if (changed.size) await writeChanged(disk)
    else await Promise.all(underWay)
  writing = undefined
  if (refused.size && !troubled) showOnlyText('手机存储写入失败，刚才的内容还没有存好，请检查剩余空间', 4)
  gatherSoon()
}

/** Batches that are being written. When the user leaves the app, one starts at once, beside those of `write`. */
const underWay = new Set<Promise<void>>()

function writeChanged(disk: Disk): Promise<void> {
  const batch = new Map([...changed].map((key) => [key, held.get(key)]))
  changed.clear()
  const done = writeBatch(disk, batch).finally(() => underWay.delete(done))
  underWay.add(done)
  return done
}

async function writeBatch(disk: Disk, batch: Map<string, unknown>): Promise<void> {
  try {
    await disk.write(batch)
  } catch {
    // After a failed batch each value is tried alone, so that one that can't be written doesn't hold back the others.
    for (const key of batch.keys())
      await disk.write(new Map([[key, held.get(key)]])).catch((error) => {
        console.warn(`"${key}" could not be written`, error)
        refused.add(key)
      })
  }
}

let gathering: ReturnType<typeof setTimeout> | undefined
function gatherSoon(): void {
  clearTimeout(gathering)
  gathering = setTimeout(() => {
    if (unsealed) gatherSoon()
    else disk?.gather(new Map(held)).catch(() => {})
  }, 3000)
}

/** Settles when all changes so far are on disk; rejects when one can't be written. */
export async function saved(): Promise<void> {
  await sealing
  if (refused.size) writing ??= write()
  while (writing) await writing
  if (refused.size) throw { errMsg: '手机存储写入失败，请检查剩余空间' }
}

/** Deletes removed values from the disk at once, which otherwise happens with the next compaction. */
export async function wipeRemoved(): Promise<void> {
  await saved().catch(() => {})
  await disk?.gather(new Map(held), true).catch(() => {})
}

let isWhole = false

/** Whether all stored values could be read. If not, a file without a reference may still belong to one of them. */
export const storageIsWhole = (): boolean => isWhole

/**
 * Loads the storage. To be awaited once, before any code reads it: until then that throws. Unreadable values are left
 * out, and reported to the user.
 */
export async function openStorage(): Promise<void> {
  if (typeof indexedDB === 'undefined') return
  disk = new Disk(`phone ${await phoneName}`, () => {
    held.forEach((_, key) => changed.add(key))
    writing ??= afterThisTask().then(write)
  })
  try {
    const { values, unread } = await disk.read()
    const known = (values.get(UNREAD) as string[] | undefined) ?? []
    const broken = unread.filter((key) => !known.includes(key)).length + (await take(values))
    if (broken) showOnlyText(`手机上有 ${broken} 项内容无法读取，其他内容不受影响`, 4)
    if (unread.join() !== known.join()) keep(UNREAD, unread.length ? unread : undefined)
    isWhole = !unread.length
  } catch (error) {
    console.warn('The storage of this browser can not be opened', error)
    showOnlyText('手机存储无法打开，退出后新内容可能不会保留', 4)
  }
  isOpen = true
  if (changed.size) writing ??= write()
  else gatherSoon()
  // A hidden app may be killed at any moment, so changes are written at once.
  globalThis.document?.addEventListener('visibilitychange', () => {
    if (!document.hidden || !disk) return
    const writeNow = () => void (changed.size && writeChanged(disk!))
    if (unsealed) void sealing.then(writeNow)
    else writeNow()
  })
}

/** For a page that shows controls only, and keeps nothing: the storage is in memory, and empty. */
export const openInMemory = (): void => void (isOpen = true)

/** Takes over the values from disk; answers how many secrets couldn't be decrypted. */
async function take(found: Map<string, unknown>): Promise<number> {
  let broken = 0
  const unsealing: Promise<void>[] = []
  for (const [key, value] of found) {
    held.set(key, value)
    if (key.startsWith(SEALED))
      unsealing.push(
        unseal(found.get(KEY) as CryptoKey, value as Sealed).then(
          (secret) => void opened.set(key.slice(SEALED.length), secret),
          () => void broken++,
        ),
      )
    else if (key !== KEY && key !== UNREAD) values.set(key, value)
  }
  await Promise.all(unsealing)
  return broken
}
