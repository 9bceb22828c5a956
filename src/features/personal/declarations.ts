import type { Person } from '@/api/records/account'
import type { CertificateQuery } from '@/features/joining'

export interface AreaQuery {
  /** "1": the choice is passed back to the page below; otherwise it is saved on the server. */
  unLogin?: string
  userAccount?: string
  /** The districts that are already chosen; by default those on the server. */
  chosen?: string[]
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** "1": the user isn't logged in, and proves who he is by phone number and code. */
    'pages/page/personal/resetPwd/resetPwd': { from?: string }
    'pages/page/personal/cloud/bindHistory': {
      /** The service order whose devices are listed. */
      taskNo?: string
      /** "false": the order has no device that could be unbound. */
      canUnBind?: string
      /** Instead of an order: the device whose orders are listed. */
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
    /** The profile of the user, which is another record than `session.user`. */
    userInfo: Person
  }
}
