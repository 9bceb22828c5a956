import type { Attachment } from '@/api/attachments'
import type { SignedBill } from './signing'

/** The acceptance bill as a document, with the signatures of this round. */
interface BillQuery {
  dic: SignedBill
  /** The address of the document. */
  url: string
  type?: string
  /** The signatures that the server had before this round. */
  engineerSign?: string
  userSign?: string
  electronicsSignUrl?: string
  userSignUrl?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** An acceptance bill was submitted: the page that opened it reloads its items. */
    refreshElectronic: void
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The acceptance data of a work order. The engineer also completes the order from here. */
    'pages/page/suborder/list/acceptanceData': {
      orderCode: string
      workOrderCode: string
      /** The id of the work order's record. */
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
    /** Explains how to fill in the main sheet of a kind of work. */
    'pages/page/suborder/list/acceptanceDescription': {
      orderCode: string
      taskType: string
      /** The name of the sheet. */
      feedbackTemplateType: string
      required?: string
    }
    /** The acceptance bill as a form, before both sides sign it. `type`: "创建电子验收单" or "修改电子验收单". */
    'pages/page/suborder/serviceManagement/electronicsAcceptanceBill': { orderCode: string; type: string }
    'pages/page/filePreviewPage/filePreviewofIosElectronics': BillQuery
    'pages/page/filePreviewPage/andriodElectronicsFilePreview': BillQuery
    /** Asks for the missing signature: first the engineer's, then the customer's. */
    'pages/page/suborder/serviceManagement/electronicsSign': {
      dic: SignedBill
      electronicsSignUrl?: string
      userSignUrl?: string
    }
    /** The photos of the people who worked at the site, with free attachments. No page of the app opens it. */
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
    /** The stored picture of the signature. */
    'pages/page/suborder/serviceManagement/electronicsSignNew': { fileData: Attachment }
  }
}
