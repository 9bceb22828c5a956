import { lend } from '@/lib/part'

export type { AppointmentData, ChosenTask, OrderKeys } from './events'
export type { OpenedWorkOrder } from './record'
export {
  keepPhoto,
  photosOf,
  thumbnailOf,
  UploadList,
  WaitingPhotos,
  whyHeld,
  type NewPhoto,
  type QueuedPhoto,
} from './photo-queue'

/** Tells an exempt engineer that he may go on: `<FreeCheckTip v-model="open" @close-tip="goOn" />`. */
export const FreeCheckTip = lend(() => import('./notices/FreeCheckTip.vue'))
