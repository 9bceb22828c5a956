/*
 * Maps four kinds of task in an order to the functions that open them. `work` and `service`
 * receive the shown order and open a page for it, or only show a text. `desk` doesn't navigate:
 * its `given` picks fields of the same order into `extra`, next to a title.
 */
import { ORDER } from '@/api/records/states'
import { KIND } from '@/api/records/sop'
import { openRectification, openSteps, type ShownOrder, type TaskPages } from '@/features/order'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { fetchDebugging } from './debugging'

const openDebugging = ({ orderCode }: ShownOrder) =>
  open('pages/page/suborder/debugToolsPage/debugToolsPage', { orderCode })

export default {
  [KIND.before]: {
    work: (order) => openSteps(order, KIND.before),
    service: (order) => openSteps(order, KIND.before),
  },
  [KIND.rectify]: {
    work: (order) => openRectification(order),
    // The `!` is gone at run time, so an order without `dataModel` throws here before the page
    // opens.
    service: ({ orderCode, canEdit, running, dataModel }) =>
      open('pages/page/suborder/serviceManagement/rectification/recitifyDataNew', {
        fromPage: 'service',
        orderCode,
        canEdit,
        runs: running,
        sopVideoFeedback: dataModel!.sopVideoFeedback,
      }),
    desk: {
      title: '整改项',
      given: ({ orderCode, businessCategoryCode, workOrderCode, st, operatorId, id, networkNo }) => ({
        extra: {
          orderCode,
          businessCategoryCode,
          disabled: false,
          workOrderCode,
          step: st,
          operatorId,
          id,
          networkNo,
        },
      }),
    },
  },
  [KIND.debug]: {
    work: openDebugging,
    service: openDebugging,
    ahead: ({ orderCode }) => fetchDebugging(orderCode),
    desk: { title: '设备调试', given: ({ orderCode }) => ({ extra: { orderCode } }) },
  },
  [KIND.process]: {
    work: () => showOnlyText('过程资料由服务商在服务单中提交'),
    // The third argument is true only while the order's status is `toFeedback`; a missing
    // `dataModel` throws here, too.
    service: (order) => openSteps(order, KIND.process, order.dataModel!.orderStatus === ORDER.toFeedback),
  },
} satisfies TaskPages
