import type { OrderFacts } from '../../../src/api/records/order'
import type { User } from '../../who'
import type { WorkOrder } from '../workorders/model'
import type { Order } from './model'

/** The user who opens an order, and his work order; `work` is missing for the detail of the service order. */
export interface Asker {
  user: User
  work?: WorkOrder
}

type Tell = (order: Order, asker: Asker) => Partial<OrderFacts>

const told = new Map<string, Tell>()

/**
 * Adds a module's fields to the details of work orders and service orders:
 *
 *   facts('quotes', (order) => ({ supplierQuoteNo: quoteOf(order)?.quoteNo ?? '' }))
 */
export function facts(module: string, tell: Tell): void {
  told.set(module, tell)
}

/** The default values of these fields. */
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
