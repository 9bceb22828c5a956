/** The check before the end of a work order: what is still to do, with the way to its page. */
import { isOfProject } from '@/api/records/order'
import { isShouldCheck } from '@/api/orders'
import { workorder } from '@/api/workorders'
import type { CheckItem, OnlineAcceptance } from '@/api/records/order'
import type { WorkOrderDetail } from '@/api/records/workOrder'
import { confirmBox, withLoading, showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { session } from '@/session'
import { productsReceived } from './products'
import { openTool, toolOrder } from './tools'

export interface Ending {
  record: WorkOrderDetail
  /** The keys of the work order, as its page was opened with them. */
  id: string
  businessCategoryCode: string
}

/**
 * Checks what is still to do before a work order can end. For the first thing it finds, it offers the way to its page.
 * Answers true when nothing is left.
 */
export async function nothingLeft(
  ending: Ending,
  tellOfAcceptance: (check: OnlineAcceptance) => Promise<unknown>,
): Promise<boolean> {
  const { workOrderCode, networkNo } = ending.record
  const checks = await withLoading('校验中', () => workorder({ workOrderCode }))
  if (!checks.ok) return false
  const undone = (checks.data?.items ?? []).filter(({ completed }) => !completed)
  const products = undone.find(({ id }) => id === 'ITEM_SCAN')
  const first = undone.find((item) => item.required && item !== products)
  if (first) return stop(ending, first)

  const online = await withLoading('校验中', () => isShouldCheck({ workOrderCode }))
  if (!online.ok) return false
  if (online.data?.shouldCheck) {
    await tellOfAcceptance(online.data)
    return false
  }

  if (products?.required) return stop(ending, products)
  const { businessCategoryCode } = ending
  const open = products && isOfProject(ending.businessCategoryCode)
  if (!open && (await productsReceived({ businessCategoryCode, networkNo }))) return true
  const { confirm, left } = await confirmBox({
    title: '提醒',
    content: WORDS.ITEM_SCAN,
    cancelText: '继续提交',
    confirmText: '去收货',
  })
  if (confirm) openProducts(ending)
  return !confirm && !left
}

const WORDS: Partial<Record<CheckItem['id'], string>> = {
  ITEM_PROBLEM: '当前工单需要进行问题反馈，是否进行反馈？',
  ITEM_WORK: '当前工单需要进行工量反馈，是否进行反馈？',
  ITEM_SCAN: '产品收货待完成，是否去产品登记？',
}

async function stop(ending: Ending, { id, name }: CheckItem): Promise<false> {
  const content = WORDS[id]
  // Temporary engineers don't enter quantities.
  if (id === 'ITEM_WORK' && String(session.user.isTemporary) === '1') {
    const contact = '工量反馈未完成，请联系管理员反馈后提交'
    await confirmBox({ title: '提醒', content: contact, confirmText: '我知道了', showCancel: false })
  } else if (!content) showOnlyText(`${name}未完成`)
  else if ((await confirmBox({ title: '提醒', content, confirmText: '确认' })).confirm) PAGES[id]!(ending)
  return false
}

const PAGES: Partial<Record<CheckItem['id'], (ending: Ending) => unknown>> = {
  ITEM_PROBLEM: (ending) => openTool('服务问题反馈', toolOrder(ending.record, ending)),
  ITEM_WORK: ({ record: { orderCode } }) =>
    open('pages/page/suborder/list/serviceWorkfeedback1', { orderCode, btnShow: true }),
  ITEM_SCAN: openProducts,
}

function openProducts({ record: { networkNo, orderCode }, businessCategoryCode }: Ending) {
  open('pages/page/suborder/serviceManagement/productList', {
    networkNo,
    source: 'serviceOrder',
    businessCategoryCode,
    orderCode,
  })
}
