export type { AppointmentData, ChosenTask, OrderKeys } from './declarations'
export type { OpenedWorkOrder } from './record'
