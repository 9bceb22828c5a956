declare module '@/platform/events' {
  interface AppEvents {
    /** The keyword from the search page, one event for each list that can open it. */
    searchResultIndex: string
    searchResultDraw: string
    searchResultHouse: string
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    /**
     * The user's tasks, and for a manager also his warehouses. The numbers come from the workbench, so that they show
     * at once.
     */
    'pages/page/suborder/materialManage/index': {
      isWarehouseManager?: string
      noManagerCount?: string
      asManagerCount?: string
      yearSub?: string
      monthSub?: string
    }
    /** Enters a keyword for a list, and returns it by the event named in `searchFlag`. */
    'pages/page/suborder/materialManage/materialSearch': {
      placeholder: string
      searchData?: string
      searchFlag: SearchFlag
    }
    /**
     * The products that an engineer collects for a site. `isWarehouse` "true": the manager of the warehouse reads it.
     */
    'pages/page/suborder/materialManage/useDetails': {
      /** The id of the collection. */
      dataId: string
      isWarehouse?: string
      businessCategoryCode?: string
      workOrderCode?: string
    }
    /** The two sides of a transfer: sending and receiving. */
    'pages/page/suborder/materialManage/transferOutDetails': { dataId: string; isOut?: string }
    'pages/page/suborder/materialManage/transferInDetails': { dataId: string; isOut?: string }
    /** A stock-take. */
    'pages/page/suborder/materialManage/inventoryDetails': { dataId: string }
    'pages/page/suborder/materialManage/warehouseDetails': { warehouseId: string }
  }
}

export type SearchFlag = 'searchResultIndex' | 'searchResultDraw' | 'searchResultHouse'
