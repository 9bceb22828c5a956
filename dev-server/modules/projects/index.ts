/** The stores of chains, which are managed as projects. */
import { NETWORK } from '../../../src/api/records/project'
import {
  acceptFpm,
  childProjectDetail,
  childProjectFpmOffer,
  childProjectList,
  childProjectReject,
  childProjectSignFor,
  getAcceptDetail,
  getAllFile,
  getNetworkDetail,
  getPicResultList,
  getTaskByNetwork,
  getTaskOrderDetail,
  getTaskTypeList,
  networkSignIn,
  networkSignOut,
  operateOrderPark,
  policySelectPark,
  searchFpmList,
  addCustomWorkLogChainPark,
} from '../../../src/api/projects'
import { supplieraddAttend } from '../../../src/api/workorders'
import { date } from '../../../src/lib/date'
import { taskTypeOptions } from '../../../src/lib/orders/projectTasks'
import { TASK } from '../../../src/api/records/order'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { isAdministrator, who, type Role, type User } from '../../who'
import { visitToTell, workLogs, writeLog } from '../attendance/logs'
import { openVisit, visits, visitsOf } from '../attendance/records'
import { downloadAddress } from '../files'
import { insuredPerson } from '../insurance/persons'
import { covered, insure } from '../insurance/policies'
import { asOperator, engineersOf } from '../people'
import { whenAdded } from '../people/temporary'
import { tell } from '../notices/messages'
import { facts } from '../orders/facts'
import { rowFacts } from '../orders/lists'
import { siteOf } from '../orders/model'
import { isMember, workVisited, type WorkOrder } from '../workorders/model'
import { todo } from '../workbench/todo'
import {
  appointManager,
  candidatesOf,
  handOver,
  join,
  siteNameOf,
  rejectProject,
  signForProject,
} from './life'
import {
  childProjectFor,
  childProjects,
  orderOfProject,
  projectToWork,
  taskOrders,
  tasksOf,
  teamOf,
  workOfProject,
  type ChildProject,
} from './model'
import {
  documentsOf,
  durationOf,
  fileNameOf,
  listedProject,
  networkStateOf,
  picturesOf,
  projectDetail,
  projectItem,
  taskDetail,
  taskItem,
} from './rows'
import { requestDelay, saveForm, sign, submit, typeNames } from './tasks'
import './seed'
import './steps'

// ---- Data for other modules ----

const isProject = ({ taskType }: { taskType: string }) => taskType === TASK.project

// A project's own order gets the fields of the project list, and another order at the same store
// gets just the flag. Both are found by the store number. If the store has no project, the result
// is undefined and the row gains nothing.
rowFacts((order) => {
  if (!isProject(order)) return childProjects.get(order.networkNo) && { chainParkFlag: '1' }
  const project = childProjects.get(order.networkNo)
  return project && listedProject(project)
})
// The same flag as in the rows above, but an order whose store has no project gets an empty object
// here.
facts('projects', ({ networkNo }) => (childProjects.get(networkNo) ? { chainParkFlag: '1' } : {}))

// ---- From the maker's offer to the project's manager ----

/** Finds a project for an administrator, since only he can accept it and appoint its manager. */
function administered(user: User, role: Role, name: unknown): ChildProject {
  // The name can be the store number or the code of the project's order, since callers pass
  // either.
  const project = childProjectFor(user, name, role)
  if (!isAdministrator(user, role)) refuse('只有服务商管理员可以操作')
  return project
}

on(childProjectDetail, ({ data, user, role }) =>
  projectDetail(childProjectFor(user, data.networkNo, role), user, role),
)
on(childProjectSignFor, ({ data, user, role }) => signForProject(administered(user, role, data.orderCode)))
on(childProjectReject, ({ data, user, role }) => rejectProject(administered(user, role, data.orderCode)))

// A missing keyword becomes '', which every name contains, so all candidates are returned.
on(searchFpmList, ({ data, user, role }) => {
  const { supplierId } = orderOfProject(administered(user, role, data.orderCode))
  const word = String(data.keyword ?? '').trim()
  return candidatesOf(supplierId)
    .filter(({ name }) => name.includes(word))
    .map((one) => {
      // asOperator also adds certificates and the recommendation. Picking the fields keeps those
      // out of the answer.
      const { operatorId, operatiorName, operatiorIdCard, operatiorPhone, avatar } = asOperator(one)
      return { operatorId, operatiorName, operatiorIdCard, operatiorPhone, avatar }
    })
})
on(childProjectFpmOffer, ({ data, user, role }) => {
  const project = administered(user, role, data.taskNo)
  // Must come before the message, whose recipient is read from the project's managerId: a new
  // project has '' there.
  appointManager(project, data.engineerId)
  tell(project.managerId, {
    title: '您已被任命为项目经理',
    content: `${user.name}任命您负责${siteNameOf(project)}，澜图项目经理将与您沟通或面试。`,
    scene: 0,
  })
})

