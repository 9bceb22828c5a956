import { EVENT_URL } from '../env'

export const serviceBidList = EVENT_URL + '/online-invite/parityPrice/search'
export const serviceBidDetail = EVENT_URL + '/online-invite/parityPrice/priceInfo'
export const serviceBidInvitePrice = EVENT_URL + '/online-invite/parityPrice/invitePrice'
export const serviceBidRefresh = EVENT_URL + '/online-invite/parityPrice/progress'
