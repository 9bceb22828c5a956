import type { Conversation, Message } from '@/api/records/im'
import { now } from '@/lib/time'
import type { Statement } from '@/platform/database'
import { conversationColumns, messageColumns, ownColumns, valuesOf } from './rows'

const names = (columns: { name: string }[]) => columns.map(({ name }) => name)
const marks = (columns: unknown[]) => columns.map(() => '?').join()

/** One statement for a list of values; none if the list is empty. */
const forEach = (sql: string, each: Statement['each'] & {}): Statement[] =>
  each.length ? [{ sql, each }] : []

const insertConversation = `INSERT OR REPLACE INTO conversation_list (${names(conversationColumns).join()})
  VALUES (${marks(conversationColumns)})`

export function insertConversations(conversations: Conversation[], loginUserId: string): Statement[] {
  const time = { createTime: now(), updateTime: now() }
  const each = conversations.map((one) => valuesOf(conversationColumns, { ...time, ...one, loginUserId }))
  return forEach(insertConversation, each)
}

const allColumns = [...messageColumns, ...ownColumns]
const insertMessage = (condition: string) => `INSERT INTO message_history (${names(allColumns).join()})
  SELECT ${marks(allColumns)} WHERE ${condition}
  ON CONFLICT (conversation_id, message_client_id) DO UPDATE SET
  ${names(messageColumns).map((name) => `${name} = excluded.${name}`)},
  voice_text = CASE excluded.voice_text WHEN '' THEN voice_text ELSE excluded.voice_text END,
  show_voice_text = COALESCE(excluded.show_voice_text, show_voice_text),
  local_path = CASE excluded.local_path WHEN '' THEN local_path ELSE excluded.local_path END`

const messageValues = (one: Message) =>
  valuesOf(allColumns, { ...one, createTime: one.createTime || now(), localPath: one.attachment?.path })

/** Replaces a message that exists already, but keeps the columns that only the phone has. */
export const insertMessages = (messages: Message[]): Statement[] =>
  forEach(insertMessage('true'), messages.map(messageValues))

/**
 * The same, but skips messages that are older than the stored ones: a single old message would hide the gap after it.
 */
export const updateMessages = (messages: Message[]): Statement[] =>
  forEach(
    insertMessage(
      "EXISTS (SELECT 1 FROM message_history WHERE conversation_id = ? AND create_time <= ? AND message_server_id <> '')",
    ),
    messages.map((one) => [...messageValues(one), one.conversationId, one.createTime]),
  )
