import { endpoint } from './endpoint'
import * as onSiteKeys from './registry/onSite'

/** Service-log statistics */
export const onSitselectlognum = /* @__PURE__ */ endpoint('POST', onSiteKeys.onSitselectlognum, 'code')
/** Service logs of a day */
export const onSitselectlog = /* @__PURE__ */ endpoint('POST', onSiteKeys.onSitselectlog, 'code')
/** Add a service log */
export const onSitaddlog = /* @__PURE__ */ endpoint('POST', onSiteKeys.onSitaddlog, 'code')
/** On-site problems */
export const getAppListProblem = /* @__PURE__ */ endpoint('GET', onSiteKeys.getAppListProblem, 'code')
/** The resident engineer's data */
export const selectPersionInfo = /* @__PURE__ */ endpoint('GET', onSiteKeys.selectPersionInfo, 'code')
/** Resident task counts */
export const getTaskCount = /* @__PURE__ */ endpoint('POST', onSiteKeys.getTaskCount, 'code', { form: true })
/** Resident tasks */
export const getAppListTask = /* @__PURE__ */ endpoint('GET', onSiteKeys.getAppListTask, 'code')
/** One resident task */
export const getTaskDetail = /* @__PURE__ */ endpoint('GET', onSiteKeys.getTaskDetail, 'code')
/** Feedback on a resident task */
export const taskDetailUpdate = /* @__PURE__ */ endpoint('POST', onSiteKeys.taskDetailUpdate, 'code')
/** Performance records */
export const onSitjxList = /* @__PURE__ */ endpoint('POST', onSiteKeys.onSitjxList, 'code')
/** One performance record */
export const onSitjxDetail = /* @__PURE__ */ endpoint('POST', onSiteKeys.onSitjxDetail, 'code')
/** Attendance for the service statistics */
export const selectAttendance = /* @__PURE__ */ endpoint('POST', onSiteKeys.selectAttendance, 'code')
/** Decide on a leave application */
export const onSitleaveapprovale = /* @__PURE__ */ endpoint('POST', onSiteKeys.onSitleaveapprovale, 'code')
/** Leave records */
export const onSitaskingrecord = /* @__PURE__ */ endpoint('POST', onSiteKeys.onSitaskingrecord, 'code')
/** Products for a problem */
export const selectProducts = /* @__PURE__ */ endpoint('POST', onSiteKeys.selectProducts, 'code')
/** Create a problem */
export const saveProblem = /* @__PURE__ */ endpoint('POST', onSiteKeys.saveProblem, 'code')
/** Clock in or out */
export const onClock = /* @__PURE__ */ endpoint('POST', onSiteKeys.onClock, 'code')
/** Apply for leave */
export const addAskLeave = /* @__PURE__ */ endpoint('POST', onSiteKeys.addAskLeave, 'code')
/** One problem */
export const problemDetail = /* @__PURE__ */ endpoint('GET', onSiteKeys.problemDetail, 'code')
/** Confirm a problem */
export const confirm = /* @__PURE__ */ endpoint('POST', onSiteKeys.confirm, 'code')
/** Report an attendance exception */
export const addLeaveException = /* @__PURE__ */ endpoint('POST', onSiteKeys.addLeaveException, 'code')
/** Attendance exception records */
export const leaveExceptionRecord = /* @__PURE__ */ endpoint('POST', onSiteKeys.leaveExceptionRecord, 'code')
/** Decide on an attendance exception */
export const leaveExceptionApprovale = /* @__PURE__ */ endpoint(
  'POST',
  onSiteKeys.leaveExceptionApprovale,
  'code',
)
/** One leave application */
export const askingInfo = /* @__PURE__ */ endpoint('GET', onSiteKeys.askingInfo, 'any')
/** One attendance exception */
export const leaveExceptionInfo = /* @__PURE__ */ endpoint('GET', onSiteKeys.leaveExceptionInfo, 'any')
