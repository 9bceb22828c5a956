import { lend } from '@/lib/part'
import { confirmBox } from '@/platform/feedback'
import { STATUS, type QueuedPhoto } from './photo'
import { photos, sending } from './queue'

export type { NewPhoto, QueuedPhoto } from './photo'
export { photoKind } from './kinds'
export { keepPhoto, whyHeld } from './queue'

/**
 * The photos of an order that haven't arrived: on their way (`status` 0) or failed (2, with `error`); with `since`
 * also those that arrived later than that. A template or a `computed` that asks follows every change.
 */
export const photosOf = (orderCode: string, since = Infinity): QueuedPhoto[] =>
  photos.filter(
    (photo) => photo.orderCode === orderCode && (photo.status !== STATUS.sent || (photo.sentAt ?? 0) > since),
  )

/**
 * The photos of one step that its page can't show yet. `since`: when it asked the server for what it shows; `stored`:
 * the codes of that. A photo whose answer got lost is among them while the queue still asks.
 */
export const photosOfStep = (
  orderCode: string,
  itemId: string,
  { since, stored }: { since: number; stored: string[] },
): QueuedPhoto[] =>
  photosOf(orderCode, since).filter(
    ({ typeId, file }) => String(typeId) === String(itemId) && !stored.includes(file?.attachCode ?? ''),
  )

/** The phone's own small version of a photo that it sent, for a day: it is there at once. */
export const thumbnailOf = (attachCode: string): string | undefined =>
  photos.find(({ file }) => file?.attachCode === attachCode)?.thumbnail

/** How many of all his orders' photos and films the user's phone still keeps for the server. */
export const waitingPhotos = (): number => photos.filter(({ status }) => status !== STATUS.sent).length

/** Whether photos of this kind wait for the server: see `photoKind`. */
export const waitsOf = (kind: string): boolean =>
  photos.some((photo) => photo.kind === kind && photo.status !== STATUS.sent)

/** Whether any of these goes through the line right now; else they wait, safe on the phone. */
export const isSending = (some: readonly QueuedPhoto[]): boolean => some.some(({ id }) => sending.has(id))

/** Once an order has ended, the server takes no photo for it any more. Answers whether it may end now. */
export async function leavesNoPhoto(orderCode: string): Promise<boolean> {
  const count = photosOf(orderCode).length
  if (!count) return true
  const { confirm } = await confirmBox({
    title: '提示',
    content: `还有${count}张照片或视频没有上传成功，完成任务后不能再补传`,
    cancelText: '先不完成',
    confirmText: '仍要完成',
    danger: true,
  })
  return confirm
}

/** The list of an order's photos, rising from below: `<UploadList ref="uploadFilePop" :order-code />`, opened by its `open()`. */
export const UploadList = lend(() => import('./UploadList.vue'))

/** The photos of a step that its page can't show yet, as tiles for its row of pictures. */
export const WaitingPhotos = lend(() => import('./WaitingPhotos.vue'))
