import type { Department } from '@/api/records/member'

/** A department to change, or below which a new one comes. */
export interface OrganModel {
  currentModel: Department
  /** What lies above it. */
  above: string
  isAdd?: boolean
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** How many wait for a review. */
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
    /** Somebody was taken in or given back: who waits has changed. */
    memberListUpdate: object
    /** A department was changed to this; without an `id`, there is a new one. */
    organModelUpdate: { id?: string; isValid?: string; name?: string }
  }
}
