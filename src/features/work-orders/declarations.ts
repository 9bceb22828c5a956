import type { WorkOrderDetail } from '@/api/records/workOrder'
import type { OrderKeys } from '@/features/order'

/** What the badge says of the order, and who its bearer is there by the customer's wish. */
export interface BadgeOrder {
  projectName: string
  networkName: string
  identity: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The order whose badge shall be shown, to the badge page just opened. */
    cardModel: WorkOrderDetail | Record<string, never>
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/suborder/list/serviceDetails': OrderKeys & {
      /** "1": back from the registration of spare parts. */
      goBackFrom?: string
      /** The tab to begin with, "0" to "3". */
      currentType?: string
      /** Any text: an order under way stays on that tab. */
      from?: string
    }
    /** `disposeState`: the state to begin with. */
    'pages/page/suborder/list/newIndex': { disposeState?: string }
    /** The badge; which order it is for, the opener tells by `cardModel`. */
    'pages/page/suborder/list/card': {
      /** What he told, for a reload. */
      about?: BadgeOrder
    }
    /** A number in steps, from 0 to `max`. */
    'pages/page/suborder/components/counter': { value?: string; max?: string }
    /** The materials of an order's quotation. */
    'pages/page/suborder/components/materialList': { projectNo: string; networkNo: string; taskNo: string }
    'pages/page/suborder/list/evaluationCode': {
      workOrderCode: string
      orderCode: string
      /** "true": from an order that was done before, to which he returns. */
      again?: string
    }
  }
}
