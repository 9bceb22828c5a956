import sqlite, { type Database, type SAHPoolUtil } from '@sqlite.org/sqlite-wasm'
import { perform, type Row, type Statement } from './run'

export interface Asked {
  id: number
  /** Opens the database of this folder, with these tables. */
  folder?: string
  tables?: Statement[]
  statements?: Statement[]
  /** Lets go of its files. */
  close?: boolean
}
export interface Answered {
  id: number
  rows?: Row[][]
  error?: string
  /** The file was corrupt, and was replaced by an empty database. */
  damaged?: boolean
}

// SQLite's other storage back ends need HTTP headers that the web server doesn't send; these lines keep it from
// trying them.
Object.assign(globalThis, {
  sqlite3ApiConfig: { disable: { vfs: { opfs: true, 'opfs-vfs': true, 'opfs-wl': true, kvvfs: true } } },
})

const FILE = '/main.db'
const PATIENCE = 10_000

let pool: SAHPoolUtil | undefined
let database: Database | undefined
let layout: Statement[] = []

/**
 * Opens the folder of database files. While the page reloads, its old window may hold them a moment longer, so this
 * is retried.
 */
async function findFiles(folder: string): Promise<SAHPoolUtil> {
  const { installOpfsSAHPoolVfs } = await sqlite()
  const end = Date.now() + PATIENCE
  for (;;)
    try {
      return await installOpfsSAHPoolVfs({
        directory: folder,
        // By default a first attempt that fails would delete all databases.
        preserveOnInitFailure: true,
        forceReinitIfPreviouslyFailed: true,
        verbosity: 0,
      } as Parameters<typeof installOpfsSAHPoolVfs>[0])
    } catch (error) {
      const isHeld = /NoModificationAllowed|InvalidState/.test((error as Error).name)
      if (!isHeld || Date.now() > end) throw error
      await new Promise((resolve) => setTimeout(resolve, 100))
    }
}

function open(): void {
  database = new pool!.OpfsSAHPoolDb(FILE)
  database.exec('PRAGMA locking_mode=exclusive; PRAGMA journal_mode=truncate; PRAGMA synchronous=normal')
  perform(database, layout)
}

const DAMAGED = [11, 26]
const isDamage = (error: unknown) =>
  DAMAGED.includes(((error as { resultCode?: number }).resultCode ?? 0) & 0xff)

/** Replaces the corrupt database by an empty one. */
function replace(): void {
  try {
    database?.close()
  } catch (error) {
    console.warn('The damaged database could not be closed', error)
  }
  pool!.unlink(FILE)
  open()
}

async function answer({ folder, tables, statements = [], close }: Asked): Promise<Omit<Answered, 'id'>> {
  try {
    if (folder) {
      layout = tables ?? []
      pool = await findFiles(folder)
      open()
    }
    if (close) {
      database?.close()
      pool?.pauseVfs()
      return {}
    }
    return { rows: perform(database!, statements) }
  } catch (error) {
    if (!pool || !isDamage(error)) throw error
    console.warn('The database is damaged: an empty one takes its place', error)
    replace()
    return { rows: perform(database!, statements), damaged: true }
  }
}

/** A queue: requests are handled one after another. */
let last: Promise<unknown> = Promise.resolve()
onmessage = ({ data }: MessageEvent<Asked>) => {
  last = last.then(async () => {
    const answered = await answer(data).catch((error) => ({ error: String(error) }))
    postMessage({ id: data.id, ...answered } satisfies Answered)
  })
}
