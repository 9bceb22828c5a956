import type { Conversation, LastMessage, Message } from '@/api/records/im'
import type { Row, Value } from '@/platform/database'

/** How the value of a field is stored in its column. */
type Kind =
  | 'plain'
  | 'flag'
  /** As JSON. */
  | 'json'
  /** As Base64 of the text, or of its JSON. */
  | 'text64'
  | 'json64'

interface Column {
  name: string
  type: string
  kind: Kind
  /** The value if the record lacks the field. */
  none: Value
}

const column = (name: string, type: string, kind: Kind = 'plain', none: Value = ''): Column => ({
  name,
  type,
  kind,
  none,
})
const number = (name: string, none: Value = 0, type = 'INTEGER') => column(name, type, 'plain', none)

/** The name of a field is that of its column in camel case. */
export const conversationColumns = [
  column('conversation_id', 'TEXT NOT NULL'),
  column('login_user_id', 'TEXT NOT NULL'),
  number('type', 1, 'INTEGER NOT NULL'),
  column('name', 'TEXT'),
  column('avatar', 'TEXT'),
  column('mute', 'INTEGER DEFAULT 0', 'flag', 0),
  column('stick_top', 'INTEGER DEFAULT 0', 'flag', 0),
  column('group_ids', 'TEXT', 'json'),
  column('local_extension', 'TEXT'),
  column('server_extension', 'TEXT'),
  column('last_message', 'TEXT', 'json64'),
  number('unread_count'),
  number('sort_order'),
  number('create_time', 0, 'INTEGER NOT NULL'),
  number('update_time', 0, 'INTEGER NOT NULL'),
  number('last_read_time'),
]

const configs = [
  'message_config',
  'push_config',
  'route_config',
  'antispam_config',
  'robot_config',
  'thread_root',
  'thread_reply',
  'message_status',
  'ai_config',
]
export const messageColumns = [
  column('message_client_id', 'TEXT NOT NULL'),
  column('message_server_id', 'TEXT'),
  number('create_time', 0, 'INTEGER NOT NULL'),
  column('sender_id', 'TEXT NOT NULL'),
  column('receiver_id', 'TEXT NOT NULL'),
  number('conversation_type', 1, 'INTEGER NOT NULL'),
  column('conversation_id', 'TEXT NOT NULL'),
  column('is_self', 'INTEGER NOT NULL', 'flag', 0),
  column('from_nick', 'TEXT'),
  number('attachment_upload_state', null),
  number('sending_state', 0, 'INTEGER NOT NULL'),
  number('message_type', 0, 'INTEGER NOT NULL'),
  number('sub_type', null),
  column('text', 'TEXT', 'text64'),
  column('attachment', 'TEXT', 'json64', btoa('null')),
  column('server_extension', 'TEXT'),
  column('callback_extension', 'TEXT'),
  ...configs.map((name) => column(name, 'TEXT', 'json', 'null')),
  number('modify_time', null),
  column('modify_account_id', 'TEXT'),
]
/** The columns that only the phone has. Updates from the service don't change them. */
export const ownColumns = [
  column('voice_text', 'TEXT'),
  number('show_voice_text', null, 'INTEGER DEFAULT 0'),
  /** The path of the message's file on the phone. */
  column('local_path', 'TEXT'),
]

const fieldOf = ({ name }: { name: string }): string =>
  name.replace(/_([a-z])/g, (_, letter: string) => letter.toUpperCase())

const encode = (text: string): string => {
  let bytes = ''
  for (const byte of new TextEncoder().encode(text)) bytes += String.fromCharCode(byte)
  return btoa(bytes)
}
const decode = (text: string): string =>
  new TextDecoder().decode(Uint8Array.from(atob(text), (sign) => sign.charCodeAt(0)))

const writing: Record<Kind, (value: unknown) => Value> = {
  plain: (value) => value as Value,
  flag: (value) => (value ? 1 : 0),
  json: (value) => JSON.stringify(value),
  text64: (value) => encode(String(value)),
  json64: (value) => encode(JSON.stringify(value)),
}

export const valuesOf = (columns: Column[], record: object): Value[] =>
  columns.map((one) => {
    const value = (record as Record<string, unknown>)[fieldOf(one)]
    return value === undefined || value === null ? one.none : writing[one.kind](value)
  })

function read({ name, kind }: Column, value: Value): unknown {
  if (kind === 'flag') return value === 1
  if (kind === 'plain' || !value) return value
  try {
    const text = kind === 'json' ? String(value) : decode(String(value))
    return kind === 'text64' ? text : (JSON.parse(text) as unknown)
  } catch (error) {
    console.warn(`The column "${name}" could not be read`, error)
    return value
  }
}

const recordOf = (columns: Column[], row: Row): Record<string, unknown> =>
  Object.fromEntries(columns.map((one) => [fieldOf(one), read(one, row[one.name] ?? null)]))

export const conversationOf = (row: Row): Conversation => {
  const record = recordOf(conversationColumns, row)
  return { ...record, lastMessage: (record.lastMessage as LastMessage | '') || undefined } as Conversation
}

/** A message with the data that only the phone has. */
export interface KeptMessage extends Message {
  /** The transcript of a voice message; "" until it has been requested. */
  voiceText: string
  /** 1: the transcript is shown. */
  showVoiceText: number
}

export function messageOf(row: Row): KeptMessage {
  const { localPath, ...message } = recordOf(
    [...messageColumns, ...ownColumns],
    row,
  ) as unknown as KeptMessage & {
    localPath: string
  }
  // The database returns null for a message without an attachment.
  const attachment = message.attachment ?? undefined
  if (localPath && attachment) attachment.path = localPath
  return {
    ...message,
    attachment,
    voiceText: message.voiceText ?? '',
    showVoiceText: message.showVoiceText ?? 0,
  }
}
