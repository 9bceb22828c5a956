import { orderProductDetail, orderProjectDetail, orderSellDetail } from '@/api/orders'
import { BUSINESS } from '@/api/records/order'

const DETAILS: Record<string, typeof orderProjectDetail> = {
  [BUSINESS.product]: orderProductDetail,
  [BUSINESS.sale]: orderSellDetail,
}

/** Loads the record of a service order; the endpoint depends on the business category. */
export const loadDetail = (businessCategoryCode: string, orderCode: string) =>
  (DETAILS[businessCategoryCode] ?? orderProjectDetail)({ orderCode }, { quiet: true })
