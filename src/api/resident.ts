import { endpoint } from './endpoint'
import { ONSITE_URL } from './env'
import type { Rows } from './records/page'
import type {
  AskedProblems,
  Assessment,
  AssessmentDetail,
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

interface AskedRows {
  domainName: string
  pageNum: number
  pageSize: number
}

/** Service-log statistics */
export const onSitselectlognum = endpoint<{ time: string }[], { domainName: string; time: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/log-statistics',
  'code',
)
/** Service logs of a day */
export const onSitselectlog = endpoint<ServiceLog[], { domainName: string; time: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/select-log-byday',
  'code',
)
/** Add a service log */
export const onSitaddlog = endpoint<unknown, NewServiceLog>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/add-log',
  'code',
)
/** On-site problems */
export const getAppListProblem = endpoint<Rows<SiteProblem>, AskedProblems>(
  'GET',
  ONSITE_URL + '/thirdpart/onSit/getAppListProblem',
  'code',
)
/** The resident engineer's data */
export const selectPersionInfo = endpoint<SitePerson, { domainName: string }>(
  'GET',
  ONSITE_URL + '/thirdpart/onSit/select-persion-info',
  'code',
)
/** Resident task counts */
export const getTaskCount = endpoint<
  { toBeSignedNum: number; inProcessNum: number },
  { taskHandler: string }
>('POST', ONSITE_URL + '/thirdpart/onSit/selectTaskCount', 'code', { form: true })
/** Resident tasks */
export const getAppListTask = endpoint<
  { list: SiteTask[] },
  { taskHandler: string; pageNum: number; pageSize: number; taskState?: TaskCode }
>('GET', ONSITE_URL + '/thirdpart/onSit/getAppListTask', 'code')
/** One resident task */
export const getTaskDetail = endpoint<SiteTask, { taskHandler: string; taskNo: string }>(
  'GET',
  ONSITE_URL + '/thirdpart/onSit/getTask',
  'code',
)
/** Feedback on a resident task */
export const taskDetailUpdate = endpoint<unknown, TaskUpdate>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/update',
  'code',
)
/** Performance records */
export const onSitjxList = endpoint<{ list: Assessment[] }, AskedRows>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/appSearchList',
  'code',
)
/** One performance record */
export const onSitjxDetail = endpoint<AssessmentDetail, { id: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/getInfo',
  'code',
)
/** Attendance for the service statistics */
export const selectAttendance = endpoint<
  AttendanceDay[],
  { projectNo: ''; domainName: string; time: string }
>('POST', ONSITE_URL + '/thirdpart/onSit/select-attendance', 'code')
/** Decide on a leave application */
export const onSitleaveapprovale = endpoint<unknown, Revocation>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/leave-approvale',
  'code',
)
/** Leave records */
export const onSitaskingrecord = endpoint<Rows<Leave>, AskedRows & { notesName: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/asking-record',
  'code',
)
/** Products for a problem */
export const selectProducts = endpoint<{ list: SiteProduct[] }, { domainName: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/select-products',
  'code',
)
/** Create a problem */
export const saveProblem = endpoint<unknown, NewProblem>('POST', ONSITE_URL + '/thirdpart/onSit/save', 'code')
/** Clock in or out */
export const onClock = endpoint<unknown, Clock>('POST', ONSITE_URL + '/thirdpart/onSit/onClock', 'code')
/** Apply for leave */
export const addAskLeave = endpoint<unknown, NewLeave>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/add-asking-leave',
  'code',
)
/** One problem */
export const problemDetail = endpoint<ProblemDetail, { problemNo: string; domainName: string }>(
  'GET',
  ONSITE_URL + '/thirdpart/onSit/getAppProblemDetail',
  'code',
)
/** Confirm a problem */
export const confirm = endpoint<unknown, ProblemResult>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/confirm',
  'code',
)
/** Report an attendance exception */
export const addLeaveException = endpoint<unknown, NewException>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/add-leave-exception',
  'code',
)
/** Attendance exception records */
export const leaveExceptionRecord = endpoint<Rows<Exception>, AskedRows & { notesName: string }>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/leave-exception-record',
  'code',
)
/** Decide on an attendance exception */
export const leaveExceptionApprovale = endpoint<unknown, Revocation>(
  'POST',
  ONSITE_URL + '/thirdpart/onSit/leave-exception-approvale',
  'code',
)
/** One leave application */
export const askingInfo = endpoint<Leave, { id: string }>(
  'GET',
  ONSITE_URL + '/thirdpart/onSit/asking-info',
  'any',
)
/** One attendance exception */
export const leaveExceptionInfo = endpoint<Exception, { id: string }>(
  'GET',
  ONSITE_URL + '/thirdpart/onSit/leave-exception-info',
  'any',
)
