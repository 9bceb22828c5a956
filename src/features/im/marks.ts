import type { Conversation, ConversationMarks } from '@/api/records/im'

let read = new Map<string, ConversationMarks>()

/**
 * The parsed marks of a conversation; invalid ones count as none. They are cached, since many rows need them at once.
 */
export function marksOf({ serverExtension: text }: Pick<Conversation, 'serverExtension'>): ConversationMarks {
  const known = read.get(text)
  if (known) return known
  if (read.size > 500) read = new Map()
  let marks: ConversationMarks = {}
  try {
    marks = (JSON.parse(text || '{}') as ConversationMarks | null) ?? {}
  } catch {
    // Not JSON, so it isn't from this app.
  }
  read.set(text, Object.freeze(marks))
  return marks
}
