export type { AppointmentData, ChosenTask, OrderKeys } from './events'
export type { OpenedWorkOrder } from './record'
export { openWorkOrder } from './sketch'
export { keepPhoto, type NewPhoto } from './photo-queue'
