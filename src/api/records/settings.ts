/** The data of the settings pages. */

/** A new password, encrypted. */
export interface NewPassword {
  newPassword: string
}

/** An earlier version of the privacy policy. */
export interface EarlierPolicy {
  id: string
  contentTypeName: string
  version: string
  /** "yyyy-MM-dd" */
  effectiveDate: string
}

/** A notice that the privacy policy has changed. */
export interface PolicyNotice {
  id: string
  title: string
  content: string
  /** "yyyy-MM-dd" */
  publishTime: string
}

/** The personal data that the maker has collected about the user, by kind. */
export interface CollectedGroup {
  name: string
  list: {
    name: string
    /** Where in the app, and what for. */
    scene: string
    purpose: string
    /** The collected data, partly masked; empty when there is none. */
    content: string
  }[]
}

/** How often features of this phone asked for a permission: "10" camera, "20" location, "30" album. */
export interface AccessCount {
  powerAccessType: string
  count: number
}

export interface AccessRecord {
  id: string
  powerAccessType: string
  /** The feature that asked. */
  callerName: string
  /** "1" allowed, "0" refused. */
  callResult: string
  createTime: number
}
