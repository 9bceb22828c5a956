/** A provider's members, as its administrator manages them. */

export interface Member {
  id: string
  userAccount: string
  /** The code of his photo. */
  personPhoto?: string
  name: string
  phone: string
  /** 10 works for the provider, 20 doesn't any more. */
  personStatus: number
  role: { name: string } | null
}

/** The states of an application: `auditingStatus`. One that was never submitted is void, too. */
export const REVIEW = { returned: 10, approved: 20, void: 30, waiting: 40 } as const
export type ReviewState = (typeof REVIEW)[keyof typeof REVIEW]

/** The decisions about an application: `engineerApplyAction`. */
export const DECIDE = { approve: 40, giveBack: '50', void: 60 } as const

export interface MemberApplication {
  id: string
  userAccount: string
  name: string
  creationTime: number
  auditingStatus: ReviewState
}

export interface MemberQuery {
  current: number
  pageSize: number
  supplierId: string
  personName: string
  roleCode: string
}

export interface RecentPhotoRow {
  id: string
  userName: string
  updateTime: number
  /** 40 waits, 20 has passed, 10 hasn't. */
  facialState?: number
}

export interface RecentPhotoDetail {
  userName: string
  userAccount: string
  /** The code of the new photo. */
  userImage: string
  /** The codes of his identity card's sides, joined by ",". */
  card: string
  /** 40 waits. */
  facialState: number
}

export interface Decision {
  id: string
  engineerApplyAction: (typeof DECIDE)[keyof typeof DECIDE]
  /** Why it is returned or void. */
  reason?: string
  /** The roles that an approved person gets, joined by ",". */
  roleId?: string
  deptId?: string
  jobIdList?: string[]
  /** The code of the letter that lets him lead. */
  authorizationCertificate?: string
}

export interface RoleChoice {
  id: string
  roleCnName: string
  /** Its kind. */
  roleDistribute: string
}

/** A department that a member can be assigned to. */
export interface DepartmentChoice {
  id: string
  name: string
  /** 0 for the provider itself. */
  level: number
  parentId: string
  children: DepartmentChoice[]
}

export interface JobChoice {
  key: string
  text: string
}

// ---- Managing departments and jobs ----

export interface Department {
  id: string
  name: string
  /** "1": people can be put into it. */
  isValid: string
  /** 1 for those right below the provider. */
  type: number
  parentId: string
  children: Department[]
}

export interface Organisation {
  smDeptTreeVO: Department
  commonPosition: { name: string }[]
}

export interface Jobs {
  commonList: { name: string }[]
  selfList: { id: string; name: string }[]
}
