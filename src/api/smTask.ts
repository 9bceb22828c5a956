import { endpoint } from './endpoint'
import type { PersonStatistics, SignIn, SignLog } from './records/attendance'
import * as signKeys from './registry/sign'

/** Sign records of an order by day or period */
export const newsignLog = /* @__PURE__ */ endpoint<
  SignLog,
  { orderCode: string; engineerId: string[]; signDate?: string; startTime?: string; endTime?: string }
>('POST', signKeys.newsignLog, 'status')
/** Sign state of each team member */
export const getPersonStatistics = /* @__PURE__ */ endpoint<
  PersonStatistics,
  { orderCode: string; workOrderCode: string }
>('GET', signKeys.getPersonStatistics, 'code')
/** Sign in to a service order */
export const subOrderSignIn = /* @__PURE__ */ endpoint<unknown, SignIn>(
  'POST',
  signKeys.subOrderSignIn,
  'status',
)
