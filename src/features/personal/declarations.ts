import type { Person } from '@/api/records/account'
import type { CertificateQuery } from '@/features/login'

export interface AreaQuery {
  /** "1": hands the choice to the page below; else it is stored. */
  unLogin?: string
  userAccount?: string
  /** The districts chosen before; without them, those that the server has. */
  chosen?: string[]
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** "1": by phone and code, without a login. */
    'pages/page/personal/resetPwd/resetPwd': { from?: string }
    'pages/page/personal/personalInfo/addCertificate': CertificateQuery
    'pages/page/personal/serverArea/areaPick': AreaQuery
    'pages/page/personal/serverArea/notEareaPick': AreaQuery
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The person record, which isn't the user record. */
    userInfo: Person
  }
}
