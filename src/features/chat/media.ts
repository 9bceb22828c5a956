import { video265To264 } from '@/api/im'
import { nim } from '@/api/nim'
import {
  createAudioMessage,
  createFileMessage,
  createImageMessage,
  createVideoMessage,
} from '@/api/nim/create'
import { leaveUnsent, noteSpoken } from '@/api/nim/send'
import type { Message } from '@/api/records/im'
import { batchInsertMessages, stopAllAudio } from '@/features/im'
import { recordFilm } from '@/features/media'
import type { Recorded } from '@/platform/audio'
import { showOnlyText } from '@/platform/feedback'
import { chooseFiles } from '@/platform/files/choose'
import { choosePictures } from '@/platform/pictures'
import { checkLimit } from './limits'
import type { Room } from './room'
import { deliver } from './sending'
import { hanldeMsgServerExtension } from './words'

/** Whether a file of the album can be sent, and as what, by its extension. */
function checkMediaType(path: string): 'image' | 'video' | undefined {
  const ending = path.split('.').at(-1)!.toLowerCase()
  if (['jpg', 'jpeg', 'gif', 'png'].includes(ending)) return 'image'
  return ['mp4', 'wmv', 'avi', 'mov', 'webm'].includes(ending) ? 'video' : undefined
}

const forRoom = (room: Room, message: Message): Message => ({
  ...message,
  serverExtension: hanldeMsgServerExtension(room),
})
const send = (room: Room, message: Message) => deliver(forRoom(room, message), room.conversationId)

/**
 * What the user was still recording when he was called away or his login ended stands in the chat, for him to send.
 * `account` is his own in the chat service.
 */
const leave = (room: Room, message: Message, account: string) =>
  batchInsertMessages([leaveUnsent(forRoom(room, message), room.conversationId, account)])

/** Videos are converted for older phones after the upload. */
async function sendVideoMsg(room: Room, path: string): Promise<void> {
  const message = createVideoMessage(path)
  const sent = await send(room, message)
  if (!sent) return
  const { messageServerId: msgidServer, attachment: { url = '', name = '', ext = '' } = {} } = sent
  void video265To264({ msgidServer, videoUrl: url, videoName: name + ext }, { quiet: true }).catch(() => {})
}

/** All of them appear in the chat at once, and are sent one after another. */
export async function handleGalleryMsg(room: Room): Promise<void> {
  if (!(await checkLimit('QXImGallery'))) return
  stopAllAudio()
  const paths = await choosePictures({ source: 'album', count: 9, films: true })
  const unfit: string[] = []
  for (const path of paths) {
    const kind = checkMediaType(path)
    if (kind === 'image') void send(room, createImageMessage(path))
    else if (kind === 'video') void sendVideoMsg(room, path)
    else unfit.push(path.split('/').at(-1)!)
  }
  if (unfit.length) showOnlyText(`不支持的格式，没有发送：${unfit.join('、')}`, 3)
}

export async function handleSendImageMsg(room: Room): Promise<void> {
  if (!(await checkLimit('QXImCamera'))) return
  stopAllAudio()
  const [path] = await choosePictures({ source: 'camera' })
  if (path) void send(room, createImageMessage(path))
}

export async function handleSendVideoMsg(room: Room): Promise<void> {
  if (!(await checkLimit('QXImCamera'))) return
  stopAllAudio()
  const { account } = nim
  const path = await recordFilm((cut) => leave(room, createVideoMessage(cut), account))
  if (path) void sendVideoMsg(room, path)
}

export async function selectFile(room: Room): Promise<void> {
  if (!(await checkLimit('QXImFileManage'))) return
  for (const path of await chooseFiles({ endings: [], count: 9 })) void send(room, createFileMessage(path))
}

export const handleSendAudioMsg = (room: Room, { path, duration }: Recorded) =>
  void send(room, createAudioMessage(path, duration))

/** Gets the voice message that is being recorded, as far as it is, and nothing when the recording has ended. */
export const noteAudioMsg = (room: Room, account: string, recorded?: Recorded) =>
  noteSpoken(
    recorded && forRoom(room, createAudioMessage(recorded.path, recorded.duration)),
    room.conversationId,
    account,
  )

export const leaveAudioMsg = (room: Room, { path, duration }: Recorded, account: string) =>
  leave(room, createAudioMessage(path, duration), account)
