import type { Database } from '@sqlite.org/sqlite-wasm'

export type Value = string | number | null
export type Row = Record<string, Value>

export interface Statement {
  sql: string
  /** The values of its placeholders (`?`). */
  values?: Value[]
  /** Runs the statement once for each of these lists of values. */
  each?: Value[][]
}

/** Runs the statements in one transaction: if one fails, all are rolled back. Answers the rows that each has found. */
export const perform = (database: Database, statements: Statement[]): Row[][] =>
  database.transaction(() => statements.map((one) => rowsOf(database, one)))

function rowsOf(database: Database, { sql, values, each }: Statement): Row[] {
  if (!each)
    return database.exec({ sql, bind: values, rowMode: 'object', returnValue: 'resultRows' }) as Row[]
  const prepared = database.prepare(sql)
  try {
    for (const row of each) prepared.bind(row).stepReset()
  } finally {
    prepared.finalize()
  }
  return []
}