// ---- Projects in progress ----

/** The projects that the user may see, the newest first. */
export const projectsOf = (user: User, role: Role) =>
  childProjects
    .filter((project) => {
      // A project without a state is in no list. Callers rely on this when they use networkStateOf
      // with "!".
      if (!networkStateOf(project)) return false
      const work = workOfProject(project)
      // An order that nobody has been offered yet has the supplierId '', and so do people without
      // a provider. Without the check for an empty value, the two would match and such a person
      // would pass as the project's provider.
      const { supplierId } = orderOfProject(project)
      return (
        (isAdministrator(user, role) && !!supplierId && supplierId === user.supplierId) ||
        (!!work && isMember(work, user.id))
      )
    })
    .sort((a, b) => b.began! - a.began!)

on(childProjectList, ({ data, user, role }) => {
  // States may arrive as strings, but networkStateOf is compared by identity, so they are
  // converted first. An empty or missing list means every state.
  const states = (data.networkStatus ?? []).map(Number)
  const word = String(data.networkName ?? '').trim()
  const found = projectsOf(user, role).filter(
    (project) =>
      (!states.length || states.includes(networkStateOf(project)!)) &&
      siteOf(orderOfProject(project)).networkName.includes(word),
  )
  // Cut into pages only after all filters, and just the rows of the requested page are built.
  const { list, total } = page(found, data)
  return { list: list.map(projectItem), total }
})

// Counts from the same projectsOf as the list, so the number agrees with what the user finds there
// under that state.
todo(
  'parkCount',
  (user, role) => projectsOf(user, role).filter((one) => networkStateOf(one) === NETWORK.working).length,
)

on(getNetworkDetail, ({ data, user, role }) =>
  projectDetail(childProjectFor(user, data.networkNo, role), user, role),
)

// ---- The team ----

on(policySelectPark, ({ data, user }) => {
  const { work, project } = projectToWork(user, data.orderCode)
  const text = String(data.keyword ?? '').trim()
  // Returning [] drops a member whose account is unknown or closed, or whose name and phone both
  // lack the keyword. An empty keyword keeps all the others.
  return teamOf(work).flatMap(({ attendId, isTemporary }) => {
    const person = who(attendId)
    if (!person || person.closed || !(person.name.includes(text) || person.phone.includes(text))) return []
    return {
      ...insuredPerson(person, user),
      isSign: visitsOf(project.networkNo, attendId).length ? (1 as const) : (0 as const),
      isTempStr: String(isTemporary),
    }
  })
})

/** New people are added to the team. Nobody is removed, since the phone may not know all members. */
on(
  supplieraddAttend,
  ({ data, user }) => {
    const project = childProjectFor(user, data.workOrder)
    // Built from the provider on the project's order, not from the user's own, as the user may be
    // a member from elsewhere.
    const known = new Set(engineersOf(orderOfProject(project).supplierId).map(({ id }) => id))
    // Members who have joined by an invitation may belong to another provider.
    for (const { attendId } of teamOf(workOfProject(project))) known.add(attendId)
    const ids = (data.attendList ?? []).map(({ attendId }) => String(attendId))
    // All ids are checked before the first one joins, so a single wrong id leaves the team as it
    // was. Without a list nothing happens.
    if (!ids.every((id) => known.has(id))) refuse('只能选择本单位的工程师')
    for (const id of ids) join(project, id)
  },
  { when: ({ chainParkFlag }) => chainParkFlag === '1' },
)

// Runs after every addition of a temporary engineer, also for other orders or with an empty code,
// so a code that belongs to no project is ignored. The person isn't necessarily new: addTemporary
// returns an existing account unchanged if it can't be taken over.
whenAdded((person, orderCode, by) => {
  if (childProjects.find(({ taskNo }) => taskNo === orderCode))
    join(childProjectFor(by, orderCode), person.id)
})

