import type { ExitInspector, SignOut } from '@/api/records/attendance'
import type { QueryOf } from '@/platform/pages'

declare module '@/platform/pages' {
  interface PageQueries {
    /** The exit check, with the data of the sign-out and the completion that follow it. */
    'pages/page/suborder/list/exitQuality': {
      orderCode: string
      singoutDic: SignOut
      completDic: { workOrderCode: string; orderCode: string; fileIdList: string[]; updateFlag?: 1 }
      exitDic: ExitInspector
      id?: string
      businessCategoryCode?: string
    }
    'pages/page/suborder/list/exitVideo': {
      userId?: string
      userName?: string
      token?: string
      phone?: string
      orderCode: string
      projectNo?: string
    }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The exit check whose page is open. */
    exitCheck: { userId: string; query: QueryOf<'pages/page/suborder/list/exitQuality'> }
  }
}
