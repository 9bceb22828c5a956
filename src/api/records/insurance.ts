import type { NewPolicies } from './attendance'

/** An accident insurance for one person and some days. */
export interface PolicyRecord {
  id: string
  /** The insured. */
  name: string
  idCard: string
  /** 1: 3 yuan a day, 2: 16 yuan a day. */
  policyType: number | string
  policyMoney: number
  policyStartTime: string
  policyEndTime: string
  /** When it was bought. */
  policyTime: string
  /** The insurer's document; empty while there is none. */
  policyImgCode: string
  policyImgName: string
  /** The document that was saved on a phone. */
  attachCode: string
}

export interface PolicyQuery {
  current: number
  pageSize: number
  roleCode: string
  /** "0" running, "1" over, "2" not begun, "" all. */
  policyState: '' | '0' | '1' | '2'
  engineerIds?: string[]
  /** "yyyy-MM-dd hh:mm:ss" */
  startDate?: string
  endDate?: string
}

/** A visit to a site, as the insurance's list shows it. */
interface InsuredVisit {
  workOrderCode: string
  userName: string
  signInTime: number
  detailAddressIn: string
  safetyPicture?: { url: string; thumbnailUrl: string }
  signOutTime?: number
  detailAddressOut?: string
  logId?: string
}

/** A day of sign-ins. */
export interface InsuredDay {
  signInDate: string
  signInVOList: InsuredVisit[]
}

/** A job that the maker has registered, for which insurance can be bought. */
export interface ServiceDemand {
  demandNo: string
  workAddress: string
  workContent: string
}

export interface InsurancePurchase extends Omit<NewPolicies, 'workOrderCode' | 'orderCode'> {
  buyPolicy: true
  /** The demand's number. */
  orderId: string
  workAddress: string
  workContent: string
}
