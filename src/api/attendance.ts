import { endpoint } from './endpoint'
import { MOBILE_URL, PHONE_URL } from './env'
import type { PersonStatistics, PlaceReport, SignIn, SignLog, SignOut } from './records/attendance'
import type { LogDetail, LogItem, LogTemplate, NewLog } from './records/log'
import type { Rows } from './records/page'

/** Sign records of an order by day or period */
export const newsignLog = endpoint<
  SignLog,
  { orderCode: string; engineerId: string[]; signDate?: string; startTime?: string; endTime?: string }
>('POST', PHONE_URL + '/phone-app/get-sign-statistics', 'status')
/** Sign state of each team member */
export const getPersonStatistics = endpoint<PersonStatistics, { orderCode: string; workOrderCode: string }>(
  'GET',
  MOBILE_URL + '/supplier-temp/getPersonStatistics',
  'code',
)
/** Sign in to a service order */
export const subOrderSignIn = endpoint<unknown, SignIn>('POST', MOBILE_URL + '/sign/signIn', 'status')
/** Sign out of a work order */
export const signOut = endpoint<unknown, SignOut>('POST', PHONE_URL + '/phone-app/signOut', 'status')
/** Page of an order's construction logs */
export const orderCodeWorkLogList = endpoint<
  Rows<LogItem>,
  { pageNum: number; pageSize: number; orderCode?: string; workOrderCode?: string; demandNo: string }
>('POST', MOBILE_URL + '/order/tOrderCodeWorkLog/pageList', 'code')
/** Daily-log template by type */
export const getTemplateByType = endpoint<
  LogTemplate,
  { projectNo: string; taskType: string; chainParkFlag: number }
>('GET', MOBILE_URL + '/order/tWorkLogTemplate/getTemplateByType', 'code')
/** Add a daily log */
export const addCustomWorkLog = endpoint<string, NewLog>(
  'POST',
  MOBILE_URL + '/order/addCustomWorkLog',
  'code',
)
/** Daily-log detail */
export const tOrderCodeWorkLogDetail = endpoint<LogDetail, { id: string }>(
  'GET',
  MOBILE_URL + '/order/tOrderCodeWorkLog/detail',
  'code',
)
/** Whether signing out now is abnormal (`data` true: the screen warns first) */
export const signOutCheck = endpoint<boolean, { workOrderCode: string }>(
  'GET',
  MOBILE_URL + '/sign/signOutCheck',
  'status',
)
/** Report that the site address is wrong */
export const updateNetworkAddressInfo = endpoint<unknown, PlaceReport>(
  'POST',
  MOBILE_URL + '/workorder/sendAddressError',
  'status',
)
