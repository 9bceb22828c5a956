/*
 * Opens a tapped picture in the full-screen viewer together with its neighbours in the
 * conversation. viewGallery first settles which copy of the picture to use, then asks around for
 * the older and newer ones. Without neighbours, as when offline, nearest looks in the phone's
 * cache instead.
 */
import { nim } from '@/api/nim'
import type { Message } from '@/api/records/im'
import { isRecalled, msgType } from '@/lib/im/message'
import { files } from '@/platform/files'
import { previewImgView } from '@/platform/pictures'
import { cacheImage, getImageCache } from '@/platform/pictures/cache'
import { smallOf } from './pictures'
import type { Room } from './room'

const LIMIT = 100

/** Shows a picture in full screen. In a chat one can swipe to all other pictures of the conversation. */
export async function viewGallery(
  message: Pick<Message, 'attachment'> & Partial<Message>,
  room?: Room,
): Promise<void> {
  const { url = '', path = '' } = message.attachment ?? {}
  // A local path counts only while its file still exists; otherwise the server address is used.
  const there = path && (await files.info(path).catch(() => undefined))
  const own = there ? path : url
  if (!own) return
  // A failed history request must not block the viewer, so the picture then opens alone.
  const { before, after } = await around(message, room).catch(() => ({ before: [], after: [] }))
  const shown = before.length + after.length ? url || own : await nearest(own)
  // The second argument is the opened picture's index: with 3 older pictures it is 3.
  await previewImgView([...before, shown, ...after], before.length, { loop: false, counted: false })
  if (url && online()) void cacheImage(url)
}

/** Without a network it uses the phone's cached copy, or else the cached thumbnail. */
async function nearest(address: string): Promise<string> {
  const copy = await getImageCache(address)
  return copy !== address || online() ? copy : getImageCache(smallOf(address))
}
const online = () => nim.connection === 1

async function around(message: Partial<Message>, room?: Room) {
  const { conversationId, messageServerId, createTime } = message
  const none = { before: [] as string[], after: [] as string[] }
  if (!room?.conversationId || !conversationId || !messageServerId || !createTime) return none
  if (!online()) return none
  const asked = {
    conversationId,
    limit: LIMIT,
    messageTypes: [msgType.image],
    anchorMessage: { messageServerId, createTime },
  }
  const [older, newer] = await Promise.all([
    nim.getMessageList({
      ...asked,
      direction: 0,
      beginTime: room.userJoinGroupTime,
      endTime: createTime,
    }),
    nim.getMessageList({ ...asked, direction: 1 }),
  ])
  const addresses = (list: Message[]) =>
    list.filter((one) => !isRecalled(one)).flatMap((one) => one.attachment?.url ?? [])
  // `before` must end with the picture next to the opened one, hence the reversal.
  return { before: addresses(older).reverse(), after: addresses(newer) }
}
