import type { Area, NewCertificate } from '@/api/records/person'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/login/PerfectInfo': {
      /** The account that the application belongs to. */
      code: string
      /** The state of the application: the `key` of `EngineerStatus`. */
      status?: string
      /** "2": opened from a work page, to which the user returns; "3": opened from the invitation to join. */
      from: string
      /** The invitation code that the user already has. */
      registerCode?: string
      /** "1": 途匠, "2": engineer of a provider. */
      registerType?: string
      supplierId?: string
    }
    'pages/login/submitSuccess': { from: string }
    'pages/login/addCer': CertificateQuery
    'pages/login/recentPhotos': {
      userAccount: string
      /** "1" and "2": part of an application as 途匠 or engineer; "3" and "4": afterwards. */
      registerType?: string
      /** "false": the page that opened this one submits the photo. */
      canSubmit?: string
    }
    'pages/login/simplifyPerfectInfo': {
      /** "personal": shows the profile; "improveInfoEntry": fills it in to earn points. */
      type?: string
    }
  }
}

/** The query of the pages that enter a certificate. */
export interface CertificateQuery {
  /** The owner's identity number. The server also knows him by his login. */
  idCardInfo?: string
  /** "1": edits the stored certificate that the other fields describe. */
  isEdit?: string
  id?: string
  /** The name of the certificate's type. */
  generalDefinitionId?: string
  code?: string
  /** The code of its picture. */
  certificatePhoto?: string
  /** The expiry date. */
  date?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A certificate was added to an application. */
    addCer: NewCertificate
    /** The user has chosen the areas where he wants to work. They replace the earlier ones. */
    addArea: Area[]
    /**
     * The server has accepted a photo of the user's face. This is a global event, since a channel to the opening page
     * wouldn't survive a reload.
     */
    recentPhontBack: { url: string; code: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Whether the user has agreed to the comparison of his face before work. */
    startTaskRecentPhont: boolean
    /** The accounts that were reminded of their missing face photo on this phone. */
    waringOfFaceInfoInput: string[]
    /** "WSXXagree": the user has read who sees the data of his application. */
    WSXXprivacy: string
    /** "TJZSagree": the same for his certificates. */
    TJZSprivacy: string
    /** "false": the user's data may be passed on to the payroll partner. */
    isShowDkPop: string
    /** Whether the user has agreed to the use of his photo for face checks. */
    uploadRecentPhont: boolean
    /** Encrypted: the identity numbers in applications that aren't submitted yet, by account. */
    applicantIdCards: Record<string, string>
  }
}
