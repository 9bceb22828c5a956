/*
 * Defines how two kinds of tasks are opened: `work` from a work order, `service` from a service
 * order, and `desk` as a lazily loaded component with the values that `given` picks from the
 * order.
 */
import { ACT_FOR_PROVIDER } from '@/lib/roles'
import { KIND } from '@/api/records/sop'
import type { ShownOrder, TaskPages } from '@/features/order'
import { lazyComponent } from '@/lib/lazyComponent'
import { open } from '@/platform/pages'
import { session } from '@/session'

const openProducts = (order: ShownOrder, source: 'order' | 'serviceOrder', more: object) => {
  // `dataModel` has to be present by now: the assertion checks nothing at runtime, and
  // destructuring a missing one throws.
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

export default {
  [KIND.scan]: {
    work: (order) =>
      openProducts(order, 'order', { btnShow: order.btnShow, workOrderCode: order.workOrderCode }),
    service: (order) => openProducts(order, 'serviceOrder', {}),
    desk: {
      title: '扫码收货',
      screen: lazyComponent(() => import('./parts/ProductStep.vue')),
      // The two screens get their values under different names: `extra` here, `fatherParams` for
      // the work list.
      given: ({ networkNo, orderCode, workOrderCode, btnShow, demandNo }) => ({
        extra: { networkNo, orderCode, workOrderCode, btnShow, demandNo },
      }),
    },
  },
  [KIND.workList]: {
    work: ({ orderCode, workOrderCode }) =>
      open('pages/page/suborder/list/serviceWorkfeedback1', { orderCode, workOrderCode }),
    // For a role outside this list the expression stops here, and no page opens.
    service: ({ orderCode }) =>
      ACT_FOR_PROVIDER.orders.includes(session.roleKind) &&
      open('pages/page/suborder/serviceManagement/serviceWorkfeedback', { orderCode }),
    desk: {
      title: '工量反馈',
      screen: lazyComponent(() => import('./parts/QuantityStep.vue')),
      given: ({ orderCode, workOrderCode }) => ({ fatherParams: { orderCode, workOrderCode } }),
    },
  },
} satisfies TaskPages
