import { messageDetail } from '@/api/notices'
import { CONTENT } from '@/api/records/content'
import { MATERIAL_TASK } from '@/api/records/material'
import { SCENE, type AppMessage } from '@/api/records/notice'
import { KIND, type TaskKind } from '@/api/records/sop'
import { emit } from '@/platform/events'
import { bringForward, open, openUrl, switchTab, type Address, type Given } from '@/platform/pages'
import { confirmBox } from '@/platform/feedback'
import { getNotReadCount, session, switchRole } from '@/session'
import { ACT_FOR_PROVIDER, UserRole } from '@/lib/roles'

/**
 * Where notices lead, in two tables: what the phone shows by its `noticeType`, what the message centre shows by its
 * `scene`. Who lets the server announce something new (`tell` of its module `notices`) adds the page here.
 */

/** What a notice brings along. Numbers may come as texts, and cards as JSON. */
type Extras = Record<string, unknown>

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

/** Opens a page, unless it is open on the same thing already: then it comes forward. */
const show = <A extends Address>(address: A, ...given: Given<A>) =>
  void (bringForward(address, given[0]) || open(address, ...given))

const SERVICE_ORDER = 'pages/page/suborder/serviceManagement/serviceManagementDetails'
/** With `taskType`, to this task of the order. */
function serviceOrder({ orderCode, businessCategoryCode, taskType }: Extras): void {
  if (!bringForward(SERVICE_ORDER, { orderCode: text(orderCode) }))
    open(SERVICE_ORDER, {
      orderCode: text(orderCode),
      businessCategoryCode: text(businessCategoryCode),
      ...(!!taskType && { taskType: text(taskType) }),
    })
  else if (taskType) emit('sop_jump_task', text(taskType) as TaskKind)
}

const WORK_ORDER = 'pages/page/suborder/list/serviceDetails'
const workOrder = ({ id, orderCode, businessCategoryCode, operatorId }: Extras) =>
  bringForward(WORK_ORDER, { id: text(id) }) ||
  open(WORK_ORDER, {
    id: text(id),
    orderCode: text(orderCode),
    businessCategoryCode: text(businessCategoryCode),
    operatorId: text(operatorId) || session.user.id,
  })

const task = ({ id }: Extras) => show('pages/page/webView/webView', { type: '内部任务详情', id: text(id) })
const notice = ({ id }: Extras) => show('pages/page/notice/details', { id: text(id) })
const profile = () => show('pages/page/personal/personalInfo/personalInfo')
const contracts = () => show('pages/page/seal/list')

function content({ taskType, orderCode }: Extras): void {
  const type = text(taskType)
  const query = { informationNo: text(orderCode), type, source: 'notBar' }
  if (type === CONTENT.article) show('pages/page/knowledge/articleDetailOfFile', query)
  else if (type === CONTENT.film) show('pages/page/knowledge/videoDetailOfFile', query)
}

/** What the chat service sends: the conversation, and at times the card of its message. */
function message({ converssationId, attachment }: Extras): void {
  if (converssationId) switchTab('pages/page/im/home')
  const card = record(attachment)
  const { noticeId } = text(card.type) === '1160' ? record(card.pageParams) : {}
  if (noticeId) notice({ id: noticeId })
}

function record(value: unknown): Extras {
  if (typeof value === 'object') return (value ?? {}) as Extras
  try {
    return record(JSON.parse(text(value)) as object)
  } catch {
    return {}
  }
}

/**
 * Who has several roles is told in all of them. What only another one finds, he is asked to change to: these kinds of
 * role can open it.
 */
const inRole =
  <A extends unknown[]>(kinds: string[], lead: (...given: A) => unknown) =>
  async (...given: A): Promise<void> => {
    const role = session.user.roleList.find((one) => kinds.includes(one.roleDistribute))
    if (role && !kinds.includes(session.roleKind)) {
      const content = `这由“${role.roleName}”处理，您现在是“${session.roleName}”。`
      const { confirm } = await confirmBox({ title: '切换角色', content, confirmText: '切换并查看' })
      if (!confirm) return
      // The one tab that every role has.
      switchTab('pages/page/personal/personalCenter/index')
      switchRole(role)
      void getNotReadCount()
    }
    lead(...given)
  }
