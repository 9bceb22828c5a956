/*
 * Defines how a task of the kind `draw` is opened: `work` leads to its page, while `service` only
 * shows a message.
 */
import { KIND } from '@/api/records/sop'
import type { TaskPages } from '@/features/order'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'

export default {
  [KIND.draw]: {
    // Needs a `dataModel`: without one, reading `collectionId` throws before the page opens.
    work: ({ dataModel, businessCategoryCode, workOrderCode }) =>
      open('pages/page/suborder/materialManage/useDetails', {
        dataId: dataModel!.collectionId,
        isWarehouse: false,
        businessCategoryCode,
        workOrderCode,
      }),
    service: () => showOnlyText('由工程师在工单中领用'),
  },
} satisfies TaskPages
