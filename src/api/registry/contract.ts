import { MOBILE_URL } from '../env'

export const contractList = MOBILE_URL + '/workspace/contract/query'
export const electronicSign = MOBILE_URL + '/workspace/contract/e-sign/supplier-sign'
