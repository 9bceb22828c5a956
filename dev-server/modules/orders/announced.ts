import { TASK } from '../../../src/api/records/order'
import { SCENE } from '../../../src/api/records/notice'
import { WORK } from '../../../src/api/records/states'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { isSeeding } from '../../scenarios'
import { caller } from '../../store'
import { isAdministrator, peopleOf, seesPrices } from '../../who'
import { owesLog } from '../attendance/logs'
import { tell } from '../notices/messages'
import { membersOf, workOrdersOf, type WorkOrder } from '../workorders/model'
import { isAppointed, orders, siteOf, type Order } from './model'
import { whenMoved, type Move, type Moved } from './moves'

/** The messages to people when something happens to an order. Nobody gets a message about his own action. */

// ---- Groups of readers ----

/** People who may see the provider's prices. */
export const bossesOf = ({ supplierId }: Order) => peopleOf(supplierId, seesPrices).map(({ id }) => id)
/** The provider's administrators, who accept orders and send engineers. */
export const sendersOf = ({ supplierId }: Order) => peopleOf(supplierId, isAdministrator).map(({ id }) => id)

const others = (people: string[]) => people.filter((id) => id !== caller())
/** Whether the order's provider is this one engineer, who works alone and needs no message about his own order. */
const isAlone = (order: Order, id: string) => sendersOf(order).join() === id

/** Opens the service order. */
const toOrder = ({ orderCode, businessCategoryCode }: Order) => ({
  noticeType: 10,
  orderCode,
  businessCategoryCode,
})

/** Opens the work order, both from the message and from the notice. */
function toWork({ id, operatorId }: WorkOrder, { orderCode, businessCategoryCode }: Order) {
  const known = { id, orderCode, businessCategoryCode: String(businessCategoryCode), operatorId }
  return {
    scene: SCENE.work,
    extCode: String(new URLSearchParams(known)),
    push: { noticeType: 13, ...known },
  }
}

// ---- Messages for each event ----

interface News {
  title: string
  what: string
  /** The team, or the provider's administrators; by default both. Texts with amounts are only for "bosses". */
  to?: 'team' | 'senders' | 'bosses'
  /** Only the team of this work order gets the message. */
  work?: WorkOrder
  /** The ids of the team members who get it; by default all. */
  only?: string[]
}

/** Sends a message to everybody concerned, only one to each. */
export function tellOrder(order: Order, { title, what, to, work, only }: News): void {
  if (order.past || isSeeding()) return
  const site = siteOf(order).networkName
  const office = to === 'team' ? [] : others(to === 'bosses' ? bossesOf(order) : sendersOf(order))
  tell(office, {
    title,
    content: `${site}的服务单：${what}`,
    scene: SCENE.order,
    extCode: order.orderCode,
    push: toOrder(order),
  })
  const told = new Set(office)
  const open = workOrdersOf(order.orderCode).filter(({ workStatus }) => workStatus === WORK.open)
  for (const one of to && to !== 'team' ? [] : work ? [work] : open) {
    const team = others(membersOf(one)).filter((id) => !told.has(id) && (!only || only.includes(id)))
    tell(team, {
      title,
      content: `${site}的${order.taskName}工单：${what}`,
      ...toWork(one, order),
    })
    for (const id of team) told.add(id)
  }
}

interface Told {
  title: string | ((moved: Moved) => string)
  what: (moved: Moved) => string
  to?: 'team' | 'senders'
}

const why = (moved: Moved) => moved.why ?? ''
/** Whoever was there already, or needs no appointment, comes without a new one. */
function comeThen({ order }: Moved): string {
  if (!isAppointed(order)) return '请与用户约定上门时间'
  return (order.confirmVisitTime ?? 0) > now() ? '请按预约时间上门' : '请尽快安排上门'
}

/** The texts for each move. `null`: there is no message, or each group gets its own text, see below. */
const NOTICES: Record<Move, Told | null> = {
  appoint: {
    title: '已约定上门时间',
    what: ({ order }) => `请于${date(order.confirmVisitTime!, 'M月d日 hh:mm')}上门`,
  },
  visitFails: { title: '用户取消', what: () => '用户表示不再需要，请等待项目经理确认，暂勿上门' },
  lock: { title: '请暂勿进场', what: () => '现场还不能施工，可以进场时会通知您' },
  unlock: { title: '可以进场', what: (moved) => `现场可以施工了，${comeThen(moved)}` },
  customerCancels: { title: '用户取消订单', what: () => '用户取消了订单，请先不要上门' },
  customerAgrees: { title: '用户同意继续', what: (moved) => `用户同意继续，${comeThen(moved)}` },
  requestDecided: {
    title: (moved) => `问题反馈${why(moved).split('：', 1)[0]}`,
    what: (moved) => why(moved).replace(/^.*?：/, ''),
  },
  mustAcceptOnline: { title: '本单需在线验收', what: () => '完成工单前，请联系项目经理在线验收', to: 'team' },
  acceptOnline: { title: '在线验收通过', what: () => '用户已在线验收，可以完成工单' },
  checkPassed: { title: '离场质检通过', what: () => '质检已通过，可以离场', to: 'team' },
  checkFailed: { title: '离场质检未通过', what: why, to: 'team' },
  branchAccept: { title: '验收通过', what: () => '分公司验收通过', to: 'senders' },
  officeAccept: { title: '验收通过', what: () => '总部验收通过', to: 'senders' },
  dismiss: {
    title: '工单被驳回',
    what: ({ work }) => `需要继续处理：${work!.dismissed!.reason}`,
    to: 'team',
  },
  cancel: { title: '服务单已作废', what: ({ order }) => order.cancelled!.reason, to: 'senders' },
  assign: null,
  reject: null,
  signin: null,
  dispatch: null,
  recall: null,
  arrive: null,
  finish: null,
  rectify: null,
  feedback: null,
  returnAcceptance: null,
  audit: null,
  invoice: null,
  refuseInvoice: null,
  approveInvoice: null,
  pay: null,
  payOut: null,
  give: null,
  decline: null,
  takeOn: null,
  begin: null,
  handOver: null,
  sendBack: null,
  takeOver: null,
  workEnds: null,
}

