import { endpoint } from './endpoint'
import type { ScannedProduct, SiteSerial } from './records/product'
import type { MaterialCounts } from './records/workbench'
import * as materialsKeys from './registry/materials'

/** Material task counts and the warehouse-manager flag */
export const getAppTaskCount = /* @__PURE__ */ endpoint<MaterialCounts, { engineerId: string }>(
  'GET',
  materialsKeys.getAppTaskCount,
  'code',
)
/** Material use records */
export const getAppNormalList = /* @__PURE__ */ endpoint('POST', materialsKeys.getAppNormalList, 'code')
/** Collections to approve */
export const getAppCollectionList = /* @__PURE__ */ endpoint(
  'POST',
  materialsKeys.getAppCollectionList,
  'code',
)
/** Warehouse records */
export const getAppWarehouseList = /* @__PURE__ */ endpoint('POST', materialsKeys.getAppWarehouseList, 'code')
/** One stock-take */
export const getAppInventoryInfo = /* @__PURE__ */ endpoint('GET', materialsKeys.getAppInventoryInfo, 'code')
/** The manager's stock-take feedback */
export const submitManagerFeedback = /* @__PURE__ */ endpoint(
  'POST',
  materialsKeys.submitManagerFeedback,
  'code',
)
/** One collection */
export const getAppCollectionInfo = /* @__PURE__ */ endpoint(
  'GET',
  materialsKeys.getAppCollectionInfo,
  'code',
)
/** Submit a collection */
export const submitCollection = /* @__PURE__ */ endpoint('POST', materialsKeys.submitCollection, 'code')
/** The warehouse manager's tasks */
export const getWarehouseManagerTaskList = /* @__PURE__ */ endpoint(
  'POST',
  materialsKeys.getWarehouseManagerTaskList,
  'code',
)
/** Submit a transfer out or in */
export const submitAllocation = /* @__PURE__ */ endpoint('POST', materialsKeys.submitAllocation, 'code')
/** One transfer */
export const getAppAllocationInfo = /* @__PURE__ */ endpoint(
  'GET',
  materialsKeys.getAppAllocationInfo,
  'code',
)
/** Approve a collection */
export const collectionApproval = /* @__PURE__ */ endpoint('POST', materialsKeys.collectionApproval, 'code')
/** Products waiting for collection */
export const getWaitCollectionProductList = /* @__PURE__ */ endpoint(
  'GET',
  materialsKeys.getWaitCollectionProductList,
  'code',
)
/** Check a scanned serial number of a collection */
export const collectionCheckSerialNum = /* @__PURE__ */ endpoint<
  ScannedProduct | null,
  SiteSerial & { collectionId: string }
>('POST', materialsKeys.collectionCheckSerialNum, 'status')
