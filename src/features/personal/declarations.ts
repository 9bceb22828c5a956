import type { Person } from '@/api/records/account'
import type { CertificateQuery } from '@/features/joining'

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
    'pages/page/personal/cloud/bindHistory': {
      /** The service order whose devices are told. */
      taskNo?: string
      /** "false": it has none to take off. */
      canUnBind?: string
      /** In place of an order: the device whose orders are told. */
      deviceId?: string
    }
    'pages/page/personal/personalCenter/h5': { url: string; title?: string }
    /** "10" camera, "20" location, "30" album. */
    'pages/page/personal/setting/limitRecordDetail': { powerAccessType: string }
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
