import { msgSendState, msgType, type MsgType } from '@/lib/im/message'
import type { Attachment, Message } from '../records/im'
import { serviceTime } from './time'

/** New messages. Who sends them and where is filled in when they are sent; what else they carry is set on them. */

const newClientId = () => crypto.randomUUID().replaceAll('-', '')

/** Of messages that are made at once each has its place. */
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

/** `phone:/pictures/a.b.jpg` → name "a.b", ext ".jpg". */
function fileOf(path: string, name = path.split('/').at(-1)!): Attachment {
  const [, stem, ext = ''] = /^(.+?)(\.\w+)?$/.exec(name) ?? [name, name]
  return { path, name: stem, ext }
}

export const createTextMessage = (text: string) => create(msgType.text, text)
/** `raw` is a card as JSON text; `text` is what lists and notices show of it. */
export const createCustomMessage = (text: string, raw: string) => create(msgType.custom, text, { raw })
export const createImageMessage = (path: string) => create(msgType.image, '', fileOf(path))
export const createVideoMessage = (path: string) => create(msgType.video, '', fileOf(path))
/** `duration` in milliseconds. */
export const createAudioMessage = (path: string, duration: number) =>
  create(msgType.audio, '', { ...fileOf(path), duration })
/** `name` with its ending, where the file is to have another than on the phone. */
export const createFileMessage = (path: string, name?: string) =>
  create(msgType.file, '', fileOf(path, name || undefined))

/** The same content as a message of its own. Whom it mentioned isn't meant again. */
export const createForwardMessage = ({ messageType, text, attachment }: Message) =>
  create(messageType, text, attachment && { ...attachment })
