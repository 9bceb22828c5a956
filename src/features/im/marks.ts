import type { Conversation, ConversationMarks } from '@/api/records/im'

/** The marks of a conversation; unreadable ones count as none. */
export function marksOf({ serverExtension }: Pick<Conversation, 'serverExtension'>): ConversationMarks {
  try {
    return (JSON.parse(serverExtension || '{}') as ConversationMarks | null) ?? {}
  } catch {
    return {}
  }
}
