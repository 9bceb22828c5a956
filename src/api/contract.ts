import { endpoint } from './endpoint'
import * as contractKeys from './registry/contract'

/** Contracts waiting for a seal */
export const contractList = /* @__PURE__ */ endpoint('POST', contractKeys.contractList, 'status')
/** The address of the signing page */
export const electronicSign = /* @__PURE__ */ endpoint('POST', contractKeys.electronicSign, 'status')
