import { phoneName } from '../phone'
import type { Answered, Asked } from './database.worker'
import code from './database.worker?worker&url'
import type { Row, Statement } from './run'

export type { Row, Statement, Value } from './run'

export interface Database {
  /** Runs the statements in one transaction: all or none. Answers the rows that each has found. */
  run(...statements: Statement[]): Promise<Row[][]>
  /** Closes the files, so that the database can be opened again. */
  close(): Promise<void>
}

export interface Opening {
  /** The statements that create missing tables. */
  tables: Statement[]
  /** Called when the file was corrupt, and an empty database has replaced it. */
  onDamage?: () => void
}

const PATIENCE = 30_000

/**
 * Opens a SQLite database on this phone, and creates it when it is missing. It runs in a worker. Rejects where the
 * browser stores no files, or another window holds them.
 */
export async function openDatabase(name: string, { tables, onDamage }: Opening): Promise<Database> {
  const folder = `/phone ${await phoneName}/databases/${name}`
  const worker = new Worker(code, { type: 'module' })
  const waiting = new Map<number, { resolve: (rows: Row[][]) => void; reject: (error: Error) => void }>()
  let count = 0
  let broken: Error | undefined

  worker.onmessage = ({ data: { id, rows = [], error, damaged } }: MessageEvent<Answered>) => {
    if (damaged) onDamage?.()
    if (error) waiting.get(id)?.reject(new Error(error))
    else waiting.get(id)?.resolve(rows)
    waiting.delete(id)
  }
  const fail = (reason: string) => {
    broken = new Error(reason)
    for (const { reject } of waiting.values()) reject(broken)
    waiting.clear()
  }
  worker.onerror = ({ message }) => fail(message || 'The database could not be loaded')
  const ask = (asked: Omit<Asked, 'id'>) =>
    new Promise<Row[][]>((resolve, reject) => {
      if (broken) return reject(broken)
      const id = ++count
      waiting.set(id, { resolve, reject })
      // The system may kill a worker without any event, so an unanswered request times out.
      setTimeout(() => waiting.has(id) && fail('The database does not answer'), PATIENCE)
      worker.postMessage({ id, ...asked } satisfies Asked)
    })

  try {
    await ask({ folder, tables })
  } catch (error) {
    worker.terminate()
    throw error
  }
  return {
    run: (...statements) => ask({ statements }),
    async close() {
      await ask({ close: true }).finally(() => worker.terminate())
    },
  }
}
