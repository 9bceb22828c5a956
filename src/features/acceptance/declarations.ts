import type { StoredFile } from '@/api/upload'

declare module '@/platform/events' {
  interface AppEvents {
    /** An acceptance bill was submitted: the page that opened it loads its items anew. */
    refreshElectronic: void
  }
}

declare module '@/platform/pages' {
  interface PageResults {
    /** The stored picture of a signature. */
    'pages/page/suborder/serviceManagement/electronicsSignNew': { fileData: StoredFile }
  }
}
