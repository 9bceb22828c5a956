/*
 * Maps the paths of the message, meeting, bidding and appraisal pages to functions that import
 * their components.
 */
import type { Pages } from '@/platform/pages'

/**
 * Each import sits inside a function, so a component isn't loaded from here until its path is
 * asked for. `satisfies` checks the shape without widening the type of the keys.
 */
export default {
  'pages/page/workspace/engineer/message': () => import('./pages/Messages.vue'),
  'pages/page/workspace/engineer/messageDetail': () => import('./pages/MessageDetail.vue'),
  'pages/page/workspace/engineer/costCheckDetail': () => import('./pages/CostChange.vue'),
  'pages/page/workspace/videoMeeting/index': () => import('./pages/Meetings.vue'),
  'pages/page/workspace/videoMeeting/initiateMeeting': () => import('./pages/StartMeeting.vue'),
  'pages/page/workspace/videoMeeting/meetHistory': () => import('./pages/MeetingHistoryPage.vue'),
  'pages/page/workspace/serviceBidding/serviceBidding': () => import('./pages/Bids.vue'),
  'pages/page/workspace/serviceBidding/biddingDetail': () => import('./pages/BidDetail.vue'),
  'pages/page/workspace/serviceAppraise/index': () => import('./pages/Appraisals.vue'),
  'pages/page/workspace/serviceAppraise/egAppraiseDetail': () => import('./pages/EngineerAppraisals.vue'),
} satisfies Pages
