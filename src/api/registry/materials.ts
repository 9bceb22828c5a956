import { BASE_URL } from '../env'

export const getAppTaskCount = BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppTaskCount'
export const getAppNormalList = BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppNormalList'
export const getAppCollectionList =
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppCollectionList'
export const getAppWarehouseList = BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppWarehouseList'
export const getAppInventoryInfo = BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppInventoryInfo'
export const submitManagerFeedback =
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitManagerFeedback'
export const getAppCollectionInfo =
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppCollectionInfo'
export const submitCollection = BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitCollection'
export const getWarehouseManagerTaskList =
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getWarehouseManagerTaskList'
export const submitAllocation = BASE_URL + '/mobile-phone-app/mobile/material/appTask/submitAllocation'
export const getAppAllocationInfo =
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getAppAllocationInfo'
export const collectionApproval = BASE_URL + '/mobile-phone-app/mobile/material/appTask/collectionApproval'
export const getWaitCollectionProductList =
  BASE_URL + '/mobile-phone-app/mobile/material/appTask/getWaitCollectionProductList'
export const collectionCheckSerialNum = BASE_URL + '/mobile-phone-app/mobile/scan/collectionCheckSerialNum'
