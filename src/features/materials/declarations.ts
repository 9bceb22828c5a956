declare module '@/platform/events' {
  interface AppEvents {
    /** What was entered on the search page, for the list that opened it. */
    searchResultIndex: string
    searchResultDraw: string
    searchResultHouse: string
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The user's tasks and, for who manages warehouses, those. The counts are those of the workbench. */
    'pages/page/suborder/materialManage/index': {
      isWarehouseManager?: string
      noManagerCount?: string
      asManagerCount?: string
      yearSub?: string
      monthSub?: string
    }
    /** Takes a word for a list and tells it as the event `searchFlag`. */
    'pages/page/suborder/materialManage/materialSearch': {
      placeholder: string
      searchData?: string
      searchFlag: SearchFlag
    }
    /** What an engineer collects for a site; "true" where the manager of its warehouse looks at it. */
    'pages/page/suborder/materialManage/useDetails': {
      /** The collection. */
      dataId: string
      isWarehouse?: string
      businessCategoryCode?: string
      workOrderCode?: string
    }
    /** The two ends of a transfer. */
    'pages/page/suborder/materialManage/transferOutDetails': { dataId: string; isOut?: string }
    'pages/page/suborder/materialManage/transferInDetails': { dataId: string; isOut?: string }
    /** A stock-take. */
    'pages/page/suborder/materialManage/inventoryDetails': { dataId: string }
    'pages/page/suborder/materialManage/warehouseDetails': { warehouseId: string }
  }
}

export type SearchFlag = 'searchResultIndex' | 'searchResultDraw' | 'searchResultHouse'
