import { UserRole } from '../../../src/lib/roles'
import { BUSINESS } from '../../../src/api/records/order'
import { LISTED, DISPOSE } from '../../../src/api/records/states'
import {
  toolAddLog,
  recordStatistics,
  appToolSearch,
  getBrowseToolList,
  getToolList,
  queryTodo,
} from '../../../src/api/workbench'
import type { Todo } from '../../../src/api/records/workbench'
import { on } from '../../on'
import { push } from '../../push'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { users, type Role, type User, isAdministrator } from '../../who'
import { unreadLogs } from '../camera/logs'
import { downloadAddress } from '../files'
import { mayRead, notices } from '../notices'
import { findServiceOrders } from '../orders/find'
import { offersReport } from '../report'
import { findWorkOrders } from '../workorders/rows'
import { countsFor } from './todo'
import { searchTools, toolsFor } from './tools'

const step = makerSteps('工作台')

// ---- Counts: each must be the total of the list that its entry opens ----

function counts(user: User, role: Role): Todo {
  // Both `operatorId` and `attendId` are the user himself, so this counts his own work orders in
  // one state.
  const works = (disposeState: number) =>
    findWorkOrders(user, role, {
      disposeStateList: [disposeState],
      firstBizIds: [20],
      operatorId: user.id,
      attendId: user.id,
    }).length
  const kind = role.roleDistribute
  // Without an administrator's role the count is 0, and no search is run.
  const services = (state: number, orderLimitation?: number) =>
    isAdministrator(user, role)
      ? findServiceOrders(user, role, {
          orderQueryStateList: [state],
          firstBusCodeList: [BUSINESS.project],
          orderLimitation,
        }).length
      : 0
  // `countsFor` must be spread last: a registered count replaces the 0 above it, and a name that
  // nobody registered keeps its 0.
  return {
    signCount: services(LISTED.toSign),
    // Engineers get the count of their work orders, others that of the service orders.
    waitAppointment:
      kind === UserRole.SERVICE_ENGINEER || kind === UserRole.WT_ARTISAN
        ? works(DISPOSE.toAppoint)
        : services(LISTED.toAppoint),
    dispatchCount: services(LISTED.toDispatch),
    feedbackCount: services(LISTED.toFeedback),
    alreadyTimeoutCount: services(LISTED.open, 1),
    waitExecuteCount: works(DISPOSE.toStart),
    executeCount: kind === UserRole.WT_ARTISAN ? services(LISTED.working) : works(DISPOSE.working),
    waitDropInCount: works(DISPOSE.toStart),
    waitToAcceptCount: services(LISTED.toAccept),
    finishedCount: services(LISTED.done),
    // These counts come from the modules with the records.
    parkCount: 0,
    projectInvoiceCount: 0,
    invoiceCount: 0,
    contractCount: 0,
    projectChangeCount: 0,
    ...countsFor(user, role),
  }
}

// Reading has a side effect here: `announcementFor` marks the announcement as seen, so a second
// request by the same user comes without it.
on(queryTodo, ({ user, role }) => ({
  mobileEjectVO: { ...counts(user, role), ...announcementFor(user), annualReport: offersReport(user) },
}))

// ---- The announcement that covers the workbench ----

const announced = collection<{ id: string; noticeId: number; seconds: number; seen: string[] }>('announced')

function announcementFor(user: User): Pick<Todo, 'theme' | 'noticeId' | 'shutdownTime'> {
  const one = announced.get('now')
  const notice = one && notices.get(one.noticeId)
  if (!notice || one.seen.includes(user.id)) return {}
  one.seen.push(user.id)
  return { theme: notice.theme, noticeId: notice.id, shutdownTime: one.seconds }
}

step('announce', {
  title: '在工作台弹出公告',
  records: () => notices.all().map(({ id, theme }) => ({ id: String(id), title: theme })),
  run: (id, { seconds = 0 }: { seconds?: number }) => {
    // The empty `seen` makes the announcement new for everybody, even for users who got an earlier
    // one.
    announced.add({ id: 'now', noticeId: Number(id), seconds, seen: [] })
    const { theme } = notices.get(id)!
    // The push goes only to users who have a password and may read this notice.
    for (const one of users.filter((one) => !!one.password && mayRead(notices.get(id)!, one)))
      push(one, { title: '公告', content: theme, noticeType: 9, id })
  },
})

// ---- Tools ----

on(getToolList, ({ data, user, role }) => {
  // The role is looked up among the user's own, so an id that isn't his falls back to his current
  // role.
  const asked = user.roleList.find((one) => one.roleId === data.roleId) ?? role
  return toolsFor(asked.roleDistribute, { 施工日志: unreadLogs(user, asked) })
})

on(appToolSearch, ({ data, user, role }) => {
  const asked = user.roleList.find((one) => one.roleId === data.roleId) ?? role
  // The tool holds only the code of its icon file; the search result also needs an address for it.
  // An empty keyword finds no tools.
  return searchTools(asked.roleDistribute, String(data.keyword ?? '').trim()).map((tool) => ({
    ...tool,
    toolIconUrl: downloadAddress(tool.toolIcon),
  }))
})

on(getBrowseToolList, () => toolsFor(undefined), { visitors: true })

/** How often each tool was used. */
const uses = collection<{ id: string; count: number }>('toolUses')
/**
 * A new record starts at 0 and is raised at once, so the first use counts as 1.
 */
const count = (id: string) => {
  const one = uses.get(id) ?? uses.add({ id, count: 0 })
  one.count++
}

// The prefixes `tool` and `event` keep both kinds of records apart in one collection, and the cut
// to 40 characters limits the length of their ids.
on(toolAddLog, ({ data }) => count(`tool ${String(data.toolName).slice(0, 40)}`))

on(
  recordStatistics,
  ({ data }) => {
    const { page = '', eventName = '' } = data as Record<string, string>
    count(`event ${String(page).slice(0, 40)} ${String(eventName).slice(0, 40)}`)
  },
  { visitors: true },
)
