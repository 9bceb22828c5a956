import { nim, withDraft } from '@/api/nim'
import type { Conversation, Message } from '@/api/records/im'
import { now } from '@/lib/time'
import type { Statement, Value } from '@/platform/database'
import { session } from '@/session'
import { insertConversations, insertMessages, updateMessages as update } from './insert'
import { conversationOf, messageOf, type KeptMessage } from './rows'
import { selectSql, write } from './index'

/** Reads and writes the phone's copy of conversations and messages. Writing never rejects, see `write`. */

const list = (values: unknown[]) => values.map(() => '?').join()
/** Without ids there is no statement to run. */
const where = (sql: string, ids: string[], more: Value[] = []): Statement[] =>
  ids.length ? [{ sql: `${sql} IN (${list(ids)})`, values: [...more, ...ids] }] : []

// ---- Conversations, stored separately for each user ----

export async function getConversationList({ pageNum = 1, pageSize = 100, keyword = '' } = {}): Promise<
  Conversation[]
> {
  const rows = await selectSql(
    `SELECT * FROM conversation_list WHERE login_user_id = ? AND (? = '' OR instr(lower(name), lower(?)) > 0)
      ORDER BY stick_top DESC, update_time DESC LIMIT ? OFFSET ?`,
    [session.user.userAccount, keyword, keyword, pageSize, (pageNum - 1) * pageSize],
  )
  return rows.map((row) => withDraft(conversationOf(row)))
}

export function batchInsertConversations(conversations: Conversation[]): Promise<void> {
  // Another user may have logged in before the answer arrived.
  const mine = conversations.filter((one) => one.conversationId.startsWith(`${nim.account}|`))
  return write(...insertConversations(mine, session.user.userAccount))
}

export const deleteConversations = (ids: string[]): Promise<void> =>
  write(...where('DELETE FROM conversation_list WHERE conversation_id', ids))

/** Marks it as read on the phone only; `nim.clearUnreadCountByIds` tells the chat service. */
export const clearUnreadCount = (conversationId: string): Promise<void> =>
  write({
    sql: 'UPDATE conversation_list SET unread_count = 0, last_read_time = ? WHERE conversation_id = ?',
    values: [now(), conversationId],
  })

// ---- Messages; the id of the conversation contains the user's account ----

export const batchInsertMessages = (messages: Message[]): Promise<void> => write(...insertMessages(messages))

/** For changed messages, which may be older than those that the copy contains. */
export const updateMessages = (messages: Message[]): Promise<void> => write(...update(messages))

/**
 * The newest messages first. `lastMsgId` limits them to those before this message, by its client id; `beforeTime` and
 * `endTime` limit them to a period.
 */
export async function getMessagesByConversationId(
  conversationId: string,
  { limit = 20, beforeTime = 0, endTime = now(), lastMsgId = '' } = {},
): Promise<KeptMessage[]> {
  const conditions = ['conversation_id = ?']
  const values: Value[] = [conversationId]
  if (beforeTime > 0) {
    conditions.push('create_time BETWEEN ? AND ?')
    values.push(beforeTime, endTime)
  }
  if (lastMsgId) {
    conditions.push(`(create_time, message_client_id) < (SELECT create_time, message_client_id
      FROM message_history WHERE conversation_id = ? AND message_client_id = ?)`)
    values.push(conversationId, lastMsgId)
  }
  const rows = await selectSql(
    `SELECT * FROM message_history WHERE ${conditions.join(' AND ')}
      ORDER BY create_time DESC, message_client_id DESC LIMIT ?`,
    [...values, limit],
  )
  return rows.map(messageOf)
}

/** Deletes only the current user's messages: another user of this phone may have the same ones. */
export const batchDeleteMessages = (messageClientIds: string[]): Promise<void> =>
  write(
    ...where(
      'DELETE FROM message_history WHERE substr(conversation_id, 1, ?) = ? AND message_client_id',
      messageClientIds,
      [nim.account.length + 1, `${nim.account}|`],
    ),
  )

/**
 * Deletes the stored messages of a conversation, because some are missing among them. They are loaded from the service
 * again. Unsent messages are kept.
 */
export const beginAnew = (conversationId: string): Promise<void> =>
  write({
    sql: "DELETE FROM message_history WHERE conversation_id = ? AND message_server_id <> ''",
    values: [conversationId],
  })

export const deleteMessagesByConversationIds = (ids: string[]): Promise<void> =>
  write(...where('DELETE FROM message_history WHERE conversation_id', ids))

/** Stores the transcript of a voice message, and whether it is shown. */
export async function updateMessageVoiceInfo(
  messageClientId: string,
  { voiceText, showVoiceText }: { voiceText?: string; showVoiceText?: number },
): Promise<void> {
  if (!messageClientId) throw new Error('messageClientId 不能为空')
  if (voiceText === undefined && showVoiceText === undefined)
    throw new Error('至少需要提供 voiceText 或 showVoiceText 参数')
  await write({
    sql: `UPDATE message_history SET voice_text = COALESCE(?, voice_text),
      show_voice_text = COALESCE(?, show_voice_text) WHERE message_client_id = ?`,
    values: [voiceText ?? null, showVoiceText ?? null, messageClientId],
  })
}
