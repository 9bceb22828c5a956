export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** What an order has used of a collection. */
    'pages/page/suborder/materialManage/useDetails': {
      /** The collection. */
      dataId: string
      isWarehouse?: string
      businessCategoryCode?: string
      workOrderCode?: string
    }
  }
}
