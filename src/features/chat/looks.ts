import type { Component } from 'vue'
import type { Card } from '@/api/records/card'
import type { Message } from '@/api/records/im'
import { cardOf, cusMsgType, isRecalled, msgType } from '@/lib/im/message'
import { cardLooks } from './cards'
import MessageAudio from './parts/MessageAudio.vue'
import MessageFile from './parts/MessageFile.vue'
import MessageImage from './parts/MessageImage.vue'
import MessageNotification from './parts/MessageNotification.vue'
import MessageRecall from './parts/MessageRecall.vue'
import MessageText from './parts/MessageText.vue'
import MessageUnknown from './parts/MessageUnknown.vue'
import MessageVideo from './parts/MessageVideo.vue'

/** How a kind of message is drawn. */
export interface Look {
  /** Is given the message as `msg`; one that draws a card, also the `card` that it carries. */
  is: Component
  /**
   * "bubble": beside its sender, on a coloured ground; "card": there too, but with a ground of its own;
   * "tip": alone, in the middle.
   */
  stands: 'bubble' | 'card' | 'tip'
}

const looks: Partial<Record<number, Look>> = {
  [msgType.text]: { is: MessageText, stands: 'bubble' },
  [msgType.image]: { is: MessageImage, stands: 'card' },
  [msgType.audio]: { is: MessageAudio, stands: 'bubble' },
  [msgType.video]: { is: MessageVideo, stands: 'card' },
  [msgType.file]: { is: MessageFile, stands: 'card' },
  [msgType.notification]: { is: MessageNotification, stands: 'tip' },
}
const recalled: Look = { is: MessageRecall, stands: 'tip' }
/** Older phones send a card of its own for it. */
const recalls: string[] = [cusMsgType.recallMsg, 'reCallMsg']
const unknown: Look = { is: MessageUnknown, stands: 'bubble' }

export interface Content {
  /** Nothing for a card that this app doesn't know. */
  look?: Look
  card?: Card
}

/** What each message holds is read once. */
const known = new WeakMap<Message, Content>()

export function contentOf(message: Message): Content {
  const found = known.get(message) ?? read(message)
  known.set(message, found)
  return found
}

function read(message: Message): Content {
  if (isRecalled(message)) return { look: recalled }
  if (message.messageType !== msgType.custom) return { look: looks[message.messageType] ?? unknown }
  const card = cardOf<Card>(message)
  if (card && recalls.includes(card.type)) return { look: recalled }
  return { card, look: card && cardLooks[card.type] }
}
