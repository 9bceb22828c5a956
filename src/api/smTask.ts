import { endpoint } from './endpoint'
import * as signKeys from './registry/sign'

/** Sign records of an order by day or period */
export const newsignLog = /* @__PURE__ */ endpoint('POST', signKeys.newsignLog, 'status')
/** Sign state of each team member */
export const getPersonStatistics = /* @__PURE__ */ endpoint('GET', signKeys.getPersonStatistics, 'code')
/** Sign in to a service order */
export const subOrderSignIn = /* @__PURE__ */ endpoint('POST', signKeys.subOrderSignIn, 'status')
