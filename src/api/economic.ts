import { endpoint } from './endpoint'
import * as economicKeys from './registry/economic'

/** The service provider's data board */
export const getDataBoardDetail = /* @__PURE__ */ endpoint('POST', economicKeys.dataBoardDetail, 'success')
/** Excel export */
export const exportExcel = /* @__PURE__ */ endpoint('POST', economicKeys.exportExcel, 'code')
/** The exported files */
export const exportExcelLog = /* @__PURE__ */ endpoint('POST', economicKeys.exportExcelLog, 'code')
