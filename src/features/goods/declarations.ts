import type { ScannedProduct } from '@/api/records/product'
import type { FoundSerial } from './problems'
import type { Operater } from './quantities/useQuantities'

declare module '@/platform/events' {
  interface AppEvents {
    /** The scanner has accepted a product. */
    scanCodeArr: { array: ScannedProduct[] }
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The products of a site, and the scanning of their serial numbers. */
    'pages/page/suborder/serviceManagement/productList': {
      networkNo?: string
      /** "order" from a work order, "serviceOrder" from a service order. */
      source?: string
      businessCategoryCode?: string
      orderCode?: string
      workOrderCode?: string
      projectNo?: string
      demandNo?: string
      btnShow?: string
      /** Missing counts as "true". */
      canEdit?: string
    }
    /** Reads serial numbers, one after the other; "40" reads one for a material's collection. */
    'pages/page/suborder/serviceManagement/scanCodeGoods': {
      networkNo?: string
      businessCategoryCode?: string
      orderCode?: string
      workOrderCode?: string
      collectionId?: string
      tip?: string
    }
    'pages/page/suborder/serviceManagement/servicePageList': { networkNo: string; pageName?: string }
    /** Rich text. */
    'pages/page/suborder/serviceManagement/copy': { copy?: string }
    /** Quantities without prices, for regions. */
    'pages/page/suborder/serviceManagement/regionalWorkFeedback': { orderCode: string; btnShow?: string }
    /** Work quantities: the engineer's, and the provider's. */
    'pages/page/suborder/list/serviceWorkfeedback1': {
      orderCode: string
      workOrderCode?: string
      btnShow?: string
      /** "fpm": of a child project. */
      operater?: string
    }
    'pages/page/suborder/serviceManagement/serviceWorkfeedback': { orderCode: string }
    /** The same in landscape; "服务商工量反馈横屏" shows the provider's list. */
    'pages/page/suborder/serviceManagement/workFeedbackLandscape': {
      params: {
        orderCode: string
        operater: Operater
        flag: '服务商工量反馈横屏' | '工程师工量反馈横屏'
      }
    }
    /** The problems of an order. */
    'pages/page/suborder/serviceManagement/problemList': {
      orderCode: string
      workOrderCode?: string
      /** The record of whichever order it was opened from. */
      id?: string
      businessSceneCode?: string
      biz?: string
      /** "1": opens the form when there are none. */
      pushType?: string
      btnShow?: string
      type?: string
    }
    /** `orderCode` is the work order's, except with `type` "1". */
    'pages/page/suborder/serviceManagement/problemDetail': { orderCode: string; id: string; type?: string }
    /** Asks for a product's serial number; it begins with the one that is known. */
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
