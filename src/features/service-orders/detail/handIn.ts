import { PROVIDER_PORTAL } from '@/api/env'
import { checkItem } from '@/api/workorders'
import type { CheckItem } from '@/api/records/order'
import { KIND, type TaskCard } from '@/api/records/sop'
import { pageOf, productsReceived } from '@/features/order'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session, UserRole } from '@/session'
import type { OpenServiceOrder } from './order'

const WORDS: Partial<Record<CheckItem['id'], string>> = {
  ITEM_CHECK: '验收资料未完成，请提交资料后提交反馈',
  ITEM_WORK: '工量反馈未完成，请反馈后提交反馈',
  ITEM_SCAN: '产品登记未完成，请先完成产品登记后提交反馈',
}

/**
 * "反馈提交": checks what is still missing and leads to the page for it, one thing at a time. If nothing is missing, it
 * opens the form for the result.
 */
export async function handIn(order: OpenServiceOrder): Promise<void> {
  const record = order.dataModel!
  const { businessCategoryCode } = order
  const { networkNo } = record
  if (order.firstTaskName === '安装' && !(await productsReceived({ businessCategoryCode, networkNo }))) {
    const { confirm, left } = await confirmBox({
      title: '提醒',
      content: '产品收货待完成，是否确认提交？',
      cancelText: '去产品登记',
      confirmText: '继续提交',
    })
    if (confirm) return writeResult(order)
    if (!left) openTask(order, KIND.scan)
    return
  }
  if (order.firstTaskName === '支持' && order.taskProgress !== 100)
    return showOnlyText('服务单未完成，请检查任务清单')

  const { ok, data } = await withLoading('校验中', () => checkItem({ orderCode: order.orderCode }))
  if (!ok) return
  const open = data?.items?.find((item) => item.required && !item.completed)
  if (!open) return writeResult(order)
  if (open.id === 'ITEM_CHECK' && record.orderServiceTypeVO?.taskName === '支持') {
    // Support orders have no sign-in, so their tasks are open without one.
    order.isSigned = true
    return openTask(order, KIND.accept)
  }
  return askFor(order, open)
}

async function askFor(order: OpenServiceOrder, { id, name, message }: CheckItem): Promise<void> {
  const region = session.roleKind === UserRole.SERVICE_PROVIDER_REGION_ADMIN
  if (id === 'ITEM_WORK' && region) {
    const content = message || '工量反馈未完成，请联系管理员反馈后提交'
    await confirmBox({ title: '提醒', content, confirmText: '我知道了', showCancel: false })
    return
  }
  const content = message || WORDS[id]
  if (!content) return showOnlyText(`${name}未完成`)
  const { confirm } = await confirmBox({ title: '提醒', content, confirmText: '确认' })
  // If the server sends its own message, only the acceptance files can be completed here.
  if (!confirm || (message && id !== 'ITEM_CHECK')) return
  if (id === 'ITEM_CHECK') openTask(order, KIND.accept)
  else if (id === 'ITEM_SCAN') openTask(order, KIND.scan)
  else if (session.roleCode === REGIONAL_QUANTITIES)
    open('pages/page/suborder/serviceManagement/regionalWorkFeedback', { orderCode: order.orderCode })
  else openTask(order, KIND.workList)
}

/** People with this role enter quantities on a page without prices. */
const REGIONAL_QUANTITIES = 'PSOT-000760'

const openTask = (order: OpenServiceOrder, taskType: string) =>
  void pageOf(taskType).service?.(order, { taskType } as TaskCard)

/** Opens the form for the result. Some orders require files that can only be uploaded on a computer. */
async function writeResult(order: OpenServiceOrder): Promise<void> {
  const { id, networkNo, supplierQuoteNo, mobileServiceOutcomeRequired, serviceOutcomeComplete } =
    order.dataModel!
  if (mobileServiceOutcomeRequired) {
    const todo = serviceOutcomeComplete ? '如需修改请至电脑端进行操作。' : '请至电脑端进行成果物上传。'
    await confirmBox({
      title: '提醒',
      content: `该订单要求上传现场服务成果物, ${todo} ${PROVIDER_PORTAL}`.trim(),
      confirmText: serviceOutcomeComplete ? '提交' : '知道了',
      showCancel: false,
    })
    if (!serviceOutcomeComplete) return
  }
  open('pages/page/suborder/serviceManagement/feedBackInfo', {
    id,
    orderCode: order.orderCode,
    businessCategoryCode: order.businessCategoryCode,
    networkNo,
    supplierQuoteNo,
    returned: order.returned,
  })
}
