import { MOBILE_URL } from '../env'

export const getConfigTask = MOBILE_URL + '/sop-feedback/getConfigTask'
export const taskSave = MOBILE_URL + '/sop-feedback/add-encrypt'
export const taskRead = MOBILE_URL + '/sop-feedback/read'
export const progress = MOBILE_URL + '/sop-feedback/progress'
export const getOrderConfig = MOBILE_URL + '/sop-feedback/order-config'
