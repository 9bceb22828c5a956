import { endpoint } from './endpoint'
import { BASE_URL } from './env'
import type {
  AskedMaterials,
  AskedTasks,
  AskedWarehouses,
  AskedWarehouseTasks,
  CollectedDevice,
  CollectionToApprove,
  CollectionVerdict,
  Dispatched,
  MaterialCollection,
  MaterialTask,
  MaterialTransfer,
  ProductGroup,
  Received,
  StockTake,
  StockTakeFeedback,
  SubmittedCollection,
  WarehouseSummary,
} from './records/material'
import type { Rows } from './records/page'
import type { SiteSerial } from './records/product'
import type { MaterialCounts } from './records/workbench'

/** Material task counts and the warehouse-manager flag */
export const getAppTaskCount = endpoint<MaterialCounts, { engineerId: string }>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppTaskCount',
  'code',
)
/** Material use records */
export const getAppNormalList = endpoint<Rows<MaterialTask>, AskedTasks>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppNormalList',
  'code',
)
/** Collections to approve */
export const getAppCollectionList = endpoint<Rows<CollectionToApprove>, AskedMaterials>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppCollectionList',
  'code',
)
/** Warehouse records */
export const getAppWarehouseList = endpoint<Rows<WarehouseSummary>, AskedWarehouses>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppWarehouseList',
  'code',
)
/** One stock-take */
export const getAppInventoryInfo = endpoint<StockTake, { feedbackId: string }>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppInventoryInfo',
  'code',
)
/** The manager's stock-take feedback */
export const submitManagerFeedback = endpoint<unknown, StockTakeFeedback>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitManagerFeedback',
  'code',
)
/** One collection */
export const getAppCollectionInfo = endpoint<MaterialCollection, { collectionId: string }>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppCollectionInfo',
  'code',
)
/** Submit a collection */
export const submitCollection = endpoint<unknown, SubmittedCollection>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitCollection',
  'code',
)
/** The warehouse manager's tasks */
export const getWarehouseManagerTaskList = endpoint<Rows<MaterialTask>, AskedWarehouseTasks>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getWarehouseManagerTaskList',
  'code',
)
/** Submit a transfer out or in */
export const submitAllocation = endpoint<unknown, Dispatched | Received>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitAllocation',
  'code',
)
/** One transfer */
export const getAppAllocationInfo = endpoint<MaterialTransfer, { allocationId: string; isOut: 0 | 1 }>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppAllocationInfo',
  'code',
)
/** Approve a collection */
export const collectionApproval = endpoint<unknown, CollectionVerdict>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/collectionApproval',
  'code',
)
/** Products waiting for collection */
export const getWaitCollectionProductList = endpoint<ProductGroup[], { collectionId: string }>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getWaitCollectionProductList',
  'code',
)
/** Check a scanned serial number of a collection */
export const collectionCheckSerialNum = endpoint<
  CollectedDevice | null,
  SiteSerial & { collectionId: string }
>('POST', BASE_URL + '/mobile-phone-app/mobile/scan/collectionCheckSerialNum', 'status')
