export type { AppointmentData, ChosenTask, OrderKeys } from './events'
export type { OpenedWorkOrder } from './record'
export { openWorkOrder } from './sketch'
export { keepPhoto, photosOf, UploadList, WaitingPhotos, type NewPhoto, type QueuedPhoto } from './photo-queue'
