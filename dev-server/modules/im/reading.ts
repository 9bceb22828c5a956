import type { Cards, UniversalCard } from '../../../src/api/records/card'
import type { RichTextInfo } from '../../../src/api/records/contact'
import type { Attachment } from '../../../src/api/records/im'
import { cardOf, cusMsgType, isRecalled } from '../../../src/lib/im/message'
import { refuse } from '../../on'
import { collection } from '../../store'
import { users } from '../../who'
import { fileAt, mayOpen } from '../files'
import { maySee, messages, userOf, type StoredMessage } from './model'
import { rightsTo } from './rights'

/**
 * Decides who can read content from other people's chats. A message can pass on files, other messages and notes, and
 * its readers may then open them. So nobody may send what he can't open himself.
 */

/** A favourite from the user's chats. */
export interface Saved {
  id: string
  account: string
  groupId: string
  favoriteType: '1' | '2' | '3'
  messages: string[]
  shareName: string
  fromName: string
  note: string
  /** For a note: its files. */
  files?: RichTextInfo['fileDTOS']
  time: number
}
export const saved = collection<Saved>('im-favorites')

type Sent = Pick<StoredMessage, 'messageType'> & { attachment?: Attachment }

const partsOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** The ids of the messages in a forwarded record. */
function recordIn(message: Sent): string[] {
  const card = cardOf<Cards['forwardMsg']>(message)
  if (card?.type !== cusMsgType.forwardMsg) return []
  return partsOf(card.messageList).map((one) => String((one as { messageId?: unknown } | null)?.messageId))
}

/** The id of the note that a card opens. */
function noteIn(message: Sent): string {
  const asked = cardOf<UniversalCard & { type: string }>(message)?.requestBody
  if (typeof asked !== 'string') return ''
  try {
    return String((JSON.parse(asked) as { id?: unknown } | null)?.id ?? '')
  } catch {
    return ''
  }
}

const fileIn = ({ attachment }: Sent) => (attachment?.url ? fileAt(String(attachment.url)) : undefined)

/** Future ids could be guessed, so only a later message can have passed something on. */
const isLater = (card: StoredMessage, time: number) => (card.modifyTime ?? card.createTime) >= time

const wasGiven = (account: string, time: number, holds: (message: StoredMessage) => boolean) =>
  messages.all().some((one) => isLater(one, time) && holds(one) && !isRecalled(one) && maySee(account, one))

/** A record may be part of another one that the user has got. */
function inRecord(account: string, message: StoredMessage, within: string[] = []): boolean {
  const { id, createTime } = message
  return messages
    .all()
    .some(
      (one) =>
        !!one.attachment?.raw?.includes(id) &&
        isLater(one, createTime) &&
        !within.includes(one.id) &&
        recordIn(one).includes(id) &&
        !isRecalled(one) &&
        (maySee(account, one) || inRecord(account, one, [...within, id])),
    )
}

/** Finds a message that the user can read: in its chat, in a record that he has got, or among his favourites. */
export function readable(account: string, id: string): StoredMessage | undefined {
  const message = messages.get(id)
  if (!message || isRecalled(message)) return undefined
  const mine = () => !!saved.find((one) => one.account === account && one.messages.includes(id))
  return maySee(account, message) || inRecord(account, message) || mine() ? message : undefined
}

/** Finds a note that the user has written himself, or whose card he has got. */
export function readableNote(account: string, id: string): Saved | undefined {
  const note = saved.get(id)
  if (!note || note.account === account) return note
  return wasGiven(account, note.time, (one) => noteIn(one) === id) ? note : undefined
}

/** Whether the user has got the file in a message or in a forwarded record. */
export function wasSentFile(userId: string, attachCode: string): boolean {
  const account = users.get(userId)?.imAccount
  if (!account) return false
  const holding = messages.filter(
    (one) =>
      !!one.attachment?.url?.includes(attachCode) &&
      fileIn(one)?.attachCode === attachCode &&
      !isRecalled(one),
  )
  return holding.some((one) => maySee(account, one)) || holding.some((one) => inRecord(account, one))
}

/** Refuses a message that contains something which its sender can't open himself. */
export function checkHandedOn(account: string, message: Sent): void {
  const sender = userOf(account)?.id ?? ''
  const file = fileIn(message)
  if (file && (!mayOpen(file, sender) || rightsTo(file, sender).fileForwardSet !== '1'))
    refuse('您没有转发该文件的权限', 414)
  for (const id of recordIn(message)) {
    const one = messages.get(id)
    // Withdrawn messages are no problem, since nobody can read them.
    if (one && !isRecalled(one) && !readable(account, id)) refuse('您不能转发看不到的消息', 414)
  }
  const note = noteIn(message)
  if (saved.get(note) && !readableNote(account, note)) refuse('您不能转发看不到的笔记', 414)
}
