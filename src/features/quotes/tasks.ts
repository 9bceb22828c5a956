import { ORDER, type OrderState } from '@/api/records/states'
import { KIND, type TaskCard } from '@/api/records/sop'
import type { ShownOrder, TaskPages } from '@/features/order'
import { open } from '@/platform/pages'

/** From these states on a service order's quotation only stands to be read. */
const QUOTED: OrderState[] = [
  ORDER.branchAccepts,
  ORDER.officeAccepts,
  ORDER.rectifying,
  ORDER.toSettle,
  ORDER.done,
]

function openQuotation(order: ShownOrder, card: TaskCard): void {
  const record = order.dataModel!
  if (record.mustSupplierQuote !== '1') return
  const { orderCode: taskNo, projectName, projectCode: projectNo, supplierQuoteNo: quoteNo } = record
  const quotation = { taskNo, projectName, projectNo, quoteNo }
  if (card.mustSupplierQuoteVersion !== '2')
    return void open('pages/page/suborder/projectQuotation/projectQuotation', quotation)
  open('pages/page/suborder/projectQuotation/projectQuotationNew', {
    ...quotation,
    projectQuotationMode: card.projectQuotationMode,
    projectQuoted: card.projectQuoted,
    supplierQuoteSolutions: card.supplierQuoteSolutions ?? [],
    canOperate: order.of === 'work' ? order.stateName !== '已完成' : !QUOTED.includes(record.orderStatus!),
  })
}

export default { [KIND.price]: { work: openQuotation, service: openQuotation } } satisfies TaskPages
