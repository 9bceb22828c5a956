import type { Conversation, ConversationMarks } from '@/api/records/im'

let read = new Map<string, ConversationMarks>()

/** The marks of a conversation; unreadable ones count as none. Many ask for them at once, so they are read once. */
export function marksOf({ serverExtension: text }: Pick<Conversation, 'serverExtension'>): ConversationMarks {
  const known = read.get(text)
  if (known) return known
  if (read.size > 500) read = new Map()
  let marks: ConversationMarks = {}
  try {
    marks = (JSON.parse(text || '{}') as ConversationMarks | null) ?? {}
  } catch {
    // Somebody else's words.
  }
  read.set(text, Object.freeze(marks))
  return marks
}
