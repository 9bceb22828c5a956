import { endpoint } from './endpoint'
import { BASE_URL } from './env'
import type { ScannedProduct, SiteSerial } from './records/product'
import type { MaterialCounts } from './records/workbench'

/** Material task counts and the warehouse-manager flag */
export const getAppTaskCount = endpoint<MaterialCounts, { engineerId: string }>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppTaskCount',
  'code',
)
/** Material use records */
export const getAppNormalList = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppNormalList',
  'code',
)
/** Collections to approve */
export const getAppCollectionList = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppCollectionList',
  'code',
)
/** Warehouse records */
export const getAppWarehouseList = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppWarehouseList',
  'code',
)
/** One stock-take */
export const getAppInventoryInfo = endpoint(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppInventoryInfo',
  'code',
)
/** The manager's stock-take feedback */
export const submitManagerFeedback = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitManagerFeedback',
  'code',
)
/** One collection */
export const getAppCollectionInfo = endpoint(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppCollectionInfo',
  'code',
)
/** Submit a collection */
export const submitCollection = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitCollection',
  'code',
)
/** The warehouse manager's tasks */
export const getWarehouseManagerTaskList = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getWarehouseManagerTaskList',
  'code',
)
/** Submit a transfer out or in */
export const submitAllocation = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitAllocation',
  'code',
)
/** One transfer */
export const getAppAllocationInfo = endpoint(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppAllocationInfo',
  'code',
)
/** Approve a collection */
export const collectionApproval = endpoint(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/collectionApproval',
  'code',
)
/** Products waiting for collection */
export const getWaitCollectionProductList = endpoint(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getWaitCollectionProductList',
  'code',
)
/** Check a scanned serial number of a collection */
export const collectionCheckSerialNum = endpoint<
  ScannedProduct | null,
  SiteSerial & { collectionId: string }
>('POST', BASE_URL + '/mobile-phone-app/mobile/scan/collectionCheckSerialNum', 'status')
