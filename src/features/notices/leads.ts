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
 * The pages that notices open, in two tables: by `noticeType` for push notices, and by `scene` for those in the message
 * centre. For a new kind of notice (`tell` of the server's module `notices`) add its page here.
 */

/** The data of a notice. Numbers may be texts, and cards may be JSON. */
type Extras = Record<string, unknown>

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

/** Opens a page. If it is already open with the same query, it is brought to the front. */
const show = <A extends Address>(address: A, ...given: Given<A>) =>
  void (bringForward(address, given[0]) || open(address, ...given))

const SERVICE_ORDER = 'pages/page/suborder/serviceManagement/serviceManagementDetails'
/** With `taskType` it opens this task of the order. */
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

/** A notice of the chat service, with the conversation and sometimes the card of the message. */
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
 * A user with several roles gets the notices of all of them. If only another role can open the page, he is asked to
 * switch to it. `kinds` are the roles that can.
 */
const inRole =
  <A extends unknown[]>(kinds: string[], lead: (...given: A) => unknown) =>
  async (...given: A): Promise<void> => {
    const role = session.user.roleList.find((one) => kinds.includes(one.roleDistribute))
    if (role && !kinds.includes(session.roleKind)) {
      const content = `这由“${role.roleName}”处理，您现在是“${session.roleName}”。`
      const { confirm } = await confirmBox({ title: '切换角色', content, confirmText: '切换并查看' })
      if (!confirm) return
      // The only tab that all roles have.
      switchTab('pages/page/personal/personalCenter/index')
      switchRole(role)
      void getNotReadCount()
    }
    lead(...given)
  }
const { engineers, orders, prices } = ACT_FOR_PROVIDER
const leaders = [UserRole.SERVICE_PROVIDER_ADMIN]
const alone = [UserRole.WT_ARTISAN]
const managed = inRole(orders, serviceOrder)

/** Opens a task with a project's materials, by its kind. */
function material({ taskType, dataId, isWarehouse }: Extras): void {
  const folder = 'pages/page/suborder/materialManage'
  const of = { dataId: text(dataId) }
  const kind = Number(taskType)
  if (kind === MATERIAL_TASK.collect) show(`${folder}/useDetails`, { ...of, isWarehouse: text(isWarehouse) })
  else if (kind === MATERIAL_TASK.receive) show(`${folder}/transferInDetails`, of)
  else if (kind === MATERIAL_TASK.send) show(`${folder}/transferOutDetails`, of)
  else if (kind === MATERIAL_TASK.count) show(`${folder}/inventoryDetails`, of)
}

const BY_TYPE: Record<string, (extras: Extras) => unknown> = {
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
  // A notice that is also in the message centre opens the same page from both.
  24({ scene, extCode, messageId }) {
    const lead = BY_SCENE[text(scene)]
    if (lead) lead({ id: text(messageId), extCode: text(extCode) })
    else show('pages/page/workspace/engineer/message')
  },
  26: content,
  27: material,
  100: message,
}

/** Opens the page of a notice that the user has tapped. Unknown kinds are ignored. */
export function handlePushClick(extras: Extras): void {
  // On an iPhone, notices of the chat have their type inside `aps`.
  const kind = Number(extras.noticeType ?? record(extras.aps).noticeType)
  BY_TYPE[kind]?.(extras)
  // Marks the message as read, except if only the list of all messages was opened.
  const { messageId, scene } = extras
  if (messageId && (kind !== 24 || BY_SCENE[text(scene)]))
    messageDetail({ id: text(messageId) }, { quiet: true }).catch(() => {})
}

type TappedMessage = Pick<AppMessage, 'id'> & { extCode: string }

const signCheck =
  (hideResult: boolean) =>
  ({ id }: TappedMessage) =>
    show('pages/page/suborder/serviceManagement/signinfo', { id, hideResult })
const taskOrder = ({ extCode: orderCode }: TappedMessage) =>
  show('pages/page/suborder/projectManage/taskOrderDetail', { orderCode })
const project = ({ extCode: networkNo }: TappedMessage) =>
  show('pages/page/suborder/projectManage/projectDetail', { networkNo })

const toldOrder = ({ extCode: orderCode }: TappedMessage) => managed({ orderCode, businessCategoryCode: 20 })

const application =
  (type: string) =>
  ({ extCode: id }: TappedMessage) =>
    show('pages/page/onSite/projectService/reportedToApplicationInfo', { id, type })

const BY_SCENE: Record<string, (message: TappedMessage) => unknown> = {
  28000: ({ id }) => show('pages/page/workspace/engineer/costCheckDetail', { id }),
  26300: toldOrder,
  40000: signCheck(false),
  40002: signCheck(true),
  51001: ({ extCode }) =>
    show('pages/page/webView/materialWebview', { type: '服务商城', orderCode: extCode }),
  61002: taskOrder,
  61777: inRole(leaders, ({ id, extCode }: TappedMessage) =>
    show('pages/page/personal/member/recentPhotoApprovalDetail', { recordId: id, recentPhotoId: extCode }),
  ),
  61783: () => switchTab('pages/page/im/home'),
  61785: project,
  61786: project,
  [SCENE.givenChange]: inRole(leaders, ({ extCode: id }: TappedMessage) =>
    show('pages/page/workspace/engineer/pcsureDetail', { id }),
  ),
  [SCENE.changeToCheck]: inRole(engineers, ({ extCode: changeNo }: TappedMessage) =>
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
  [SCENE.quotation]: inRole(prices, ({ extCode: orderCode }: TappedMessage) =>
    serviceOrder({ orderCode, businessCategoryCode: 20, taskType: KIND.price }),
  ),
  [SCENE.order]: toldOrder,
  [SCENE.work]: ({ extCode }) => workOrder(Object.fromEntries(new URLSearchParams(extCode))),
  // Users who belong to a provider can't open the page for applicants.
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
  [SCENE.wallet]: inRole(alone, () => show('pages/page/personal/wallet/wallet')),
  [SCENE.deposit]: inRole(alone, () => show('pages/page/personal/deposit/deposit')),
  [SCENE.notice]: ({ extCode }) => handlePushClick(record(extCode)),
}

/** Opens the page for a message. Answers false if there is none, and the message has only a text. */
export function openTold({ id, scene, extCode }: AppMessage): boolean {
  const lead = BY_SCENE[Number(scene)]
  lead?.({ id, extCode: extCode ?? '' })
  return !!lead
}
