import type { WorkOrderDetail } from '@/api/records/workOrder'
import type { OrderKeys } from '@/features/order'

/** The order's data on the badge, with the engineer's title that the customer wants. */
export interface BadgeOrder {
  projectName: string
  networkName: string
  identity: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The order, for the badge page that has just opened. */
    cardModel: WorkOrderDetail | Record<string, never>
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/suborder/list/serviceDetails': OrderKeys & {
      /** "1": the user comes back from the form for spare parts. */
      goBackFrom?: string
      /** The tab that is shown first, "0" to "3". */
      currentType?: string
      /** Any text: the page doesn't switch to the tasks by itself. */
      from?: string
    }
    /** `disposeState`: the state that the list shows first. */
    'pages/page/suborder/list/newIndex': { disposeState?: string }
    /** The badge. The opening page sends the order by `cardModel`. */
    'pages/page/suborder/list/card': {
      /** The data of `cardModel`, stored for a reload. */
      about?: BadgeOrder
    }
    /** Sets a number from 0 to `max`. */
    'pages/page/suborder/components/counter': { value?: string; max?: string }
    /** The materials in an order's quotation. */
    'pages/page/suborder/components/materialList': { projectNo: string; networkNo: string; taskNo: string }
    'pages/page/suborder/list/evaluationCode': {
      workOrderCode: string
      orderCode: string
      /** "true": opened from an order that is already finished, so the user returns to it. */
      again?: string
    }
  }
}