on(networkSignIn, ({ data, user }) => {
  const { project, work } = projectToWork(user, data.networkNo)
  const { networkNo, taskNo: orderCode } = project
  // Signing in twice is harmless: the open visit stays, and nobody is insured again.
  if (openVisit(networkNo, user.id)) return
  const chosen = data.policyCreate.engineers
  if (!chosen.length) refuse('请选择被保人')
  // The insured must be in the team, but the user himself needn't be among them. Several people
  // can be insured in one request, while the visit below is opened for the user alone.
  const members = new Set(teamOf(work).map(({ attendId }) => attendId))
  if (!chosen.every(({ engineerId }) => members.has(engineerId))) refuse('被保人员只能是该项目的团队成员')
  // People who are already covered are left out, so they don't get a second policy. If insure
  // throws, the visit isn't stored either.
  const wanted = chosen.filter(({ engineerId }) => !covered(engineerId))
  insure(user, wanted, { workOrderCode: networkNo, orderCode })
  // The store number takes the place of the work order's code. Signing out and the daily logs look
  // for the visit under it, so all three must use the same key. `out` stays null until
  // networkSignOut fills it.
  visits.add({
    workOrderCode: networkNo,
    orderCode,
    userId: user.id,
    out: null,
    in: {
      time: now(),
      latitude: data.latitudeIn ?? null,
      longitude: data.longitudeIn ?? null,
      address: data.detailAddressIn,
    },
    safetyPicture: '',
    aiSafetyPicture: '',
    aiQualified: '',
    logId: '',
  } as never)
})

/**
 * Finds a project for writing the daily log. The user may do that even if the project was handed over, or he has left
 * the team.
 */
function projectToTell(user: User, name: string): { project: ChildProject; work: WorkOrder } {
  // The store number is tried first, then the code of the project's order.
  const project = childProjects.get(name) ?? childProjects.find(({ taskNo }) => taskNo === name)
  const work = project && workOfProject(project)
  // visitToTell is asked first because projectToWork covers only those who can still work on the
  // project. Its result also counts if it finds no visit, or if the project is unknown.
  return work && visitToTell(work, user.id) ? { project: project!, work } : projectToWork(user, name)
}

/** The logs of projects are stored with those of other orders. */
on(
  addCustomWorkLogChainPark,
  ({ data, user }) => {
    const { project, work } = projectToTell(user, data.orderCode)
    // The fixed fields follow the spread so that they win over whatever the phone sent under the
    // same names.
    const log = {
      ...data,
      workOrderCode: project.networkNo,
      workLogStatus: '0' as const,
      isTriggerOnlineQuality: false,
    }
    // Stores the progress as it is at this moment, so the log keeps it when tasks are finished
    // later.
    return writeLog(work, user, log, projectItem(project).progress).id
  },
  {
    stores: { feedbackInfo: 'jsonList', feedbackInfoNew: 'jsonRecord', 'templateInfo?': 'jsonList' },
  },
)

/** Ends the visit. It isn't an error if the user isn't signed in, or if the project has ended. */
on(networkSignOut, ({ data, user }) => {
  const work = workVisited(user, data.networkNo)
  const visit = openVisit(work.workOrderCode, user.id)
  if (!visit) return
  const { latitudeOut: latitude = null, longitudeOut: longitude = null, detailAddressOut: address } = data
  visit.out = { time: now(), latitude, longitude, address }
  // The last log in the store's order is the user's newest one for this project.
  const log = workLogs
    .filter((one) => one.workOrderCode === work.workOrderCode && one.userId === user.id)
    .at(-1)
  // A log from an earlier visit must not be linked to this one. After a sign-in at 9:00, a log
  // written at 17:00 is linked, but yesterday's isn't, and logId stays ''.
  if (log && log.time >= visit.in.time) visit.logId = log.id
})

// ---- Tasks ----

on(getTaskTypeList, () => [
  ...taskTypeOptions.map(({ key: id, name: typeName }) => ({ id, typeName, dataState: '1' })),
  ...Object.entries(typeNames).map(([id, typeName]) => ({ id, typeName, dataState: '1' })),
])

on(getTaskByNetwork, ({ data, user, role }) => {
  const project = childProjectFor(user, data.networkNo, role)
  const word = String(data.keyword ?? '')
    .trim()
    .toLowerCase()
  // An empty or missing list doesn't restrict anything. Values are compared as strings, so '2'
  // from the phone matches the number 2.
  const among = (list: (string | number)[] | undefined, value: string | number) =>
    !list?.length || list.some((one) => String(one) === String(value))
  const { createTimeStart: from, createTimeEnd: to } = data
  const found = tasksOf(project)
    .filter((task) => {
      // Written as year, month and day, dates sort correctly as text. Both limits are inclusive: a
      // task created at 23:50 on the last day is still found. The limits must have the same form.
      const created = date(task.createTime, 'yyyy-MM-dd')
      return (
        `${task.orderCode} ${task.content}`.toLowerCase().includes(word) &&
        among(data.orderStatusList, task.orderStatus) &&
        among(data.importanceList, task.importance) &&
        among(data.taskTypeIdList, task.taskTypeId) &&
        among(data.durationStateList, durationOf(task)) &&
        (!from || created >= from) &&
        (!to || created <= to)
      )
    })
    .sort((a, b) => b.createTime - a.createTime || b.orderCode.localeCompare(a.orderCode))
  const { list, total } = page(found, data)
  return { list: list.map(taskItem), total }
})

