/*
 * Registers the dev server's answers to the app's attendance calls: signing in and out, daily
 * logs, removing a helper and reports of a wrong site position. A handler first looks up the work
 * order for the calling user and then hands it to `signIn`, `signOut` or `writeLog`, which keep
 * the rules and store the records. The bare imports run modules that register their own handlers,
 * steps and seeds when they are loaded.
 */
import {
  subOrderSignIn,
  addCustomWorkLog,
  getTemplateByType,
  orderCodeWorkLogList,
  signOut as signOutCall,
  signOutCheck,
  tOrderCodeWorkLogDetail,
  updateNetworkAddressInfo,
} from '../../../src/api/attendance'
import { deleteTemp } from '../../../src/api/people'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection, newId } from '../../store'
import { takeOff } from '../workorders/life'
import {
  administers,
  isMember,
  orderFor,
  orderOf,
  workOrderFor,
  workOrdersOf,
  workVisited,
} from '../workorders/model'
import { LOG, logDetail, logItem, workLogs, writeLog } from './logs'
import { openVisit } from './records'
import { signIn, signOut } from './sign'
import './judging'
import './seedMonth'
import './statistics'
import { logTemplate } from './templates'

/** If the user signs out earlier than this, the app asks him to confirm. */
const SHORT_VISIT = 10 * 60_000

on(subOrderSignIn, ({ data, user }) => {
  signIn(workOrderFor(user, data.workOrderCode), user, data)
})

on(signOutCall, ({ data, user }) => {
  signOut(workVisited(user, data.workOrderCode), user, data)
})

// True makes the app ask. Nine minutes after the sign-in gives true, exactly ten gives false, and
// so does having no open visit.
on(signOutCheck, ({ data, user }) => {
  const visit = openVisit(workVisited(user, data.workOrderCode).workOrderCode, user.id)
  return !!visit && now() - visit.in.time < SHORT_VISIT
})

// ---- The daily log ----

on(getTemplateByType, ({ data }) => ({ templateInfo: JSON.stringify(logTemplate(String(data.taskType))) }))

on(addCustomWorkLog, ({ data, user }) => writeLog(workVisited(user, data.workOrderCode), user, data).id, {
  stores: LOG,
})

on(orderCodeWorkLogList, ({ data, user, role }) => {
  const codes = data.workOrderCode
    ? [workOrderFor(user, data.workOrderCode, role).workOrderCode]
    : workOrdersOf(orderFor(user, data.orderCode, role).orderCode).map((work) => work.workOrderCode)
  // The sort is stable, so after `reverse` logs with the same time stay in the order last stored,
  // first shown.
  const logs = workLogs
    .filter((log) => codes.includes(log.workOrderCode))
    .reverse()
    .sort((a, b) => b.time - a.time)
  // Cut the page before mapping, so that only its own logs are turned into list items.
  const rows = page(logs, data)
  return { ...rows, list: rows.list.map(logItem) }
})

on(tOrderCodeWorkLogDetail, ({ data, user, role }) => {
  const log = workLogs.get(data.id) ?? refuse('日志不存在')
  // The result isn't needed. The log is found by its id alone, so this lookup ties it to the user
  // and his role.
  workOrderFor(user, log.workOrderCode, role)
  return logDetail(log)
})

// ---- Leaving a team ----

on(deleteTemp, ({ data, user, role }) => {
  const work = workOrderFor(user, data.workOrderCode, role)
  if (work.operatorId !== user.id && !administers(orderOf(work), user, role))
    refuse('仅工单执行人和服务商管理员可以移除成员')
  const id = String(data.engineerId)
  // Compared as strings, like the stored ids, hence the `String` above. Without this line an
  // administrator could take the operator off his own work order.
  if (id === work.operatorId || id === user.id) refuse('执行人和本人不能删除')
  if (!isMember(work, id)) refuse('只能删除该工单的协助人和临时工程师')
  takeOff(work, [id])
})

// ---- Corrections of a site's position ----

const placeReports = collection<{ id: string }>('placeReports')
on(updateNetworkAddressInfo, ({ data, user }) => {
  if (!data.gpsAddress) refuse('请选择正确的位置')
  // The server's own fields come after the spread, so they replace any of the same name in the
  // request.
  placeReports.add({ ...data, id: newId(), userId: user.id, time: now() } as never)
})
