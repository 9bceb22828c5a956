import { endpoint } from './endpoint'
import * as serviceBidKeys from './registry/serviceBid'

/** List of the invitations open to the provider */
export const serviceBidList = /* @__PURE__ */ endpoint('POST', serviceBidKeys.serviceBidList, 'status')
/** The invitation detail */
export const serviceBidDetail = /* @__PURE__ */ endpoint('GET', serviceBidKeys.serviceBidDetail, 'status')
/** Hand in a price */
export const serviceBidInvitePrice = /* @__PURE__ */ endpoint(
  'POST',
  serviceBidKeys.serviceBidInvitePrice,
  'status',
)
/** The current `progress` number */
export const serviceBidRefresh = /* @__PURE__ */ endpoint('GET', serviceBidKeys.serviceBidRefresh, 'status')