function taskFor(user: User, role: Role, orderCode: unknown) {
  // refuse doesn't return, so `task` is set from here on. A missing code is looked up as '' and
  // ends here too.
  const task = taskOrders.get(String(orderCode ?? '')) ?? refuse('任务不存在')
  return { task, project: childProjectFor(user, task.networkNo, role) }
}

on(getTaskOrderDetail, ({ data, user, role }) => {
  // Only the task is needed, but taskFor also looks up its project for this user, which a direct
  // lookup would skip.
  return taskDetail(taskFor(user, role, data.orderCode).task)
})

on(operateOrderPark, ({ data, user, role }) => {
  const { task, project } = taskFor(user, role, data.orderCode)
  if (data.operateType === 'sign') return sign(task, user)
  // With "T" instead of the space, the text has the standard form that Date.parse reads as local
  // time. Text that isn't a time gives NaN, which is passed on to requestDelay.
  if (data.operateType === 'delay')
    return requestDelay(
      task,
      user,
      Date.parse(String(data.delayEndTime).replace(' ', 'T')),
      String(data.delayReason),
    )
  const work = workOfProject(project)
  // Applies to submitting and saving a form. Signing and asking for a delay have already returned
  // above.
  if (!work || !isMember(work, user.id)) refuse('您不是该项目的团队成员')
  if (data.operateType === 'submit') return submit(task, user, data)
  if (data.operateType === 'feedback') return saveForm(task, user, data)
  refuse('不支持的操作')
})

// ---- Results and handover ----

const withResults = (project: ChildProject) =>
  tasksOf(project)
    .filter(({ changed }) => changed)
    .sort((a, b) => b.changed! - a.changed!)

on(getPicResultList, ({ data, user, role, origin }) => {
  // Contains only tasks with a time of change, the latest first, which is why `changed!` can be
  // used below.
  const tasks = withResults(childProjectFor(user, data.networkNo, role))
  // Type 2 asks for documents and gets a plain array of all of them. Otherwise the answer is a
  // page of tasks with their pictures.
  if (String(data.type) === '2')
    return tasks.flatMap((task) =>
      documentsOf(task).map(({ attachCode, name }) => ({
        name,
        attachCode,
        url: origin + downloadAddress(attachCode),
        updateTime: date(task.changed!),
      })),
    ) as never
  // Tasks without pictures are dropped before paging, so they neither fill a page nor count in the
  // total.
  const found = tasks.flatMap((task) => {
    const imageList = picturesOf(task).map(({ attachCode }) => attachCode)
    if (!imageList.length) return []
    return {
      orderCode: task.orderCode,
      taskContent: task.content,
      updateTime: date(task.changed!),
      imageList,
    }
  })
  const { list, total } = page(found, data)
  return { list, total }
})

// Collects pictures only, from all tasks at once and without pages. The order is that of the
// tasks, the last changed first.
on(getAllFile, ({ data, user, role, origin }) =>
  withResults(childProjectFor(user, data.networkNo, role))
    .flatMap(picturesOf)
    .map(({ attachCode, name }) => ({ attachCode, name, url: origin + downloadAddress(attachCode) })),
)

on(getAcceptDetail, ({ data, user, role }) => {
  const { fileList, acceptList, records } = childProjectFor(user, data.networkNo, role)
  // The project stores only the ids of files, so their names are looked up for each answer.
  const named = (fileId: string) => ({ fileId, fileName: fileNameOf(fileId) })
  return {
    fileList: fileList.map(named),
    acceptList: acceptList.map(named),
    actionLogList: records.map(({ time, name, operate, description }) => ({
      operator: name,
      operate,
      description,
      creationTime: date(time),
    })),
  }
})

on(acceptFpm, ({ data, user }) => {
  // Handing over changes the project, so it uses the same lookup as signing in, not the one for
  // reading.
  const { project } = projectToWork(user, data.networkNo)
  handOver(project, user, data.fileList, data.acceptList)
  return '提交成功，请等待澜图项目经理验收'
})
