import { endpoint } from './endpoint'
import { MOBILE_URL, PHONE_URL, SERVER_URL } from './env'
import type {
  DeliveryNote,
  InventoryProduct,
  KnownSerial,
  ManualProduct,
  MaterialDetail,
  NewOrderSerial,
  NewProductProblem,
  OrderSerial,
  PhotoOfProduct,
  ProductProblem,
  RegisteredProduct,
  ScannedProduct,
  SiteSerial,
} from './records/product'
import type { NewQuantity, QuantityList, QuotedSolution } from './records/quantity'

type SiteQuery = { networkNo: string; keyword: string; demandNo: string }

/** Record or list the product serial numbers of an order */
export const orderserialnumber = endpoint<
  OrderSerial[] | Record<string, OrderSerial> | null,
  { orderCode: string } | NewOrderSerial
>('GET', PHONE_URL + '/order/serial-number', 'status')
/** Product (name, model) of a scanned serial number */
export const serialNumPro = endpoint<KnownSerial, { serialNumber: string }>(
  'GET',
  MOBILE_URL + '/order/check/product-serialnum',
  'status',
)
/** Check a scanned serial number (`isValid`, product name and model) */
export const newserialnum = endpoint<
  { isValid: boolean; productName: string; productModel: string },
  { serialNumber: string; orderCode: string }
>('GET', PHONE_URL + '/order/check/serial-number', 'status')
/** Add a scanned serial number */
export const serialNumberAdd = endpoint<unknown, NewOrderSerial>(
  'POST',
  MOBILE_URL + '/order/serial-number',
  'status',
)
/** Check a product serial number (`valided`, product name and model) */
export const verifyProductSapRepeat = endpoint<KnownSerial, { serialNumber: string }>(
  'GET',
  MOBILE_URL + '/order/check/product-serialnum',
  'status',
)
/** Problem feedback of an order */
export const problemList = endpoint<
  ProductProblem[] | null,
  { orderCode: string } | { workOrderCode: string }
>('GET', MOBILE_URL + '/product-problem/feedback/detail', 'status')
/** Submit a product problem feedback */
export const problemSubmit = endpoint<unknown, NewProductProblem>(
  'POST',
  MOBILE_URL + '/product-problem/feedback',
  'status',
)
/** Product inventory of a project network (`networkNo`) */
export const getInventory = endpoint<{ list?: InventoryProduct[] }, { networkNo: string }>(
  'POST',
  MOBILE_URL + '/scanning-verification/productunm-get-inventory',
  'status',
)
/** Whether every product of a network is written off (`data` "未全部核销" when not) */
export const verScanWriteOff = endpoint<string, { networkNo: string }>(
  'POST',
  MOBILE_URL + '/scanning-verification/veaify-write-off',
  'status',
)
/** Logistics of a product with its history */
export const getLogisticInfo = endpoint<DeliveryNote, { searchId: string }>(
  'GET',
  MOBILE_URL + '/scanning-verification/getlogisticinfo',
  'status',
)
/** Service tasks and work quantities of an order */
export const getServiceTaskList = endpoint<QuantityList, { orderCode: string }>(
  'GET',
  MOBILE_URL + '/order/service-task-details',
  'status',
)
/** Save the work quantities */
export const serviceTaskEdit = endpoint<unknown, NewQuantity[]>(
  'POST',
  MOBILE_URL + '/order/service-task-edit-list',
  'status',
)
/** Product list of an order */
export const getInventoryNew = endpoint<InventoryProduct[] | null, SiteQuery>(
  'GET',
  MOBILE_URL + '/scan/productList',
  'status',
)
/** Add or change a product by hand */
export const manualCreate = endpoint<unknown, ManualProduct>(
  'POST',
  MOBILE_URL + '/scan/manualCreate',
  'status',
)
/** Check scanned serial numbers */
export const checkSerialNum = endpoint<ScannedProduct | null, SiteSerial>(
  'POST',
  MOBILE_URL + '/scan/checkSerialNum',
  'status',
)
/** Bind product photos to the scanned products */
export const bindPhotos = endpoint<unknown, PhotoOfProduct>('GET', MOBILE_URL + '/scan/bindPhotos', 'status')
/** Products entered by hand */
export const getManualList = endpoint<RegisteredProduct[] | null, SiteQuery>(
  'GET',
  MOBILE_URL + '/scan/manualList',
  'status',
)
/** Product detail */
export const getProductDetail = endpoint<
  MaterialDetail,
  { productName: string; productModel: string; networkNo: string; materialCode: string }
>('POST', MOBILE_URL + '/scan/productDetail', 'status')
/** Whether the work quantities may be submitted */
export const getSubmitLimit = endpoint<boolean, { orderCode: string } | { workOrderCode: string }>(
  'GET',
  SERVER_URL + '/order-work/sop-feedback/getWorkListState',
  'status',
)
/** Work quantities as the project manager sees them */
export const newTaskDetails = endpoint<QuantityList, { orderCode: string }>(
  'GET',
  MOBILE_URL + '/order/newTaskDetails',
  'code',
)
/** Quotation items of a network (`quoteSolutionItems`) */
export const quoteItemList = endpoint<
  { quoteSolutionItems: QuotedSolution[] | null } | null,
  { networkNo: string }
>('GET', MOBILE_URL + '/order/quote-item-list', 'status')
