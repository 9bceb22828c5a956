/*
 * Maps the paths of the member and department pages to functions that import their components on
 * demand. The parameters that some of these paths take are declared under the same strings, so a
 * path must be changed in both places.
 */
import type { Pages } from '@/platform/pages'

export default {
  'pages/page/personal/member/memberList': () => import('./pages/Members.vue'),
  'pages/page/personal/member/memberInfoList': () => import('./pages/Reviews.vue'),
  'pages/page/personal/member/memberInfo': () => import('./pages/MemberDetail.vue'),
  'pages/page/personal/member/managerSet': () => import('./pages/Approval.vue'),
  'pages/page/personal/member/recentPhotoApprovalDetail': () => import('./pages/PhotoReview.vue'),
  'pages/page/personal/organizational/organizationalPosition': () => import('./pages/Organisation.vue'),
  'pages/page/personal/organizational/editOrgain': () => import('./pages/DepartmentForm.vue'),
} satisfies Pages
