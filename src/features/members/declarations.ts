import type { Department } from '@/api/records/member'

/** The department to edit, or the one that gets a new department below it. */
export interface OrganModel {
  currentModel: Department
  /** The names of the departments above it. */
  above: string
  isAdd?: boolean
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** `num`: the number of people who wait for a review. */
    'pages/page/personal/member/memberList': { num?: string }
    'pages/page/personal/member/memberInfoList': { num?: string }
    'pages/page/personal/member/memberInfo': { userAccount: string; personStatus?: string }
    'pages/page/personal/member/managerSet': { id: string }
    'pages/page/personal/member/recentPhotoApprovalDetail': { recentPhotoId: string; recordId?: string }
    'pages/page/personal/organizational/editOrgain': { organModel?: OrganModel }
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A person was approved or rejected, so the lists have changed. */
    memberListUpdate: object
    /** A department has changed. Without an `id` it is a new one. */
    organModelUpdate: { id?: string; isValid?: string; name?: string }
  }
}
