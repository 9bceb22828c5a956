import type { ChatDraft } from '@/api/records/card'
import { emojiIcon, emojiRegExp } from '@/lib/im/emoji'
import type { Mention, MessageExtension } from '@/lib/im/message'

/** What stands in the field, and what goes out with it. */

/** A piece of a message's text as the field shows it: words, or one emoji by its name. */
export interface Run {
  type: 'text' | 'image'
  text: string
}

export function parseTextToArray(text: string): Run[] {
  const words = text.split(emojiRegExp)
  const emoji = text.match(emojiRegExp) ?? []
  return words
    .flatMap((word, index): Run[] => [
      { type: 'text', text: word },
      { type: 'image', text: emoji[index] ?? '' },
    ])
    .filter((run) => run.text)
}

/** The text of the field: its emoji by their names, its lines parted by line feeds. */
export function parseToText(field: Node): string {
  let text = ''
  const read = (node: Node): void => {
    if (node.nodeType === Node.TEXT_NODE) text += node.nodeValue
    else if (node instanceof HTMLBRElement) {
      // At the end of a line's own block it only keeps that open.
      if (node.parentNode === field || node.nextSibling) text += '\n'
    } else if (node instanceof HTMLImageElement) text += emojiIcon(node.alt) ? node.alt : ''
    else {
      // Some browsers put each line into a block of its own.
      if (node !== field && node.previousSibling) text += '\n'
      node.childNodes.forEach(read)
    }
  }
  read(field)
  return text
}

/** Same names, same order as other phones write them. Whom the text doesn't name any more isn't meant. */
export function hanldeMsgServerExtension(
  { dutyAccount }: { dutyAccount: string },
  text = '',
  members: readonly Mention[] = [],
): string {
  const extension: MessageExtension = {}
  if (members.length) extension.AitPersonnel = meantIn(text, members)
  if (dutyAccount) extension.dutyAccount = dutyAccount
  return Object.keys(extension).length ? JSON.stringify(extension) : ''
}

const meantIn = (text: string, members: readonly Mention[]): Mention[] =>
  members
    .filter(({ name }) => text.includes(`@${name}`))
    .map(({ name, accountId, isRobot = false }) => ({ name, accountId, isRobot }))

/** Who is mentioned again counts once. */
export const withMember = (members: readonly Mention[], one: Mention): Mention[] => [
  ...members.filter(({ accountId }) => accountId !== one.accountId),
  one,
]

/** The order of a link to an order's page. */
export const orderInLink = (text: string): string =>
  /#\/[^\s]*abnormalWorkOrderDetail\?orderCode=([^&\s]+)/.exec(text)?.[1] ?? ''

/** The room of the meeting to which the first link of a text leads; empty for any other. */
export function vaildMeeintLink(text: string): string {
  const [link = ''] = /https?:\/\/(www\.)?[^\s/$.?#].\S*/i.exec(text) ?? []
  const [, coded] = link.split('/meet/')
  if (!coded) return ''
  try {
    return /rmid=([^&]+)&/.exec(decodeURIComponent(atob(coded)))?.[1] ?? ''
  } catch {
    return ''
  }
}

/** What isn't a draft counts as an empty one. */
export function readDraft(localExtension: string): ChatDraft {
  try {
    const { inputText = '', atMembers = [] } = JSON.parse(localExtension) as Partial<ChatDraft>
    return { inputText, atMembers }
  } catch {
    return { inputText: '', atMembers: [] }
  }
}

export const writeDraft = ({ inputText, atMembers }: ChatDraft): string =>
  inputText.trim() && JSON.stringify({ inputText, ...(atMembers.length && { atMembers }) })
