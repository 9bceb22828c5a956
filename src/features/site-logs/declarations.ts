export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** Asks for another amount for an order; "false" shows the form without its button. */
    'pages/page/suborder/serviceManagement/projectChange': {
      orderCode: string
      projectName?: string
      btnShow?: string
    }
    'pages/page/suborder/serviceManagement/projectChangeDetail': { changeNo: string }
    /** A kind of product of a site: its serial numbers and parcels. */
    'pages/page/suborder/serviceManagement/materialDetail': {
      productName: string
      productModel: string
      productSapCode: string
      networkNo: string
      deliveryQuantity?: string
      serviceQuantity?: string
      scanQuantity?: string
    }
    /** The way of a delivery note. */
    'pages/page/suborder/serviceManagement/logisticsInfo': { noteNo: string }
    /** The files of an order; with `isArvo` "1", of a chain store's project. */
    'pages/page/suborder/serviceManagement/dataDownload': {
      orderCode?: string
      isArvo?: string
      networkNo?: string
      btnShow?: string
    }
    /** Sends devices in for repair; `khname` and `khphone` are the customer's. */
    'pages/page/suborder/list/repair': { orderCode: string; khname?: string; khphone?: string }
    'pages/page/suborder/list/repairListDetail': { id: string }
    /** The way of a parcel with repaired devices. */
    'pages/page/suborder/list/repairLogisticsMsg': { logisticNo: string; express: string }
    /** Reports a problem with a project. Times are written out; those that nobody knows are missing. */
    'pages/page/suborder/list/addProblem': {
      orderCode: string
      projectCode: string
      workStatus?: string
      btnShow?: string
      /** The visit: asked for, agreed, and when it was. */
      timeSM?: string
      timeQR?: string
      timeSJSM?: string
      /** When the work has to be done. */
      timeYQ?: string
      timeYQYMD?: string
      taskName?: string
      orderStatus?: string
      appointment?: string
      /** "1": the order can be paid, else "2". */
      payableState?: string
      firstSignInTime?: string
      /** "yyOverdue": the work is overdue and gets a new time. */
      source?: string
    }
    /** What was reported so. */
    'pages/page/suborder/list/ProjectProblem': {
      orderCode: string
      projectCode?: string
      workStatus?: string
      btnShow?: string
    }
    /** What the user reported of devices that couldn't be bound to an order. */
    'pages/page/suborder/list/bindFeedbackList': { orderCode: string; workOrderCode?: string }
    /** Registers the spare parts that a repair used. */
    'pages/page/suborder/list/zkReplacement': {
      /** The service order's code. */
      taskNo: string
      orderCode: string
      demandNo?: string
      /** The work order's record. */
      id: string
      operatorId: string
      businessCategoryCode?: string
      currentType?: string
      /** Where it goes on: "serviceDetails" or "acceptanceData". */
      pagesType: string
      workOrderCode?: string
    }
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
      /** The order's, where it opens no more for who was there. */
      taskType?: string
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
