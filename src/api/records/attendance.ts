/** Signing in and out at a site, the people who are insured for it, and the checks before leaving. */

import type { ExitCheckState } from './states'

/** Somebody who can be insured for the work. */
export interface InsuredPerson {
  id: string
  name: string
  idCard: string
  phone: string
  age: number
  /** 0: the identity number must be completed or corrected. */
  idCardCheckState: number
  /** 0 assistant, 1 temporary, 2 the user himself, 3 executor. */
  isTemporary: 0 | 1 | 2 | 3
  /** 1: has signed in. */
  isSign: 0 | 1
  /** On a chain store's team: "1" for a temporary engineer, who can be taken off it. */
  isTempStr?: string
  /** Set while a policy covers today. */
  policyStatus: string
  /** The person's policies, current or future. */
  policyTimeList?: PolicyPeriod[]
  /** 1: 3 yuan a day, 2: 16 yuan a day. */
  policyType?: number | string
  /** "yyyy-MM-dd", perhaps with a time. */
  policyStartTime?: string
  policyEndTime?: string
}

export interface PolicyPeriod {
  policyStartTime: string
  policyEndTime: string
}

export interface NewPolicies {
  engineerIds: string[]
  workOrderCode: string
  orderCode: string
  engineers: {
    engineerId: string
    policyType: number
    /** Milliseconds. */
    policyStartTime: number | null
    policyEndTime: number | null
  }[]
}

export interface SignIn {
  orderCode: string
  workOrderCode: string
  userId: string
  /** Left out where no fix was had. */
  longitudeIn?: number
  latitudeIn?: number
  addressIdIn: string
  addressIn: string
  detailAddressIn: string
  policyCreate: NewPolicies
  /** 1: work at height. */
  ascentState: 0 | 1
  /** Codes of the group photos, joined by ",". */
  safetyPicture: string
  isOverage: number
  dataVersion: number
  aiSafetyPicture?: string
  hasAi?: string
  aiQualified?: string
}

/** A sign-in at a chain store. */
export interface NetworkSignIn extends Pick<
  SignIn,
  'userId' | 'longitudeIn' | 'latitudeIn' | 'addressIdIn' | 'addressIn' | 'detailAddressIn' | 'policyCreate'
> {
  networkNo: string
  /** ISO 8601, in UTC. */
  signInTime: string
}

/** The answer to the upload of a group photo: whether helmets were worn. */
export interface HelmetCheck {
  safetyPicture: string
  /** The photo with the check's marks. */
  aiSafetyPicture: string
  /** "1": a check was made. */
  hasAi: string
  /** "1": it passed. */
  aiQualified: string
}

export interface SignOut {
  orderCode: string
  workOrderCode: string
  addressIdOut: string
  addressOut: string
  detailAddressOut: string
  simplifyAddress: string
  /** Left out where no fix was had. */
  latitudeOut?: number
  longitudeOut?: number
  /** The log written with it. */
  logId?: string
}

/** A sign-out at a chain store. */
export interface NetworkSignOut extends Omit<SignOut, 'orderCode' | 'workOrderCode' | 'logId'> {
  networkNo: string
  userId: string
  /** ISO 8601, in UTC. */
  signOutTime: string
}

/** The inspector to call for the check before leaving. */
export interface ExitInspector {
  /** The inspector's account, and his name. */
  currentUser?: string
  currentUserNotes?: string
  /** "0" by phone, "1" by video. */
  leaveCheckType?: string
  /** He can be called by video now. */
  isFree?: boolean
  tel?: string
  leaveQualityState?: ExitCheckState
  /** After the first unanswered video call: "PA" another inspector is asked, "PM" this one is phoned. */
  person?: string
  callUserInfo?: unknown
  /** The account that the video call rings. */
  calledUserInfo?: { userId: string } | null
}

export interface ExitInspection extends ExitInspector {
  /** 1: it is due now. */
  triggerLeave: 0 | 1
}

/** The state of the check before leaving. Times are texts; those not yet known are "". */
export interface QualityResult {
  leaveQualityState: ExitCheckState
  leaveCheckType: string
  /** The inspector's account, name and number. */
  currentHandler: string
  orderQualityHandler: string
  orderQualityPhone: string
  leaveQualityTriggerTime: string
  leaveQualityStartTime: string
  leaveQualityEndTime: string
  /** After a failed check, the work order that mends what was found. */
  workOrderCode: string
}

export interface LeaveVideo {
  /** A video call with an inspector is due. */
  success: boolean
  userId?: string
  userName?: string
  token?: string
  phone?: string
}

/** A report that the order has the wrong address for the site. */
export interface PlaceReport {
  engineerName: string
  projectNo: string
  projectName: string
  networkNo: string
  networkName: string
  demandNetworkNo: string
  gpsAddress: string
  gpsX: number
  gpsY: number
}

/** Who of the team has signed in, and on which days. */
export interface PersonStatistics {
  teamVOList: { id: string; attendName: string; isSign: 0 | 1 }[]
  /** "yyyy-MM-dd". */
  signDateList: string[]
}

export interface SignLog {
  unSignUserList: { id: string; workOrderCode: string; userName: string }[]
  orderSignInList: {
    id: string
    signDate: string
    workOrderSignInList: {
      id: string
      workOrderCode: string
      workHour: string
      signInVOList: SignRecord[]
    }[]
  }[]
}

export interface SignRecord {
  /** 1 in, 2 out. */
  signStatus: 1 | 2
  userName: string
  signInTime: number
  detailAddressIn: string
  safetyPicture?: { url: string; thumbnailUrl: string }
  logId?: string
}

/**
 * Whether the user's work starts with a look into the camera, and whether his face photo is approved.
 * `false`: he has no photo at all. Only `isSupplier` false says that no check is due.
 */
export type FaceCheck =
  | false
  | {
      isSupplier: boolean
      isImage: boolean
      /** A photo was handed in, and nobody has looked at it yet. */
      isWaiting?: boolean
    }

/** A sign-in whose photo was looked at for safety, as the message about it shows it. */
export interface SignCheck {
  projectName: string
  networkName: string
  address: string
  workOrderCode: string
  /** The work order's record, and its service order. */
  workOrderId: string
  orderCode: string
  businessCategory: string | number
  engineerNames: string
  /** The required safety gear for work at height: "安全帽", "安全绳", "反光背心". */
  safeFactor: string
  signInTime: string
  addressIn: string
  policyPerson: number
  safetyPictureFile?: { url: string; thumbnailUrl: string }
  isQualifiedName?: string
  checkTime?: string
  /** 0: it failed. */
  isQualified?: 0 | 1
  noPassReason?: string
}
