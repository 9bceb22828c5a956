import type { Area, NewCertificate } from '@/api/records/person'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/login/PerfectInfo': {
      /** The account whose application it is. */
      code: string
      /** How it stands: the key of `EngineerStatus`. */
      status?: string
      /** "2": from a page of somebody at work, to which he returns; "3": from an invitation to join. */
      from: string
      /** The invitation that the user had already. */
      registerCode?: string
      /** "1" 途匠, "2" engineer of a provider. */
      registerType?: string
      supplierId?: string
    }
    'pages/login/submitSuccess': { from: string }
    'pages/login/addCer': CertificateQuery
    'pages/login/recentPhotos': {
      userAccount: string
      /** "1" and "2" with an application as 途匠 or engineer, "3" and "4" later. */
      registerType?: string
      /** "false": the opener hands the photo in. */
      canSubmit?: string
    }
    'pages/login/simplifyPerfectInfo': {
      /** "personal": the profile; "improveInfoEntry": to fill it in for points. */
      type?: string
    }
  }
}

/** What the pages that enter a certificate are given. */
export interface CertificateQuery {
  /** Whose it is; the server knows it by his login, too. */
  idCardInfo?: string
  /** "1": corrects the stored one that the others tell. */
  isEdit?: string
  id?: string
  /** The name of its type. */
  generalDefinitionId?: string
  code?: string
  /** The code of its picture. */
  certificatePhoto?: string
  /** Good until. */
  date?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A certificate was entered for an application. */
    addCer: NewCertificate
    /** Where somebody wants to work: takes the place of what he had chosen. */
    addArea: Area[]
    /** The photo of a face was accepted. A global event, since the line to an opener ends with a reload. */
    recentPhontBack: { url: string; code: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Whether the user lets his face be compared before he works. */
    startTaskRecentPhont: boolean
    /** Accounts that this phone has reminded of their face photo. */
    waringOfFaceInfoInput: string[]
    /** "WSXXagree": the user fills in his papers knowing who reads them. */
    WSXXprivacy: string
    /** "TJZSagree": the same for certificates. */
    TJZSprivacy: string
    /** "false": the payroll partner may be told who he is. */
    isShowDkPop: string
    /** The user lets his photo be used for face checks. */
    uploadRecentPhont: boolean
    /** Secret: the identity numbers that were entered and aren't handed in yet, by account. */
    applicantIdCards: Record<string, string>
  }
}