whenMoved(Object.keys(NOTICES) as Move[], (moved) => {
  const told = NOTICES[moved.name]
  if (!told) return
  const { title, what, to } = told
  const { order, work, only } = moved
  const words = typeof title === 'string' ? title : title(moved)
  tellOrder(order, { title: words, what: what(moved), to, work, only })
})

// ---- Different texts for each group ----

whenMoved('assign', ({ order, why }) => {
  // No message if the provider has written the order himself, or taken it from the pool.
  if (order.past || order.orderSource === '120' || order.pool) return
  tell(sendersOf(order), {
    title: `新的${order.taskName}服务单`,
    content: `${siteOf(order).networkName}的服务单${why ?? '待签收，请及时处理'}。`,
    scene: 90000,
    extCode: order.orderCode,
    push: toOrder(order),
  })
})

/** Tells the team of a new work order, or some new members. */
export function tellSent(work: WorkOrder, order: Order, people = membersOf(work)): void {
  if (order.past || isSeeding()) return
  tell(
    others(people).filter((id) => !isAlone(order, id)),
    {
      title: `新的${order.taskName}工单`,
      content: `${siteOf(order).networkName}的任务已派给您，请及时查看。`,
      ...toWork(work, order),
    },
  )
}

/**
 * Asks somebody for the log of his day at the site, which others have ended for him. The message opens the log, also if
 * he can't open the order any more.
 */
function logToWrite(id: string, work: WorkOrder, order: Order) {
  const { orderCode, businessCategoryCode, projectCode, taskType } = order
  // The logs of chain stores belong to their tasks, so they aren't requested here.
  if (order.taskType === TASK.project || !owesLog(work, id)) return undefined
  const { id: workId, workOrderCode } = work
  const known = { orderCode, projectCode, taskType, businessCategoryCode: String(businessCategoryCode) }
  const day = { ...known, id: workId, workOrderCode, operatorId: id, isSignOut: 'false' }
  return { scene: SCENE.dayLog, extCode: String(new URLSearchParams(day)) }
}
const ASKS_FOR_LOG = '，请提交当天的工作日志'

/** Tells somebody that he is no longer needed. */
export function tellWithdrawn(id: string, work: WorkOrder, how: '作废' | '改派'): void {
  const order = orders.get(work.orderCode)!
  if (isAlone(order, id) || id === caller()) return
  const { orderCode } = order
  const log = logToWrite(id, work, order)
  tell(id, {
    title: `工单已${how}`,
    content: `${siteOf(order).networkName}的${order.taskName}工单已${how}，您无需再上门${log ? ASKS_FOR_LOG : ''}。`,
    ...(log ?? { scene: 0, extCode: orderCode }),
    push: { noticeType: 24, orderCode },
  })
}

const ENDED = { title: '工单已完成', what: '现场工作已完成，无需再上门' }

/** Asks whoever was still at the site when the work order ended for the log of his day. */
export function askForLogs(work: WorkOrder): void {
  const order = orders.get(work.orderCode)!
  if (order.past || isSeeding()) return
  for (const id of others(membersOf(work))) {
    const log = logToWrite(id, work, order)
    const content = `${siteOf(order).networkName}的${order.taskName}工单已完成${ASKS_FOR_LOG}。`
    if (log)
      tell(id, { title: ENDED.title, content, ...log, push: { noticeType: 24, orderCode: order.orderCode } })
  }
}

whenMoved('workEnds', ({ order, work }) => {
  const asked = (id: string) => !!logToWrite(id, work!, order)
  tellOrder(order, { ...ENDED, to: 'team', work, only: membersOf(work!).filter((id) => !asked(id)) })
})

/** The work at the site is finished, and the provider must submit the result. */
whenMoved('finish', ({ order }) => {
  const works = workOrdersOf(order.orderCode)
  if (order.past || works.some(({ operatorId }) => isAlone(order, operatorId))) return
  tell(others(sendersOf(order)), {
    title: '服务单待反馈',
    content: `${siteOf(order).networkName}的现场工作已完成，请反馈提交。`,
    scene: 26300,
    extCode: order.orderCode,
    push: toOrder(order),
  })
})

whenMoved('returnAcceptance', ({ order }) =>
  tell(sendersOf(order), {
    title: '服务单验收未通过',
    content: `${siteOf(order).networkName}的验收被退回：${order.returned!.reason}`,
    scene: 26300,
    extCode: order.orderCode,
    push: toOrder(order),
  }),
)
