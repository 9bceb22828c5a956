/*
 * Maps the addresses of the pages for contacts, chat settings and teams to functions that import
 * their components. A component is loaded only when its function is called, so importing this
 * table stays cheap.
 */
import type { Pages } from '@/platform/pages'

/**
 * The keys must equal the addresses passed to `open`: `openPerson`, for example, opens the first
 * one, and would no longer find its page if only the key here were renamed. `satisfies` checks the
 * table against `Pages` but keeps the exact keys in its type.
 */
export default {
  'pages/page/im/pages/addressbook/IMPersonalData': () => import('./pages/PersonalCard.vue'),
  'pages/page/im/pages/addressbook/dutyDeskInfo': () => import('./pages/DutyDeskCard.vue'),
  'pages/page/im/pages/addressbook/SelectSubsetList': () => import('./pages/SubsetChoice.vue'),
  'pages/page/im/pages/chat/chatHistoryView': () => import('./pages/ChatHistoryView.vue'),
  'pages/page/im/pages/chat/p2p-set': () => import('./pages/ChatSettings.vue'),
  'pages/page/im/pages/chat/forwardMessage': () => import('./pages/ForwardMessage.vue'),
  'pages/page/im/pages/chat/forwardSearchPage': () => import('./pages/ForwardSearch.vue'),
  'pages/page/im/pages/group/create/index': () => import('./pages/TeamCreate.vue'),
  'pages/page/im/pages/group/create/userSelected': () => import('./pages/UserSelected.vue'),
  'pages/page/im/pages/group/member/index': () => import('./pages/TeamMembers.vue'),
  'pages/page/im/pages/group/member/member-manage': () => import('./pages/MemberManage.vue'),
  'pages/page/im/pages/group/set/index': () => import('./pages/TeamSettings.vue'),
  'pages/page/im/pages/group/set/group-manage': () => import('./pages/TeamManage.vue'),
  'pages/page/im/pages/group/set/group-info-edit': () => import('./pages/TeamNameEdit.vue'),
  'pages/page/im/pages/group/set/correlation-project': () => import('./pages/ProjectLink.vue'),
  'pages/page/im/pages/group/set/group-notice': () => import('./pages/TeamNotices.vue'),
  'pages/page/im/pages/group/set/group-notice-add': () => import('./pages/NoticeEdit.vue'),
  'pages/page/im/pages/group/set/applyWithJoinGroup': () => import('./pages/JoinRequests.vue'),
} satisfies Pages
