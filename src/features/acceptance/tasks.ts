/*
 * Tells the order feature what an acceptance task does: which page opens for the work or the
 * service, what is fetched ahead, and which screen the desk shows with which parameters. The
 * handlers only pass on fields of the order they are given and keep no state.
 */
import { KIND } from '@/api/records/sop'
import type { TaskPages } from '@/features/order'
import { lazyComponent } from '@/lib/lazyComponent'
import { open } from '@/platform/pages'

export default {
  [KIND.accept]: {
    work(order) {
      // `dataModel` must be loaded by now; without it this destructuring throws and no page opens.
      const { orderCode, networkNo, projectCode, workStatus, taskType, qualityInspection } = order.dataModel!
      const { workOrderCode, businessCategoryCode, operatorId, id } = order
      const { ishowExitFlag, isSigned, hasSignList, isLeaveQualityTrigger } = order
      open('pages/page/suborder/list/acceptanceData', {
        orderCode,
        workOrderCode,
        networkNo,
        businessCategoryCode,
        projectCode,
        workStatus,
        operatorId,
        id,
        ishowExitFlag,
        isSigned,
        hasSignList,
        isLeaveQualityTrigger,
        taskType,
        qualityInspection,
      })
    },
    service: ({ orderCode, btnShow, canEdit, dataModel }) =>
      open('pages/page/suborder/serviceManagement/acceptance', {
        orderCode,
        btnShow,
        canEdit,
        taskType: dataModel!.taskType,
      }),
    // A failed fetch resolves to undefined, so the caller sees no rejection from it.
    ahead: async ({ orderCode, workOrderCode }) =>
      (await import('./data')).fetchAcceptance({ orderCode, workOrderCode }).catch(() => {}),
    desk: {
      title: '现场确认单',
      screen: lazyComponent(() => import('./parts/AcceptanceScreen.vue')),
      // The first four names are taken out so that `desk` holds only the rest. `isSigned` follows
      // the spread and so overrides a value from there; `qualityInspection` becomes a boolean,
      // true only for the text "true".
      given: ({ qualityInspection, btnShow: _shown, demandNo: _demand, st: _step, ...desk }) => ({
        extraParams: { ...desk, isSigned: true, qualityInspection: qualityInspection === 'true' },
      }),
    },
  },
} satisfies TaskPages
