import type { ChatDraft } from '@/api/records/card'
import { emojiIcon, emojiRegExp } from '@/lib/im/emoji'
import type { Mention, MessageExtension } from '@/lib/im/message'

/** The text of the input field, and the data that is sent with it. */

/** A part of a text in the input field: plain text, or one emoji by its name. */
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

/** The text of the input field, with the names of its emoji and with line feeds. */
export function parseToText(field: Node): string {
  let text = ''
  const read = (node: Node): void => {
    if (node.nodeType === Node.TEXT_NODE) text += node.nodeValue
    else if (node instanceof HTMLBRElement) {
      // At the end of a line's own block, the line break only keeps the block open.
      if (node.parentNode === field || node.nextSibling) text += '\n'
    } else if (node instanceof HTMLImageElement) text += emojiIcon(node.alt) ? node.alt : ''
    else {
      // Some browsers put each line into a block element.
      if (node !== field && node.previousSibling) text += '\n'
      node.childNodes.forEach(read)
    }
  }
  read(field)
  return text
}

/**
 * The names and order of the fields must be those that other versions of the app use. Members whose name the user has
 * deleted from the text aren't mentioned.
 */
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

/** Adds a member to the mentions, without duplicates. */
export const withMember = (members: readonly Mention[], one: Mention): Mention[] => [
  ...members.filter(({ accountId }) => accountId !== one.accountId),
  one,
]

/** The code of the order whose page a link in the text opens; "" without one. */
export const orderInLink = (text: string): string =>
  /#\/[^\s]*abnormalWorkOrderDetail\?orderCode=([^&\s]+)/.exec(text)?.[1] ?? ''

/** The room number, if the first link of the text leads to a meeting; "" otherwise. */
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

/** Reads a draft; invalid data counts as an empty one. */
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
