import { WEEK, now } from '@/lib/time'
import { unsent } from '@/api/nim/unsent'
import { openDatabase, type Database, type Row, type Statement } from '@/platform/database'
import { storage } from '@/platform/storage'
import { insertMessages } from './insert'
import { conversationColumns, messageColumns, ownColumns } from './rows'

/**
 * The phone's copy of conversations and messages: lists and chats show from it before the service has answered, and
 * without a network. It is never the only place of anything: what exists on this phone alone, drafts and messages
 * that haven't arrived, lies in the storage (`@/api/nim`), and unsent messages are put in whenever it begins anew.
 *
 * Of each conversation it holds everything from some time on; whoever reads further back asks the service. So
 * nothing may be missing in between: after a write that failed, all messages are dropped.
 */

declare module '@/platform/storage' {
  interface StoredValues {
    /** When the copy was last opened, in milliseconds. */
    lastDataBaseTime: number
    /** Something couldn't be written: messages may be missing. */
    imCopyHasHoles: boolean
  }
}

const PAUSE = 30_000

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

/** Opens the copy when somebody first needs it, made where there is none. After a week without the app its messages are dropped. */
export function init(): Promise<Database> {
  if (opening) return opening
  const mine = open()
  opening = mine
  // Where there is none, not everybody who asks tries again.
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

/** A copy that an older app made lacks the newer columns. */
async function updateTableStructure(database: Database): Promise<void> {
  const [found = []] = await database.run({ sql: 'PRAGMA table_info(message_history)' })
  const missing = [...messageColumns, ...ownColumns].filter(
    (wanted) => !found.some(({ name }) => name === wanted.name),
  )
  const added = missing.map(({ name, type }) => ({ sql: `ALTER TABLE message_history ADD ${name} ${type}` }))
  if (added.length) await database.run(...added)
}

/** Whatever broke it in the meantime: who needs it next opens it anew. */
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

/** The rows that a question finds. Fails where there is no copy, or one with holes. */
export async function selectSql(sql: string, values: Statement['values'] = []): Promise<Row[]> {
  if (storage.get('imCopyHasHoles')) await write()
  if (storage.get('imCopyHasHoles')) throw new Error('数据库未打开')
  const [rows = []] = await (await init()).run({ sql, values })
  return rows
}

/**
 * Writes all of it or nothing. Never fails: without a copy the chat goes on from the service, and the next write
 * that succeeds lets the copy begin anew.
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

/** Empties the copy. The service has all that was in it, but for unsent messages, which stay. */
export const resetDatabase = (): Promise<void> =>
  write(dropMessages, { sql: 'DELETE FROM conversation_list' }, ...insertMessages(unsent()))
