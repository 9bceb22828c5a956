/** The query of all pages of classic steps. */
export interface StepsGiven {
  /** The service order's code. */
  orderCode: string
  /** "10" product, "20" project, "30" sales. */
  businessCategoryCode?: string
  /** "true": the steps are read-only. */
  disabled?: string
  /** The work order for which the answers are saved. */
  workOrderCode?: string
  operatorId?: string
  /** The id of the work order's record. */
  id?: string
  /** The step's index in the template, from "0". */
  step?: string
  /** "true": the exit check is due after the work. */
  ishowExitFlag?: string
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** `showCount`: the user must stay on the page for some seconds. */
    'pages/page/suborder/serviceManagement/serviceSop': StepsGiven & { showCount?: string }
    'pages/page/suborder/serviceManagement/serviceSopSS': StepsGiven
    'pages/page/suborder/serviceManagement/serviceSopYS': StepsGiven
    'pages/page/suborder/serviceManagement/serviceSopZG': StepsGiven
    'pages/page/suborder/serviceManagement/subOrderSop': StepsGiven
    'pages/page/suborder/serviceManagement/subOrderSopSS': StepsGiven
    'pages/page/suborder/serviceManagement/subOrderSopYS': StepsGiven
    'pages/page/suborder/serviceManagement/subOrderSopZG': StepsGiven
    'pages/page/suborder/serviceManagement/rectification/recitifyData': { orderCode: string }
  }
}
