import { endpoint } from './endpoint'
import type { Bid, BidDetail, Progress } from './records/bid'
import * as serviceBidKeys from './registry/serviceBid'

/** List of the invitations open to the provider */
export const serviceBidList = /* @__PURE__ */ endpoint<
  { list: Bid[]; total?: number },
  { pageNum: number; pageSize: number }
>('POST', serviceBidKeys.serviceBidList, 'status')
/** The invitation detail */
export const serviceBidDetail = /* @__PURE__ */ endpoint<BidDetail, { id: string }>(
  'GET',
  serviceBidKeys.serviceBidDetail,
  'status',
)
/** Hand in a price; `id` is the open round's */
export const serviceBidInvitePrice = /* @__PURE__ */ endpoint<
  unknown,
  { id: string; quoteAmount: string | number }
>('POST', serviceBidKeys.serviceBidInvitePrice, 'status')
/** The current `progress` number */
export const serviceBidRefresh = /* @__PURE__ */ endpoint<Progress, { id: string }>(
  'GET',
  serviceBidKeys.serviceBidRefresh,
  'status',
)