const { engineers, orders, prices } = ACT_FOR_PROVIDER
const leaders = [UserRole.SERVICE_PROVIDER_ADMIN]
const managed = inRole(orders, serviceOrder)

/** A task with a project's products, by its kind. */
function material({ taskType, dataId, isWarehouse }: Extras): void {
  const folder = 'pages/page/suborder/materialManage'
  const of = { dataId: text(dataId) }
  const kind = Number(taskType)
  if (kind === MATERIAL_TASK.collect) show(`${folder}/useDetails`, { ...of, isWarehouse: text(isWarehouse) })
  else if (kind === MATERIAL_TASK.receive) show(`${folder}/transferInDetails`, of)
  else if (kind === MATERIAL_TASK.send) show(`${folder}/transferOutDetails`, of)
  else if (kind === MATERIAL_TASK.count) show(`${folder}/inventoryDetails`, of)
}

const PUSHED: Record<string, (extras: Extras) => unknown> = {
  1: inRole(leaders, ({ userAccount, personStatus }: Extras) =>
    show('pages/page/personal/member/memberInfo', {
      userAccount: text(userAccount),
      personStatus: text(personStatus),
    }),
  ),
  2: ({ id, startTime, endTime }) =>
    show('pages/page/personal/integrate/integrateWeekDetail', {
      id: text(id),
      startTime: text(startTime),
      endTime: text(endTime),
    }),
  3: task,
  4: task,
  5: task,
  6: inRole(leaders, () => show('pages/page/bill/index')),
  7: profile,
  8: profile,
  9: notice,
  10: managed,
  11: managed,
  12: managed,
  23: managed,
  13: workOrder,
  14: workOrder,
  15: workOrder,
  16: workOrder,
  17: workOrder,
  18: workOrder,
  19: workOrder,
  20: inRole(leaders, contracts),
  21: inRole(leaders, contracts),
  22: (extras) => show('pages/page/deductionDetail/deductionDetail', { ducInfo: extras }),
  // What stands among the messages too leads where its message does.
  24({ scene, extCode, messageId }) {
    const lead = TOLD[text(scene)]
    if (lead) lead({ id: text(messageId), extCode: text(extCode) })
    else show('pages/page/workspace/engineer/message')
  },
  26: content,
  27: material,
  100: message,
}

/** Opens the page of a notice that the user tapped; one of a kind that the app doesn't know opens none. */
export function handlePushClick(extras: Extras): void {
  // An iPhone keeps the kind of a chat's notice among its own fields.
  const kind = Number(extras.noticeType ?? record(extras.aps).noticeType)
  PUSHED[kind]?.(extras)
  // Its message is read with it, unless the user was led to the list of all messages.
  const { messageId, scene } = extras
  if (messageId && (kind !== 24 || TOLD[text(scene)]))
    messageDetail({ id: text(messageId) }, { quiet: true }).catch(() => {})
}

type Told = Pick<AppMessage, 'id'> & { extCode: string }

const signCheck =
  (hideResult: boolean) =>
  ({ id }: Told) =>
    show('pages/page/suborder/serviceManagement/signinfo', { id, hideResult })
const taskOrder = ({ extCode: orderCode }: Told) =>
  show('pages/page/suborder/projectManage/taskOrderDetail', { orderCode })
const project = ({ extCode: networkNo }: Told) =>
  show('pages/page/suborder/projectManage/projectDetail', { networkNo })

const toldOrder = ({ extCode: orderCode }: Told) => managed({ orderCode, businessCategoryCode: 20 })

const application =
  (type: string) =>
  ({ extCode: id }: Told) =>
    show('pages/page/onSite/projectService/reportedToApplicationInfo', { id, type })

