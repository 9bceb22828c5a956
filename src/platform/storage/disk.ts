import { openDB, unwrap, wrap, type IDBPDatabase } from 'idb'
import { packed } from './text'

type Values = Map<string, unknown>

/**
 * The stored values on disk, in IndexedDB. Changes are appended to `journal`, one record for each batch (a
 * write-ahead log). From time to time it is compacted into `fast`, one record of everything, which a start reads
 * quickly, and into `values`, one record for each value, so that a corrupt record takes no other value with it.
 */
const stores = ['journal', 'fast', 'values'] as const

function layOut(database: IDBPDatabase): void {
  database.createObjectStore('journal', { autoIncrement: true })
  database.createObjectStore('fast')
  database.createObjectStore('values')
}

/** The key of the list of unreadable values: each start tries them again. */
export const UNREAD = 'unread'

/** The result of a quick start's reads. */
interface Read {
  all: Values | undefined
  journal: Values[]
  /** The number of records in `values`. */
  single: number
}

declare global {
  /** `index.html` opens the storage while the app's scripts still load. */
  var storageOpening: Promise<{ database: IDBDatabase } & Partial<Read>> | Promise<undefined> | undefined
}

export class Disk {
  private connection?: Promise<IDBPDatabase>
  private early?: Partial<Read>
  /** The keys in the journal, and the number of its batches. */
  private recent = new Set<string>()
  private batches = 0
  /** An earlier run removed values that are still in `fast` and `values`. */
  private hasLeftovers = false
  /** Before everything has been read, a write could overwrite values that were never loaded. */
  private isRead = false

  constructor(
    private name: string,
    /** Called when the browser has closed the database by itself, perhaps after deleting it. */
    private onLost: () => void,
  ) {}

  private open(): Promise<IDBPDatabase> {
    this.connection ??= this.connect()
    this.connection.catch(() => (this.connection = undefined))
    return this.connection
  }

  private async connect(): Promise<IDBPDatabase> {
    const early = await globalThis.storageOpening
    globalThis.storageOpening = undefined
    const mine = early?.database.name === this.name
    if (mine) this.early = early
    else early?.database.close()
    const database = mine ? wrap(early.database) : await openDB(this.name, 1, { upgrade: layOut })
    database.addEventListener('close', () => {
      this.connection = undefined
      this.onLost()
    })
    return database
  }

  /** Reads all values, and the names of the unreadable ones. */
  async read(): Promise<{ values: Values; unread: string[] }> {
    const database = await this.open()
    const unread = new Set<string>()
    let values: Values
    let journal: Values[]
    try {
      const read = this.early?.journal ? (this.early as Read) : await this.readQuickly(database)
      this.early = undefined
      // `fast` can be lost while `values` is still complete.
      if (!read.all && read.single) throw new Error('Nothing to read quickly')
      values = read.all ?? new Map()
      journal = read.journal
    } catch {
      const readEach = async (store: string) => {
        const found: [IDBValidKey, unknown][] = []
        for (const key of await database.getAllKeys(store))
          await database.get(store, key).then(
            (value) => found.push([key, value]),
            () => unread.add(String(key)),
          )
        return found
      }
      values = new Map((await readEach('values')) as [string, unknown][])
      journal = (await readEach('journal')).map(([, batch]) => batch as Values)
      // After a damage the next compaction is due at once.
      this.batches = Infinity
    }
    this.batches += journal.length
    for (const batch of journal)
      for (const [key, value] of batch) {
        this.recent.add(key)
        if (value === undefined) this.hasLeftovers = values.delete(key) || this.hasLeftovers
        else values.set(key, value)
      }
    for (const key of (values.get(UNREAD) as string[] | undefined) ?? [])
      if (!values.has(key))
        await database.get('values', key).then(
          (value) => (value === undefined ? unread.add(key) : values.set(key, value)),
          () => unread.add(key),
        )
    this.isRead = true
    return { values, unread: [...unread] }
  }

  private async readQuickly(database: IDBPDatabase): Promise<Read> {
    const reader = database.transaction(['fast', 'journal', 'values'])
    const [all, journal, single] = await Promise.all([
      reader.objectStore('fast').get('all'),
      reader.objectStore('journal').getAll(),
      reader.objectStore('values').count(),
    ])
    return { all, journal, single }
  }

  /** Writes all of these values in one transaction; `undefined` removes one. */
  async write(changes: Values): Promise<void> {
    for (const key of changes.keys()) this.recent.add(key)
    this.batches++
    await this.perform((store) => store('journal').add(changes))
  }

  /**
   * Compacts the journal into `fast` and `values`: when that makes the next start quicker, or to delete removed
   * values for good. This happens at the latest some seconds after the next start, or `now`.
   */
  async gather(values: Values, now = false): Promise<void> {
    if (!this.isRead || (this.batches < 10 && !this.hasLeftovers && !now)) return
    const moved = this.recent
    this.recent = new Set()
    this.batches = 0
    this.hasLeftovers = false
    const done = this.perform((store) => {
      for (const key of moved)
        if (values.has(key)) store('values').put(values.get(key), key)
        else store('values').delete(key)
      store('fast').put(new Map([...values].map(([key, value]) => [key, packed(value)])), 'all')
      store('journal').clear()
    })
    await done.catch((error) => {
      for (const key of moved) this.recent.add(key)
      this.batches = Infinity
      throw error
    })
  }

  private async perform(work: (store: (name: string) => IDBObjectStore) => void): Promise<void> {
    const writer = await this.writer()
    try {
      const plain = unwrap(writer)
      work((name) => plain.objectStore(name))
      plain.commit()
    } catch (error) {
      writer.done.catch(() => {})
      writer.abort()
      throw error
    }
    await writer.done
  }

  private async writer() {
    const start = async () =>
      (await this.open()).transaction([...stores], 'readwrite', { durability: 'strict' })
    return start().catch(() => {
      // The browser may have closed the connection without an event.
      this.connection = undefined
      return start()
    })
  }
}
