import { defineAsyncComponent } from 'vue'
import { STATUS, type QueuedPhoto } from './photo'
import { photos } from './queue'

export type { NewPhoto, QueuedPhoto } from './photo'
export { keepPhoto } from './queue'

/**
 * The photos of an order that haven't arrived: on their way (`status` 0) or failed (2, with `error`). A template
 * or a `computed` that asks follows every change.
 */
export const photosOf = (orderCode: string): QueuedPhoto[] =>
  photos.filter((photo) => photo.orderCode === orderCode && photo.status !== STATUS.sent)

/** The list of an order's photos, rising from below: `<UploadList ref="uploadFilePop" :order-code />`, opened by its `open()`. */
export const UploadList = defineAsyncComponent(() => import('./UploadList.vue'))