const TOLD: Record<string, (message: Told) => unknown> = {
  28000: ({ id }) => show('pages/page/workspace/engineer/costCheckDetail', { id }),
  26300: toldOrder,
  40000: signCheck(false),
  40002: signCheck(true),
  51001: ({ extCode }) =>
    show('pages/page/webView/materialWebview', { type: '服务商城', orderCode: extCode }),
  61002: taskOrder,
  61777: inRole(leaders, ({ id, extCode }: Told) =>
    show('pages/page/personal/member/recentPhotoApprovalDetail', { recordId: id, recentPhotoId: extCode }),
  ),
  61783: () => switchTab('pages/page/im/home'),
  61785: project,
  61786: project,
  [SCENE.givenChange]: inRole(leaders, ({ extCode: id }: Told) =>
    show('pages/page/workspace/engineer/pcsureDetail', { id }),
  ),
  [SCENE.changeToCheck]: inRole(engineers, ({ extCode: changeNo }: Told) =>
    show('pages/page/workspace/engineer/pcReply', { changeNo }),
  ),
  [SCENE.askedChange]: ({ extCode: changeNo }) =>
    show('pages/page/suborder/serviceManagement/projectChangeDetail', { changeNo }),
  70000: ({ extCode }) =>
    openUrl(`/pages/page/suborder/projectServiceOrder/projectServiceOrderDetail?${extCode}`),
  70002: taskOrder,
  70003: taskOrder,
  90000: inRole(orders, () => switchTab('pages/page/suborder/serviceManagement/serviceManagement')),
  91000: ({ extCode }) => show('pages/page/knowledge/articleDetail', { informationNo: extCode }),
  [SCENE.siteTask]: ({ extCode: taskNo }) =>
    show('pages/page/onSite/projectService/zcTaskDetail', { taskNo }),
  [SCENE.leave]: application('1'),
  [SCENE.missedClock]: application('2'),
  [SCENE.siteProblem]: ({ extCode: problemNo }) =>
    show('pages/page/onSite/problemManagement/probleDetails', { problemNo }),
  [SCENE.assessment]: ({ extCode: id }) => show('pages/page/onSite/projectService/jxListDetail', { id }),
  [SCENE.repair]: ({ extCode: id }) => show('pages/page/suborder/list/repairListDetail', { id }),
  [SCENE.complaint]: ({ extCode }) => openUrl(`/pages/page/knowledge/myProblemDetails?${extCode}`),
  [SCENE.bidding]: ({ extCode: id }) => show('pages/page/workspace/serviceBidding/biddingDetail', { id }),
  [SCENE.weeklyExam]: () => show('pages/page/ecologicalCommunity/examEveryMonday'),
  [SCENE.review]: ({ extCode }) =>
    openUrl(`/pages/page/personal/myFunctions/myRelease/publishResults?${extCode}`),
  [SCENE.exam]: ({ extCode: id }) => show('pages/page/knowledge/introExamination', { id }),
  [SCENE.quotation]: inRole(prices, ({ extCode: orderCode }: Told) =>
    serviceOrder({ orderCode, businessCategoryCode: 20, taskType: KIND.price }),
  ),
  [SCENE.order]: toldOrder,
  [SCENE.work]: ({ extCode }) => workOrder(Object.fromEntries(new URLSearchParams(extCode))),
  // Who belongs to a provider has no use for the page that leads to one.
  [SCENE.application]: () => (session.user.supplierId ? profile() : show('pages/login/recruit')),
  [SCENE.certificate]: profile,
  [SCENE.rating]({ extCode }) {
    const of = new URLSearchParams(extCode)
    const [engineerId, engineerName] = [of.get('engineerId') ?? '', of.get('engineerName') ?? '']
    show('pages/page/workspace/serviceAppraise/egAppraiseDetail', { engineerId, engineerName })
  },
  [SCENE.binding]: ({ extCode: orderCode }) =>
    show('pages/page/suborder/list/bindFeedbackList', { orderCode }),
  [SCENE.dayLog]({ extCode }) {
    const of = new URLSearchParams(extCode)
    show('pages/page/suborder/list/addlog', { orderCode: '', ...Object.fromEntries(of) })
  },
  [SCENE.notice]: ({ extCode }) => handlePushClick(record(extCode)),
}

/** Opens what a message is about. Answers false for one that only has its own words to show. */
export function openTold({ id, scene, extCode }: AppMessage): boolean {
  const lead = TOLD[Number(scene)]
  lead?.({ id, extCode: extCode ?? '' })
  return !!lead
}
