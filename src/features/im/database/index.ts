import { WEEK, now } from '@/lib/time'
import { unsent } from '@/api/nim/unsent'
import { openDatabase, type Database, type Row, type Statement } from '@/platform/database'
import { storage } from '@/platform/storage'
import { insertMessages } from './insert'
import { conversationColumns, messageColumns, ownColumns } from './rows'

/**
 * The phone's copy of conversations and messages, a database from which lists and chats are shown before the chat
 * service has answered, and without a network. It is only a cache: drafts and unsent messages are also in the storage
 * (`@/api/nim`), and unsent messages are inserted again whenever the copy is emptied.
 *
 * For each conversation it contains all messages since a certain time; older ones are loaded from the service. There
 * must be no gaps in between, so after a failed write all messages are deleted.
 */

declare module '@/platform/storage' {
  interface StoredValues {
    /** The time at which the copy was last opened, in milliseconds. */
    lastDataBaseTime: number
    /** A write has failed, so messages may be missing. */
    imCopyHasHoles: boolean
  }
}

/** After a failure, the database isn't opened again for so many milliseconds. */
export const PAUSE = 30_000

const table = (name: string, columns: { name: string; type: string }[], key: string): Statement => ({
  sql: `CREATE TABLE IF NOT EXISTS ${name}
    (${columns.map((one) => `${one.name} ${one.type}`).join()}, PRIMARY KEY (${key}))`,
})
const tables: Statement[] = [
  table('conversation_list', conversationColumns, 'conversation_id, login_user_id'),
  table('message_history', [...messageColumns, ...ownColumns], 'conversation_id, message_client_id'),
  {
    sql: `CREATE INDEX IF NOT EXISTS message_times
      ON message_history (conversation_id, create_time, message_client_id)`,
  },
]
const dropMessages: Statement = { sql: 'DELETE FROM message_history' }

let opening: Promise<Database> | undefined

/**
 * Opens the database at its first use, and creates it if necessary. If the app wasn't used for a week, the messages are
 * deleted.
 */
export function init(): Promise<Database> {
  if (opening) return opening
  const mine = open()
  opening = mine
  mine.catch(() => setTimeout(() => opening === mine && (opening = undefined), PAUSE))
  return mine
}

async function open(): Promise<Database> {
  const before = storage.get('lastDataBaseTime') ?? 0
  const time = now()
  storage.set('lastDataBaseTime', time)
  const putUnsentIn = () => void write(...insertMessages(unsent()))
  const database = await openDatabase('wtp_chat_app', { tables, onDamage: putUnsentIn })
  await updateTableStructure(database)
  const isOld = before > 0 && time - before > WEEK
  await database.run(...(isOld ? [dropMessages] : []), ...insertMessages(unsent()))
  return database
}

/** Adds the columns that the database of an older version of the app lacks. */
async function updateTableStructure(database: Database): Promise<void> {
  const [found = []] = await database.run({ sql: 'PRAGMA table_info(message_history)' })
  const missing = [...messageColumns, ...ownColumns].filter(
    (wanted) => !found.some(({ name }) => name === wanted.name),
  )
  const added = missing.map(({ name, type }) => ({ sql: `ALTER TABLE message_history ADD ${name} ${type}` }))
  if (added.length) await database.run(...added)
}

/**
 * Checks the database when the app comes to the foreground. If it is broken, it is closed, and the next use opens it
 * again.
 */
export async function renew(): Promise<void> {
  const database = await opening?.catch(() => undefined)
  await database?.run({ sql: 'SELECT 1' }).catch(close)
}

export async function close(): Promise<void> {
  const closing = opening
  opening = undefined
  const database = await closing?.catch(() => undefined)
  await database?.close()
}

/** Runs a query. Rejects if there is no database, or one with gaps. */
export async function selectSql(sql: string, values: Statement['values'] = []): Promise<Row[]> {
  if (storage.get('imCopyHasHoles')) await write()
  if (storage.get('imCopyHasHoles')) throw new Error('数据库未打开')
  const [rows = []] = await (await init()).run({ sql, values })
  return rows
}

/**
 * Runs all statements in one transaction. It never rejects: without a database the chat works with the service alone,
 * and the next successful write first empties the copy.
 */
export async function write(...statements: Statement[]): Promise<void> {
  const hadHoles = storage.get('imCopyHasHoles')
  try {
    const database = await init()
    await database.run(...(hadHoles ? [dropMessages, ...insertMessages(unsent())] : []), ...statements)
    if (hadHoles) storage.remove('imCopyHasHoles')
  } catch (error) {
    if (!hadHoles) console.warn('The phone keeps no copy of the chats', error)
    storage.set('imCopyHasHoles', true)
  }
}

/** Empties the copy. Only unsent messages are kept, since the service has all others. */
export const resetDatabase = (): Promise<void> =>
  write(dropMessages, { sql: 'DELETE FROM conversation_list' }, ...insertMessages(unsent()))
