export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** Writes the day's log and signs out. A flag is set only by "true". */
    'pages/page/suborder/list/addlog': {
      /** The service order's code; for a chain store the task's number. */
      orderCode: string
      workOrderCode?: string
      /** The work order's record. */
      id?: string
      operatorId?: string
      /** "20": a project order. */
      businessCategoryCode?: string
      projectCode?: string
      /** "park": the log of a chain store's task. */
      isFrom?: string
      /** Chain stores: the log ends with signing out of the store. */
      isSignOut?: string
      networkNo?: string
      /** The order's steps before the work, and those of its template, are done. */
      prepareFinish?: string
      implementFinish?: string
      /** The order asks for a check before leaving. */
      ishowExitFlag?: string
      /** The completion quality check was asked for already. */
      qualityInspection?: string
    }
    'pages/page/suborder/list/constructionlogNew': {
      /** "service", "subOrder" or "park". */
      isFrom?: string
      orderCode?: string
      workOrderCode?: string
    }
    'pages/page/suborder/list/journalDetailNew': { id: string; isFrom?: string }
  }
}
