import type { ScannedProduct } from '@/api/records/product'
import type { FoundSerial } from './problems'
import type { Operater } from './quantities/useQuantities'

declare module '@/platform/events' {
  interface AppEvents {
    /** The scanner has registered a product. */
    scanCodeArr: { array: ScannedProduct[] }
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The products of a site, and the scanning of their serial numbers. */
    'pages/page/suborder/serviceManagement/productList': {
      networkNo?: string
      /** "order": opened from a work order; "serviceOrder": from a service order. */
      source?: string
      businessCategoryCode?: string
      orderCode?: string
      workOrderCode?: string
      projectNo?: string
      demandNo?: string
      btnShow?: string
      /** "true" if it is missing. */
      canEdit?: string
    }
    /**
     * Scans serial numbers one after the other. `businessCategoryCode` "40": scans one for a collection of materials.
     */
    'pages/page/suborder/serviceManagement/scanCodeGoods': {
      networkNo?: string
      businessCategoryCode?: string
      orderCode?: string
      workOrderCode?: string
      collectionId?: string
      tip?: string
    }
    'pages/page/suborder/serviceManagement/servicePageList': { networkNo: string; pageName?: string }
    /** HTML. */
    'pages/page/suborder/serviceManagement/copy': { copy?: string }
    /** The quantities without prices, for regional staff. */
    'pages/page/suborder/serviceManagement/regionalWorkFeedback': { orderCode: string; btnShow?: string }
    /** The work quantities: first the engineer's page, then the provider's. */
    'pages/page/suborder/list/serviceWorkfeedback1': {
      orderCode: string
      workOrderCode?: string
      btnShow?: string
      /** "fpm": the order belongs to a child project. */
      operater?: string
    }
    'pages/page/suborder/serviceManagement/serviceWorkfeedback': { orderCode: string }
    /** The same list in landscape format. `flag` "服务商工量反馈横屏" shows the provider's. */
    'pages/page/suborder/serviceManagement/workFeedbackLandscape': {
      params: {
        orderCode: string
        operater: Operater
        flag: '服务商工量反馈横屏' | '工程师工量反馈横屏'
      }
    }
    /** The reported problems with products of an order. */
    'pages/page/suborder/serviceManagement/problemList': {
      orderCode: string
      workOrderCode?: string
      /** The id of the order from which it was opened. */
      id?: string
      businessSceneCode?: string
      biz?: string
      /** "1": opens the form at once if there are no problems yet. */
      pushType?: string
      btnShow?: string
      type?: string
    }
    /** `orderCode` is that of the work order, but with `type` "1" that of the service order. */
    'pages/page/suborder/serviceManagement/problemDetail': { orderCode: string; id: string; type?: string }
    /** Enters a product's serial number. `itemSerial` fills in the present one. */
    'pages/page/suborder/serviceManagement/scanCode': { itemSerial?: string }
    /** Reports a problem with a product. */
    'pages/page/suborder/serviceManagement/feedback': {
      orderCode: string
      workOrderCode?: string
      businessSceneCode?: string
      biz?: string
      btnShow?: string
    }
  }

  interface PageResults {
    'pages/page/suborder/serviceManagement/scanCode': FoundSerial
  }
}
