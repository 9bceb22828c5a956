/** The profile of somebody who works on orders or applies to: documents, certificates, service area, photo. */

import type { ReviewState } from './member'

/** A province with its cities and those with their districts. */
export interface Area {
  id: string
  /** Its name. */
  value: string
  /** 1 province, 2 city, 3 district. */
  label?: number
  /** A chosen district's `id` once more. */
  areaId?: string
  checked?: boolean
  children?: Area[]
}

export interface CertificateType {
  id: string
  name: string
}

/** A certificate, as a form submits it. */
export interface NewCertificate {
  /** The code of its picture. */
  certificatePhoto: string
  /** Its type. */
  generalDefinitionId: string
  certificateTypeName: string
  /** Its own number. */
  code: string
  /** Good until: "yyyy-MM-dd", or empty. */
  timeLimit: string
  /** 30: entered by the engineer himself. */
  certificateSource: number
  /** The number of the identity card of whose it is: only where it is handed in. */
  idCard?: string
}

export interface Certificate extends NewCertificate {
  id: string
  /** The name of its type, once more. */
  name: string
  /** 0 draft, 1 good, 2 ends soon, 3 over, 4 not valid, 5 waits for review. */
  status: number
  certificatePhotoUrl: { uid: string; url: string; fileName: string }[]
}

/** An application, as its form submits it. */
export interface Application {
  userAccount: string
  name: string
  educationalBackground: string
  educatBackPhoto: string
  /** The code of the photo of his face. */
  personPhoto: string
  idCard: string
  /** The codes of the identity card's sides, joined by ",": the one with the portrait first. */
  cardPhoto: string
  roleId: string
  /** 1: has a criminal record. */
  crimeStatus: number
  crimeRecord: string
  policy: string
  workContract: string
  certificateAddPOList: NewCertificate[]
  areaIdList: string[]
  /** The invitation of a provider. */
  code: string
  /** "1" 途匠, "2" engineer of a provider. */
  registerType?: string
}

/** All data that a person has submitted, for himself and his provider's administrators. */
export interface PersonDetail {
  id: string
  userAccount: string
  phone: string
  name: string
  supplierId: string
  /** The provider that he works for or has applied to, else the one who invited him. */
  supplierName: string
  idCard: string
  cardPhoto: string
  cardPhotoUrl: { url: string }[]
  personPhoto: string
  /** -1: hasn't said. */
  crimeStatus: number
  crimeRecord: string
  roleId: string
  /** "途匠" for who applies to work on his own. */
  roleName: string
  showServiceArea: boolean
  certificateVOList: Certificate[]
  areaInfoVOList: Area[]
  /** The invitation with which he applied. */
  code: string
  /** Where he signs with the payroll partner, while he hasn't. */
  url: string
  educationalBackground: string
  educatBackPhoto: string
  auditingStatus: ReviewState
  capacityItem: string
  capacityItemList: { name: string }[]
  policyUrl: { url: string }[]
  workContractUrl: { url: string }[]
  /** Why his work for the asker's provider has ended, which sees no more than who he was. */
  ended?: string
}

/** A new face photo; with `submit` "0" the server only checks whether it can be used. */
export interface FacePhoto {
  url: string
  attachCode: string
  userAccount: string
  /** "1" and "2" with an application as 途匠 or engineer, "3" and "4" later. */
  registerType: string
  submit: '0' | '1'
  token: string
}

/** The user's public profile in the community. */
export interface Profile {
  name: string
  company: string
  /** The code of a new picture; empty leaves the one he has. */
  avatar: string
  nickName: string
  /** "0" female, "1" male. */
  sex: string
}

/** A temporary engineer: he has no account of his own, and works for an engineer or a provider. */
export interface TemporaryEngineer {
  name: string
  phone: string
  /** The whole number; empty on a correction that leaves it as it is. */
  idCard: string
  personStatus: number | string
  /** "1": entered by an engineer, "0": by his provider. */
  source: string
  roleCode: string
}

export interface Education {
  /** One of the levels to choose from, by its name. */
  educationalBackground: string
  /** The code of the certificate's photo, or empty. */
  educatBackPhoto: string
}

/** The user's statistics since he joined. */
export interface ServiceHistory {
  /** "yyyy-MM-dd", and how many days ago that was. */
  joinTime: string
  joinDays: number
  /** Whether the following figures include his team. */
  ofTeam: boolean
  /** Work orders that he finished, at so many sites. */
  orderNum: number
  siteNum: number
  /** Hours on site. */
  workHours: number
  /** The highlights, the earliest first. */
  nodes: { title: string; text: string; time: string }[]
}
