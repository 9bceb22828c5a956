import sqlite from '@sqlite.org/sqlite-wasm'
import type { Database, Opening } from '.'
import { perform } from './run'

/**
 * A mock for unit tests, where no browser stores files: the same database in memory, kept between openings.
 *
 *     vi.mock('@/platform/database', () => import('@/platform/database/inMemory'))
 */
const databases = new Map<string, Database>()

export async function openDatabase(name: string, { tables }: Opening): Promise<Database> {
  const { oo1 } = await sqlite()
  const inside = new oo1.DB(':memory:')
  const database = databases.get(name) ?? {
    run: async (...statements) => perform(inside, statements),
    close: async () => {},
  }
  databases.set(name, database)
  await database.run(...tables)
  return database
}
