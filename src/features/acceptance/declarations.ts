import type { StoredFile } from '@/api/upload'

declare module '@/platform/events' {
  interface AppEvents {
    /** An acceptance bill was submitted: the page that opened it loads its items anew. */
    refreshElectronic: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The acceptance data of a work order, whose end begins there. */
    'pages/page/suborder/list/acceptanceData': {
      orderCode: string
      workOrderCode: string
      /** The work order's record. */
      id: string
      operatorId?: string
      networkNo?: string
      businessCategoryCode?: string
      projectCode?: string
      workStatus?: string
      taskType?: string
      /** Flags: "true" or "false". */
      ishowExitFlag?: string
      isSigned?: string
      hasSignList?: string
      isLeaveQualityTrigger?: string
      qualityInspection?: string
    }
    /** How the main sheet of a kind of work is filled in. */
    'pages/page/suborder/list/acceptanceDescription': {
      orderCode: string
      taskType: string
      /** The sheet's name. */
      feedbackTemplateType: string
      required?: string
    }
    /** The bill that the customer signs on the phone. `type`: "创建电子验收单" or "修改电子验收单". */
    'pages/page/suborder/serviceManagement/electronicsAcceptanceBill': { orderCode: string; type: string }
    /** The acceptance data of a service order. */
    'pages/page/suborder/serviceManagement/acceptance': {
      orderCode: string
      btnShow?: string
      canEdit?: string
      taskType?: string
    }
  }

  interface PageResults {
    /** The stored picture of a signature. */
    'pages/page/suborder/serviceManagement/electronicsSignNew': { fileData: StoredFile }
  }
}
