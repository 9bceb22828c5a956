import type { OrderFacts } from '../../../src/api/records/order'
import type { User } from '../../who'
import type { WorkOrder } from '../workorders/model'
import type { Order } from './model'

/** Who looks at an order, and at which of its work orders; none in the service order's own detail. */
export interface Asker {
  user: User
  work?: WorkOrder
}

type Tell = (order: Order, asker: Asker) => Partial<OrderFacts>

const told = new Map<string, Tell>()

/**
 * What a module knows of an order. It stands in both details, the work order's and the service order's:
 *
 *   facts('quotes', (order) => ({ supplierQuoteNo: quoteOf(order)?.quoteNo ?? '' }))
 */
export function facts(module: string, tell: Tell): void {
  told.set(module, tell)
}

/** An order of which no module says more. */
const PLAIN: OrderFacts = {
  sopVideoFeedback: '',
  exitQualityInspectionState: '',
  engineerIsNoCheck: false,
  leaveQualityTriggerOrder: '',
  collectionId: '',
  mustSupplierQuote: '0',
  supplierQuoteNo: '',
  deliveryType: '1',
  secondBusinessCategoryCode: null,
  chainParkFlag: '0',
  consultTid: '',
  quoteItemImgCode: '',
  serviceItemRead: true,
  lumengProject: false,
  zkOrderType: '',
}

export const factsOf = (order: Order, asker: Asker): OrderFacts =>
  Object.assign({}, PLAIN, ...[...told.values()].map((tell) => tell(order, asker)))
