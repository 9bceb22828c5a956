/*
 * Maps the paths of the bidding pages to their components, each imported only when its function is
 * called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/workspace/serviceBidding/serviceBidding': () => import('./pages/Bids.vue'),
  'pages/page/workspace/serviceBidding/biddingDetail': () => import('./pages/BidDetail.vue'),
} satisfies Pages
