import type { Attachment } from '@/api/attachments'
import type { SignedBill } from './signing'

/** The bill as it was drawn, with the signatures of this round. */
interface BillQuery {
  dic: SignedBill
  /** The document. */
  url: string
  type?: string
  /** As the server had them before. */
  engineerSign?: string
  userSign?: string
  electronicsSignUrl?: string
  userSignUrl?: string
}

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
    'pages/page/filePreviewPage/filePreviewofIosElectronics': BillQuery
    'pages/page/filePreviewPage/andriodElectronicsFilePreview': BillQuery
    /** Takes the signature that is missing: the engineer's first, then the customer's. */
    'pages/page/suborder/serviceManagement/electronicsSign': {
      dic: SignedBill
      electronicsSignUrl?: string
      userSignUrl?: string
    }
    /** The photos of who worked there, with free attachments; nothing in the app opens it. */
    'pages/page/suborder/serviceManagement/electronicsAcceptance': { orderCode: string; btnShow?: string }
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
    'pages/page/suborder/serviceManagement/electronicsSignNew': { fileData: Attachment }
  }
}
