import type { Person } from '@/api/records/account'

declare module '@/platform/pages' {
  interface PageQueries {
    /** "1": by phone and code, without a login. */
    'pages/page/personal/resetPwd/resetPwd': { from?: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The person record, which isn't the user record. */
    userInfo: Person
  }
}
