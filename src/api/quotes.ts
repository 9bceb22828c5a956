import { endpoint } from './endpoint'
import { SERVER_URL } from './env'
import type {
  AskedPool,
  AskedQuotas,
  OfQuotation,
  PlainQuotation,
  PricedQuota,
  QuotaPool,
  QuotationSaved,
  QuotedDistrict,
  SavedPlainQuotation,
  SavedSolutionQuotation,
  SolutionQuotation,
  SolutionQuote,
} from './records/quote'

/** Configuration sub-lists (brands and others) */
export const getSublistByKey = endpoint<PricedQuota[], AskedQuotas>(
  'POST',
  SERVER_URL + '/order-check/serviceOrder/quote/config/list/sub',
  'status',
)
/** Provinces and cities of a quotation */
export const getProvinceOrCity = endpoint<QuotedDistrict[], { provinceName: string }>(
  'GET',
  SERVER_URL + '/order-check/serviceOrder/quote/district/search',
  'status',
)
/** Quotation detail, first version; null where the order has none yet */
export const quotaOrderDetail = endpoint<PlainQuotation | null, OfQuotation>(
  'GET',
  SERVER_URL + '/order-check/serviceOrder/quote/detail',
  'status',
)
/** Create a quotation, first version */
export const createAuotaOrder = endpoint<QuotationSaved, SavedPlainQuotation>(
  'POST',
  SERVER_URL + '/order-check/serviceOrder/quote/create',
  'status',
)
/** Change a quotation, first version */
export const updateQuotaOrder = endpoint<QuotationSaved, SavedPlainQuotation>(
  'POST',
  SERVER_URL + '/order-check/serviceOrder/quote/update',
  'status',
)
/** Quotation detail, second version; null where the order has none yet */
export const quotaOrderDetailV2 = endpoint<SolutionQuotation | null, OfQuotation & { from: 'app' }>(
  'GET',
  SERVER_URL + '/order-check/wtp/serviceOrder/quote/detailV2',
  'status',
)
/** Create a quotation, second version */
export const createAuotaOrderV2 = endpoint<QuotationSaved, SavedSolutionQuotation>(
  'POST',
  SERVER_URL + '/order-check/wtp/serviceOrder/quote/createV2',
  'status',
)
/** Change a quotation, second version */
export const updateQuotaOrderV2 = endpoint<QuotationSaved, SavedSolutionQuotation>(
  'POST',
  SERVER_URL + '/order-check/wtp/serviceOrder/quote/updateV2',
  'status',
)
/** Quotation lists of the scene solutions */
export const sceneSolutionQuote = endpoint<
  SolutionQuote[],
  { projectSceneId: string; projectSolutionIds: string }
>('POST', SERVER_URL + '/order-check/quote/main/sceneSolutionQuote', 'code')
/** Search the provider's quota pool */
export const searchSupplierQuoteQuotaPool = endpoint<QuotaPool, AskedPool>(
  'POST',
  SERVER_URL + '/order-check/quote/main/searchSupplierQuoteQuotaPool',
  'code',
)
