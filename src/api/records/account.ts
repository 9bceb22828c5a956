/** The user's account, and the answer to a login. */

import type { Certificate } from './person'

/** A version of the app. */
export interface AppVersion {
  version: string
  /** The release notes, one line each. */
  content: string
  /** "1": nobody may go on with an older one. */
  isForceedupdate?: string | number
  /** The package for Android. */
  url?: string
  createTime?: string
}

export interface RoleEntry {
  /** The server's id of the role. */
  roleId: string
  /** The same id under the name that some endpoints use. */
  roleCode?: string
  /** As the server names the role, such as "服务工程师". */
  roleName: string
  /** The kind of the role, "0" to "10": see `UserRole`. */
  roleDistribute: string
}

/** The user as the login answers him. A field that only one feature reads is added here by that feature. */
export interface User {
  id: string
  /** The same as `id`. */
  userId: string
  userAccount: string
  /** Many endpoints take this one for the account. */
  domainAccount: string
  name: string
  /** Order lists send it as `currentUser`. */
  shortName: string
  phone: string
  supplierId: string
  supplierName: string
  /** "1": a temporary account. */
  isTemporary: string
  /** "1": somebody from outside, who belongs to no provider. */
  isThird: string
  /** The invitation of a provider with which he came. */
  code?: string
  roleList: RoleEntry[]
}

export interface Tokens {
  token: string
  reflushToken: string
}

/** A login or registration by a code that the phone received. */
export interface PhoneCode {
  phone: string
  verificationCode: string
  pushId?: string
}

export interface LoginAnswer extends Tokens {
  user: Omit<User, 'userId'>
}

/** A record of the user opening or leaving the app. */
export interface SessionRecord {
  userAccount: string
  /** "1" came, "2" left. */
  saveType: '1' | '2'
  /** Shared by a coming and its leaving. */
  useKey: string
  /** "yyyy-MM-dd hh:mm:ss" */
  logTime: string
}

/** The states of an application to become an engineer: the key of `EngineerStatus`. */
export const JOINING = {
  incomplete: '1',
  returned: '2',
  inReview: '3',
  /** His new role comes with his next login. */
  newRole: '4',
  approved: '5',
} as const
type JoiningState = (typeof JOINING)[keyof typeof JOINING]

export interface EngineerStatus {
  key: JoiningState
  /** The server's explanation, for the user. */
  text: string
}

/** The maker's data about the person behind an account. Fields are added here by whoever first reads them. */
export interface Person {
  id: string
  name: string
  phone: string
  domainAccount: string
  supplierId: string
  supplierName: string
  deptName?: string
  roleList?: RoleEntry[]
  /** The code of the picture that he chose. */
  avatar?: string
  /** The code of the one by which others know him: that, or else the photo of his face. */
  photo?: string
  nickName?: string
  company?: string
  personnelDescription?: string
  /** "0" female, "1" male. */
  sex?: string
  /** "yyyy-MM-dd" */
  birthday?: string
  /** The number of his identity card. */
  idCardInfo?: string
  /** The photos of his face that the maker has approved, the newest first. */
  headInfo?: { fileId: string }[]
  certificateVOList?: Certificate[]
  /** His provider's invitation, for whoever he brings along; empty where there is none. */
  invitationCode?: string
  /** Whether he takes orders out of the pool: "10" yes, "20" no. */
  orderStatus?: string
  /** His name and identity number belong together. */
  isRealName?: boolean
  educationalBackground?: string
  /** The code of the certificate's photo. */
  educatBackPhoto?: string
  /** The photo of his face: 40 waits, 20 passed, 10 failed; 0 without one. */
  facialState?: number
  /** Whether he is the legal representative of a sole proprietorship, once he has said so. */
  isSoleProprietorship?: boolean | null
}
