import type { FeatureHooks } from '@/session'
import { fetchesAhead } from '@/session/ahead'

export default {
  pages: {
    // Engineers open these first of all, on their first day maybe over a bad line: so their parts come with them.
    'pages/page/suborder/list/index': async () => {
      const parts = import('@/features/order').then(({ OrderList, OrderListItem }) =>
        Promise.all([OrderList.fetch(), OrderListItem.fetch()]),
      )
      const [page] = await Promise.all([import('./pages/WorkOrderTab.vue'), parts])
      return page
    },
    'pages/page/suborder/list/serviceDetails': async () => {
      const parts = import('@/features/order').then(({ OrderHead, ServiceInfoCard }) =>
        Promise.all([OrderHead.fetch(), ServiceInfoCard.fetch()]),
      )
      const [page] = await Promise.all([import('./pages/WorkOrderDetail.vue'), parts])
      return page
    },
  },
  ...fetchesAhead(async (changed) => (await import('./ahead')).fetchOrders(changed)),
} satisfies FeatureHooks
