import { orderProductDetail, orderProjectDetail, orderSellDetail } from '@/api/orders'
import { BUSINESS } from '@/api/records/order'

const DETAILS: Record<string, typeof orderProjectDetail> = {
  [BUSINESS.product]: orderProductDetail,
  [BUSINESS.sale]: orderSellDetail,
}

/** A service order's record, from where orders of its business are kept. */
export const askDetail = (businessCategoryCode: string, orderCode: string) =>
  (DETAILS[businessCategoryCode] ?? orderProjectDetail)({ orderCode }, { quiet: true })
