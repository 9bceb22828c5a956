export {}

declare module '@/platform/events' {
  interface AppEvents {
    /** An order has changed: the lists of service orders load anew when they show next. */
    orderInfoRefresh: true
    /** A temporary engineer's record was corrected: whoever chooses persons loads them anew. */
    refreshPersonList: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The state to begin with, and "1" for what is more than five days late. */
    'pages/page/suborder/serviceManagement/newServiceManagement': {
      orderQueryState?: string
      orderLimitation?: string
    }
    /** `type`: "1" looks for work orders, "2" for service orders. */
    'pages/page/suborder/list/searchSevceList': { type: string }
    'pages/page/suborder/list/searchOrderlist': { bizRelationIdList?: string | (string | number)[] }
    'pages/page/suborder/serviceManagement/serviceManagementDetails': {
      orderCode: string
      /** "10" product, "20" project, "30" sales. */
      businessCategoryCode?: string
      /** "离场质检": the order asks for the exit check. */
      ShowExit?: string
      /** "feedback": opened from the reports about devices, so nothing can be done. */
      from?: string
      /** "1": from the pool, where it can be grabbed. */
      isGrab?: string
    }
  }

  interface PageResults {
    /** The appointment was stored or its failure reported: the opener loads the order anew. */
    'pages/page/suborder/serviceManagement/appointmentWorkOrder': true
  }
}
