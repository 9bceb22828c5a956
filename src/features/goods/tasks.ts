import { KIND } from '@/api/records/sop'
import type { ShownOrder, TaskPages } from '@/features/order'
import { lend } from '@/lib/part'
import { open } from '@/platform/pages'
import { session, UserRole } from '@/session'

const openProducts = (order: ShownOrder, source: 'order' | 'serviceOrder', more: object) => {
  const { networkNo, demandNo } = order.dataModel!
  const { businessCategoryCode, orderCode, canEdit } = order
  open('pages/page/suborder/serviceManagement/productList', {
    networkNo,
    source,
    businessCategoryCode,
    orderCode,
    canEdit,
    demandNo,
    ...more,
  })
}

const COUNTS_WORK: string[] = [
  UserRole.SERVICE_PROVIDER_ADMIN,
  UserRole.SERVICE_PROVIDER_REGION_ADMIN,
  UserRole.WT_ARTISAN,
]

export default {
  [KIND.scan]: {
    work: (order) =>
      openProducts(order, 'order', { btnShow: order.btnShow, workOrderCode: order.workOrderCode }),
    service: (order) => openProducts(order, 'serviceOrder', {}),
    desk: {
      title: '扫码收货',
      screen: lend(() => import('./parts/ProductStep.vue')),
      given: ({ networkNo, orderCode, workOrderCode, btnShow, demandNo }) => ({
        extra: { networkNo, orderCode, workOrderCode, btnShow, demandNo },
      }),
    },
  },
  [KIND.workList]: {
    work: ({ orderCode, workOrderCode }) =>
      open('pages/page/suborder/list/serviceWorkfeedback1', { orderCode, workOrderCode }),
    service: ({ orderCode }) =>
      COUNTS_WORK.includes(session.roleKind) &&
      open('pages/page/suborder/serviceManagement/serviceWorkfeedback', { orderCode }),
    desk: {
      title: '工量反馈',
      screen: lend(() => import('./parts/QuantityStep.vue')),
      given: ({ orderCode, workOrderCode }) => ({ fatherParams: { orderCode, workOrderCode } }),
    },
  },
} satisfies TaskPages
