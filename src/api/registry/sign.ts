import { EVENT_URL, MOBILE_URL, PHONE_URL } from '../env'

export const newsignLog = PHONE_URL + '/phone-app/get-sign-statistics'
export const getPersonStatistics = MOBILE_URL + '/supplier-temp/getPersonStatistics'
export const subOrderSignIn = MOBILE_URL + '/sign/signIn'
export const getIsEvent = EVENT_URL + '/maintenance/event-by-orderCode'
