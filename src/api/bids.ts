import { endpoint } from './endpoint'
import { EVENT_URL } from './env'
import type { Bid, BidDetail, Progress } from './records/bid'

/** List of the invitations open to the provider */
export const serviceBidList = endpoint<
  { list: Bid[]; total?: number },
  { pageNum: number; pageSize: number }
>('POST', EVENT_URL + '/online-invite/parityPrice/search', 'status')
/** The invitation detail */
export const serviceBidDetail = endpoint<BidDetail, { id: string }>(
  'GET',
  EVENT_URL + '/online-invite/parityPrice/priceInfo',
  'status',
)
/** Hand in a price; `id` is the open round's */
export const serviceBidInvitePrice = endpoint<unknown, { id: string; quoteAmount: string | number }>(
  'POST',
  EVENT_URL + '/online-invite/parityPrice/invitePrice',
  'status',
)
/** The current `progress` number */
export const serviceBidRefresh = endpoint<Progress, { id: string }>(
  'GET',
  EVENT_URL + '/online-invite/parityPrice/progress',
  'status',
)
