import { endpoint } from './endpoint'
import type { Rows } from './records/page'
import type {
  Assessment,
  AssessmentDetail,
  AskedProblems,
  AttendanceDay,
  Clock,
  Exception,
  Leave,
  NewException,
  NewLeave,
  NewProblem,
  NewServiceLog,
  ProblemDetail,
  ProblemResult,
  Revocation,
  ServiceLog,
  SitePerson,
  SiteProblem,
  SiteProduct,
  SiteTask,
  TaskCode,
  TaskUpdate,
} from './records/resident'
import * as onSiteKeys from './registry/onSite'

interface AskedRows {
  domainName: string
  pageNum: number
  pageSize: number
}

/** Service-log statistics */
export const onSitselectlognum = /* @__PURE__ */ endpoint<
  { time: string }[],
  { domainName: string; time: string }
>('POST', onSiteKeys.onSitselectlognum, 'code')
/** Service logs of a day */
export const onSitselectlog = /* @__PURE__ */ endpoint<ServiceLog[], { domainName: string; time: string }>(
  'POST',
  onSiteKeys.onSitselectlog,
  'code',
)
/** Add a service log */
export const onSitaddlog = /* @__PURE__ */ endpoint<unknown, NewServiceLog>(
  'POST',
  onSiteKeys.onSitaddlog,
  'code',
)
/** On-site problems */
export const getAppListProblem = /* @__PURE__ */ endpoint<Rows<SiteProblem>, AskedProblems>(
  'GET',
  onSiteKeys.getAppListProblem,
  'code',
)
/** The resident engineer's data */
export const selectPersionInfo = /* @__PURE__ */ endpoint<SitePerson, { domainName: string }>(
  'GET',
  onSiteKeys.selectPersionInfo,
  'code',
)
/** Resident task counts */
export const getTaskCount = /* @__PURE__ */ endpoint<
  { toBeSignedNum: number; inProcessNum: number },
  { taskHandler: string }
>('POST', onSiteKeys.getTaskCount, 'code', { form: true })
/** Resident tasks */
export const getAppListTask = /* @__PURE__ */ endpoint<
  { list: SiteTask[] },
  { taskHandler: string; pageNum: number; pageSize: number; taskState?: TaskCode }
>('GET', onSiteKeys.getAppListTask, 'code')
/** One resident task */
export const getTaskDetail = /* @__PURE__ */ endpoint<SiteTask, { taskHandler: string; taskNo: string }>(
  'GET',
  onSiteKeys.getTaskDetail,
  'code',
)
/** Feedback on a resident task */
export const taskDetailUpdate = /* @__PURE__ */ endpoint<unknown, TaskUpdate>(
  'POST',
  onSiteKeys.taskDetailUpdate,
  'code',
)
/** Performance records */
export const onSitjxList = /* @__PURE__ */ endpoint<{ list: Assessment[] }, AskedRows>(
  'POST',
  onSiteKeys.onSitjxList,
  'code',
)
/** One performance record */
export const onSitjxDetail = /* @__PURE__ */ endpoint<AssessmentDetail, { id: string }>(
  'POST',
  onSiteKeys.onSitjxDetail,
  'code',
)
/** Attendance for the service statistics */
export const selectAttendance = /* @__PURE__ */ endpoint<
  AttendanceDay[],
  { projectNo: ''; domainName: string; time: string }
>('POST', onSiteKeys.selectAttendance, 'code')
/** Decide on a leave application */
export const onSitleaveapprovale = /* @__PURE__ */ endpoint<unknown, Revocation>(
  'POST',
  onSiteKeys.onSitleaveapprovale,
  'code',
)
/** Leave records */
export const onSitaskingrecord = /* @__PURE__ */ endpoint<Rows<Leave>, AskedRows & { notesName: string }>(
  'POST',
  onSiteKeys.onSitaskingrecord,
  'code',
)
/** Products for a problem */
export const selectProducts = /* @__PURE__ */ endpoint<{ list: SiteProduct[] }, { domainName: string }>(
  'POST',
  onSiteKeys.selectProducts,
  'code',
)
/** Create a problem */
export const saveProblem = /* @__PURE__ */ endpoint<unknown, NewProblem>(
  'POST',
  onSiteKeys.saveProblem,
  'code',
)
/** Clock in or out */
export const onClock = /* @__PURE__ */ endpoint<unknown, Clock>('POST', onSiteKeys.onClock, 'code')
/** Apply for leave */
export const addAskLeave = /* @__PURE__ */ endpoint<unknown, NewLeave>('POST', onSiteKeys.addAskLeave, 'code')
/** One problem */
export const problemDetail = /* @__PURE__ */ endpoint<
  ProblemDetail,
  { problemNo: string; domainName: string }
>('GET', onSiteKeys.problemDetail, 'code')
/** Confirm a problem */
export const confirm = /* @__PURE__ */ endpoint<unknown, ProblemResult>('POST', onSiteKeys.confirm, 'code')
/** Report an attendance exception */
export const addLeaveException = /* @__PURE__ */ endpoint<unknown, NewException>(
  'POST',
  onSiteKeys.addLeaveException,
  'code',
)
/** Attendance exception records */
export const leaveExceptionRecord = /* @__PURE__ */ endpoint<
  Rows<Exception>,
  AskedRows & { notesName: string }
>('POST', onSiteKeys.leaveExceptionRecord, 'code')
/** Decide on an attendance exception */
export const leaveExceptionApprovale = /* @__PURE__ */ endpoint<unknown, Revocation>(
  'POST',
  onSiteKeys.leaveExceptionApprovale,
  'code',
)
/** One leave application */
export const askingInfo = /* @__PURE__ */ endpoint<Leave, { id: string }>('GET', onSiteKeys.askingInfo, 'any')
/** One attendance exception */
export const leaveExceptionInfo = /* @__PURE__ */ endpoint<Exception, { id: string }>(
  'GET',
  onSiteKeys.leaveExceptionInfo,
  'any',
)
