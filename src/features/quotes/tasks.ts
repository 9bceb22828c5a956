/*
 * Opens the quotation of an order, from its price task or from a tool of the order. Both ways end
 * in `openQuotation`, which does nothing unless the order requires a supplier's quotation;
 * otherwise it chooses the page by the version on the task's card and passes on the order's codes.
 */
import { isOfProject } from '@/api/records/order'
import { ORDER, RUNNING } from '@/api/records/states'
import { KIND, type TaskCard } from '@/api/records/sop'
import type { OrderTool, ShownOrder, TaskPages } from '@/features/order'
import { open } from '@/platform/pages'

/** A quotation is read-only once the result was submitted, and during a rectification. */
function canOperate({ of, stateName, dataModel }: ShownOrder): boolean {
  const state = of === 'work' ? dataModel!.wtpOrderState : dataModel!.orderStatus
  // An order without a state counts as open. A work order must also not be named 已完成, whatever its
  // state.
  const isOpen = !state || (RUNNING.includes(state) && state !== ORDER.rectifying)
  return isOpen && (of === 'service' || stateName !== '已完成')
}

function openQuotation(order: ShownOrder, card: TaskCard): void {
  const record = order.dataModel!
  if (record.mustSupplierQuote !== '1') return
  const { orderCode: taskNo, projectName, projectCode: projectNo, supplierQuoteNo: quoteNo } = record
  const quotation = { taskNo, projectName, projectNo, quoteNo, canOperate: canOperate(order) }
  // Any value but "2", also a missing one, leads to the first version.
  if (card.mustSupplierQuoteVersion !== '2')
    return void open('pages/page/suborder/projectQuotation/projectQuotation', quotation)
  open('pages/page/suborder/projectQuotation/projectQuotationNew', {
    ...quotation,
    projectQuotationMode: card.projectQuotationMode,
    projectQuoted: card.projectQuoted,
    supplierQuoteSolutions: card.supplierQuoteSolutions ?? [],
  })
}

export default { [KIND.price]: { work: openQuotation, service: openQuotation } } satisfies TaskPages

const cardOf = ({ taskDetailedArray }: ShownOrder) =>
  taskDetailedArray.find(({ taskType }) => taskType === KIND.price)

export const tools: OrderTool[] = [
  {
    name: '项目报价',
    icon: 'quote',
    offered: (order) =>
      isOfProject(order.businessCategoryCode) &&
      order.dataModel?.mustSupplierQuote === '1' &&
      !!cardOf(order),
    // `offered` requires the card, hence the `!`.
    open: (order) => openQuotation(order, cardOf(order)!),
  },
]
