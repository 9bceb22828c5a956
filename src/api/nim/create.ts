import { msgSendState, msgType, type MsgType } from '@/lib/im/message'
import type { Attachment, Message } from '../records/im'
import { serviceTime } from './time'

/**
 * Creates messages. Sender and conversation are filled in when they are sent; other fields are set on them by the
 * caller.
 */

const newClientId = () => crypto.randomUUID().replaceAll('-', '')

/** The time of the last message: each new one gets a later time, which keeps the order of messages created at once. */
let last = 0
const nextTime = () => (last = Math.max(serviceTime(), last + 1))

const create = (messageType: MsgType, text: string, attachment?: Attachment): Message => ({
  messageClientId: newClientId(),
  messageServerId: '',
  conversationId: '',
  conversationType: 1,
  senderId: '',
  receiverId: '',
  isSelf: true,
  fromNick: '',
  createTime: nextTime(),
  messageType,
  text,
  attachment,
  serverExtension: '',
  sendingState: msgSendState.unknown,
})

/** Splits a path into name and extension: `phone:/pictures/a.b.jpg` → name "a.b", ext ".jpg". */
function fileOf(path: string, name = path.split('/').at(-1)!): Attachment {
  const [, stem, ext = ''] = /^(.+?)(\.\w+)?$/.exec(name) ?? [name, name]
  return { path, name: stem, ext }
}

export const createTextMessage = (text: string) => create(msgType.text, text)
/** Creates a card message. `raw` is the card as JSON; `text` is its preview in lists and notices. */
export const createCustomMessage = (text: string, raw: string) => create(msgType.custom, text, { raw })
export const createImageMessage = (path: string) => create(msgType.image, '', fileOf(path))
export const createVideoMessage = (path: string) => create(msgType.video, '', fileOf(path))
/** Creates a voice message; `duration` is in milliseconds. */
export const createAudioMessage = (path: string, duration: number) =>
  create(msgType.audio, '', { ...fileOf(path), duration })
/** Creates a file message. `name`, with its extension, replaces the file's name on the phone. */
export const createFileMessage = (path: string, name?: string) =>
  create(msgType.file, '', fileOf(path, name || undefined))

/** Copies a message to forward it. Its mentions are left out, since they meant people of the other chat. */
export const createForwardMessage = ({ messageType, text, attachment }: Message) =>
  create(messageType, text, attachment && { ...attachment })
