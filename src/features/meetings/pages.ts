/*
 * Maps the paths of the meeting pages to their components, each imported only when its function is
 * called.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/workspace/videoMeeting/index': () => import('./pages/Meetings.vue'),
  'pages/page/workspace/videoMeeting/initiateMeeting': () => import('./pages/StartMeeting.vue'),
  'pages/page/workspace/videoMeeting/meetHistory': () => import('./pages/MeetingHistoryPage.vue'),
} satisfies Pages
