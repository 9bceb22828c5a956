import { lazyComponent } from '@/lib/lazyComponent'
import { confirmBox } from '@/platform/feedback'
import { STATUS, type QueuedPhoto } from './photo'
import { photos, sending } from './queue'

export type { NewPhoto, QueuedPhoto } from './photo'
export { photoKind } from './kinds'
export { keepPhoto, whyInMemory } from './queue'

/**
 * The photos of an order that haven't been sent: waiting (`status` 0) or failed (2, with `error`). With `since`, also
 * those that were sent after that time. It is reactive.
 */
export const photosOf = (orderCode: string, since = Infinity): QueuedPhoto[] =>
  photos.filter(
    (photo) => photo.orderCode === orderCode && (photo.status !== STATUS.sent || (photo.sentAt ?? 0) > since),
  )

/**
 * The photos of one step that are missing in the server's last answer. `since` is the time of that request, `stored`
 * the file codes in its answer. If the server has stored a photo but its reply got lost, `stored` removes the photo
 * that is still in the queue.
 */
export const photosOfStep = (
  orderCode: string,
  itemId: string,
  { since, stored }: { since: number; stored: string[] },
): QueuedPhoto[] =>
  photosOf(orderCode, since).filter(
    ({ typeId, file }) => String(typeId) === String(itemId) && !stored.includes(file?.attachCode ?? ''),
  )

/** The local thumbnail of a photo that was sent from this phone. It is kept for a day, and needs no download. */
export const thumbnailOf = (attachCode: string): string | undefined =>
  photos.find(({ file }) => file?.attachCode === attachCode)?.thumbnail

/** The number of photos and films of this user that haven't been sent yet, for all orders. */
export const waitingPhotos = (): number => photos.filter(({ status }) => status !== STATUS.sent).length

/** Whether photos of this kind haven't been sent yet. See `photoKind`. */
export const hasWaiting = (kind: string): boolean =>
  photos.some((photo) => photo.kind === kind && photo.status !== STATUS.sent)

/** Whether one of these is being sent at this moment. The others wait, and are stored on the phone. */
export const isSending = (some: readonly QueuedPhoto[]): boolean => some.some(({ id }) => sending.has(id))

/**
 * Answers whether an order may end. Photos that haven't been sent still go up afterwards, but whoever judges the work may
 * miss them, so the user is asked.
 */
export async function leavesNoPhoto(orderCode: string): Promise<boolean> {
  const count = photosOf(orderCode).length
  if (!count) return true
  const { confirm } = await confirmBox({
    title: '提示',
    content: `还有${count}张照片或视频没有上传成功。完成任务后它们会继续上传，但验收的人暂时看不到。`,
    cancelText: '先不完成',
    confirmText: '仍要完成',
  })
  return confirm
}

/** The sheet with an order's photos: `<UploadList ref="uploadFilePop" :order-code />`; its `open()` shows it. */
export const UploadList = lazyComponent(() => import('./UploadList.vue'))

/** The photos of a step that the server's answer doesn't contain yet, as tiles for its row of pictures. */
export const WaitingPhotos = lazyComponent(() => import('./WaitingPhotos.vue'))
