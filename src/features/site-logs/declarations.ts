export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** A kind of product at a site, with its serial numbers and parcels. */
    'pages/page/suborder/serviceManagement/materialDetail': {
      productName: string
      productModel: string
      productSapCode: string
      networkNo: string
      deliveryQuantity?: string
      serviceQuantity?: string
      scanQuantity?: string
    }
    /** The tracking of a delivery note. */
    'pages/page/suborder/serviceManagement/logisticsInfo': { noteNo: string }
    /** The files of an order; with `isArvo` "1", of a chain store's project. */
    'pages/page/suborder/serviceManagement/dataDownload': {
      orderCode?: string
      isArvo?: string
      networkNo?: string
      btnShow?: string
    }
    /** The request for the repair of devices; `khname` and `khphone` are the customer's. */
    'pages/page/suborder/list/repair': { orderCode: string; khname?: string; khphone?: string }
    'pages/page/suborder/list/repairListDetail': { id: string }
    /** The tracking of the parcel with the repaired devices. */
    'pages/page/suborder/list/repairLogisticsMsg': { logisticNo: string; express: string }
    /** The form for reporting a problem with an order's schedule. Times are texts; unknown ones are missing. */
    'pages/page/suborder/list/addProblem': {
      orderCode: string
      projectCode: string
      workStatus?: string
      btnShow?: string
      /** The visit: requested, agreed and real time. */
      timeSM?: string
      timeQR?: string
      timeSJSM?: string
      /** The deadline of the work. */
      timeYQ?: string
      timeYQYMD?: string
      taskName?: string
      orderStatus?: string
      appointment?: string
      /** "1": the order can be paid, else "2". */
      payableState?: string
      firstSignInTime?: string
      /** "yyOverdue": the work is overdue and needs a new visit. */
      source?: string
    }
    /** The problems that were reported. */
    'pages/page/suborder/list/ProjectProblem': {
      orderCode: string
      projectCode?: string
      workStatus?: string
      btnShow?: string
    }
    /** The user's reports about devices that couldn't be bound to an order. */
    'pages/page/suborder/list/bindFeedbackList': { orderCode: string; workOrderCode?: string }
    /** The form for the spare parts that a repair has used. */
    'pages/page/suborder/list/zkReplacement': {
      /** The service order's code. */
      taskNo: string
      orderCode: string
      demandNo?: string
      /** The id of the work order's record. */
      id: string
      operatorId: string
      businessCategoryCode?: string
      currentType?: string
      /** The page that follows: "serviceDetails" or "acceptanceData". */
      pagesType: string
      workOrderCode?: string
    }
    /** The daily log, with which the engineer signs out. Only the text "true" sets a flag. */
    'pages/page/suborder/list/addlog': {
      /** The service order's code; for a chain store, the task's number. */
      orderCode: string
      workOrderCode?: string
      /** The id of the work order's record. */
      id?: string
      operatorId?: string
      /** "20": a project order. */
      businessCategoryCode?: string
      projectCode?: string
      /** The kind of work, for an engineer who can't open the order any more but still writes his log. */
      taskType?: string
      /** "park": the log of a chain store's task. */
      isFrom?: string
      /** "false": the log doesn't sign the user out, since he is out already or stays at the store. */
      isSignOut?: string
      networkNo?: string
      /** The steps before the work, and those of the template, are finished. */
      prepareFinish?: string
      implementFinish?: string
      /** The order requires an exit check. */
      ishowExitFlag?: string
      /** The completion check was requested already. */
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
