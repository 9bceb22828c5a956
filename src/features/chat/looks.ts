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

/** How a kind of message is shown. */
export interface Look {
  /** The component. It gets the message as `msg`, and for a card also the message's `card`. */
  component: Component
  /**
   * "bubble": beside the sender, on a coloured background; "card": beside the sender, with its own background; "tip":
   * centred, without a sender.
   */
  layout: 'bubble' | 'card' | 'tip'
}

const looks: Partial<Record<number, Look>> = {
  [msgType.text]: { component: MessageText, layout: 'bubble' },
  [msgType.image]: { component: MessageImage, layout: 'card' },
  [msgType.audio]: { component: MessageAudio, layout: 'bubble' },
  [msgType.video]: { component: MessageVideo, layout: 'card' },
  [msgType.file]: { component: MessageFile, layout: 'card' },
  [msgType.notification]: { component: MessageNotification, layout: 'tip' },
}
const recalled: Look = { component: MessageRecall, layout: 'tip' }
/** Older versions of the app send a recall as a card of this type. */
const recalls: string[] = [cusMsgType.recallMsg, 'reCallMsg']
const unknown: Look = { component: MessageUnknown, layout: 'bubble' }

export interface Content {
  /** Undefined for a card that this version doesn't know. */
  look?: Look
  card?: Card
}

/** A cache, so that each message is parsed only once. */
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
