import type { Pages } from '@/platform/pages'
import type { OrderKeys } from './events'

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
    'pages/page/suborder/list/evaluationCode': { workOrderCode: string; orderCode: string }
  }
}

export default {
  'pages/page/suborder/list/index': () => import('./pages/WorkOrderTab.vue'),
  'pages/page/suborder/list/newIndex': () => import('./pages/WorkOrderManagement.vue'),
  'pages/page/suborder/list/serviceDetails': () => import('./pages/WorkOrderDetail.vue'),
  'pages/page/suborder/list/evaluationCode': () => import('./pages/EvaluationCode.vue'),
} satisfies Pages
