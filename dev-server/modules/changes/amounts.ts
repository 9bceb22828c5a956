/*
 * Handles applications to change the amount of an order, from the request to the maker's decision.
 * `apply` stores an engineer's application for his provider to look at, `check` passes it on or
 * voids it, and `decide` accepts, refuses or returns it; an administrator's application skips the
 * middle step. Each step adds to the history in `road`, and the later ones also reset the readers
 * and send notices. Only acceptance touches the order's price. Cancelling the order voids whatever
 * is still undecided.
 */
import {
  isAdministrator,
  leadsProvider,
  managesEngineers,
  peopleOf,
  who,
  type Role,
  type User,
} from '../../who'
import {
  procjectChangeApply,
  procjectChangeCheck,
  procjectChangeDetail,
  procjectChangeLog,
} from '../../../src/api/changes'
import type { ChangeCheck, ChangeStep, NewAmountChange } from '../../../src/api/records/change'
import { plus } from '../../../src/lib/decimal'
import { DAY } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { on, refuse } from '../../on'
import { seed, makerSteps } from '../../scenarios'
import { collection, newId } from '../../store'
import { tellOf } from '../notices/messages'
import { changeCost, priceOf } from '../orders/costs'
import { isOpen, nextCode, orders, projectOf, siteOf, stateName, type Order } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { orderFor, workOrders } from '../workorders/model'
import { givenFor } from './given'

const step = makerSteps('变更与问题反馈')

/** An application for another amount of an order. The price changes only after the maker has agreed. */
export interface Application {
  changeNo: string
  /**
   * Copied from the order when the application is made. `applicationFor` compares it with the
   * order's present provider, which may be another one by then.
   */
  supplierId: string
  time: number
  orderCode: string
  userId: string
  reason: string
  /**
   * The difference in yuan, not the new total: -120.5 makes the order cheaper by that much.
   */
  by: number
  words: string
  /**
   * File codes, separated by commas.
   */
  pictures: string
  /** The order's price at the time of the decision; until then `beforeOf` computes it. */
  before: number
  /** The first amount, if the provider has corrected it. */
  first: number | null
  state: (typeof STATES)[number]
  /** Why the maker has returned the application, and the amount to which he would agree. */
  answer: string
  /**
   * On acceptance this equals `by`. After a return it is the maker's counter-offer, or null if he
   * named none, and the next `check` that confirms clears it.
   */
  confirmed: number | null
  /**
   * The history, the oldest step first.
   */
  road: ChangeStep[]
  /** The users who have opened it since its last change. */
  read: string[]
}
/** 待审核: the provider must check the application; 审核中: the maker decides. In the order of the lists. */
export const STATES = ['待审核', '审核中', '已通过', '已驳回', '已作废'] as const
export const applications = collection<Application>('amountChanges', 'changeNo')

const MOST_PICTURES = 6

type Wanted = Pick<NewAmountChange, 'changeRemark' | 'changeContent' | 'costMoney' | 'attachCodes'>

/** Checks the requested amount. */
function checked(order: Order, given: Wanted) {
  // Both `apply` and `check` come through here, so an order that was closed or repriced in between
  // is caught before the maker sees the application.
  if (!isOpen(order)) refuse(`订单${stateName(order)}，不能申请变更`)
  if (!given.changeRemark) refuse('请选择变更原因')
  // The pattern must come before the conversion to a number. It takes '80' and '-120.5', but not
  // '+5', '1.234' or an empty text.
  if (!/^-?\d+(\.\d{1,2})?$/.test(given.costMoney)) refuse('请正确填写变更金额，最多两位小数')
  // An empty text splits into one part, so an application without pictures passes. Six codes pass
  // and seven are refused.
  if (given.attachCodes.split(',').length > MOST_PICTURES) refuse(`最多上传${MOST_PICTURES}张凭证`)
  const by = Number(given.costMoney)
  // With a price of 100, a change of -100 is allowed and one of -100.01 is not.
  if (plus(priceOf(order), by) < 0) refuse('变更后的金额不能小于0')
  return { reason: given.changeRemark, by, words: given.changeContent.trim(), pictures: given.attachCodes }
}

/** The people who decide for the provider whether an application is sent to the maker. */
const decidersOf = (supplierId: string) => peopleOf(supplierId, managesEngineers).map(({ id }) => id)

function apply(user: User, role: Role, given: NewAmountChange): Application {
  const order = orderFor(user, given.changeOrderNo, role)
  // Comes before anything is stored, so a refused request leaves no application behind.
  const wanted = checked(order, given)
  const direct = isAdministrator(user, role)
  const one = applications.add({
    changeNo: nextCode('BG'),
    orderCode: order.orderCode,
    supplierId: order.supplierId,
    userId: user.id,
    time: now(),
    ...wanted,
    first: null,
    before: priceOf(order),
    // An engineer's application must be checked by his provider first.
    state: direct ? '审核中' : '待审核',
    answer: '',
    confirmed: null,
    road: [noted(user.name, '提交变更申请')],
    read: [user.id],
  })
  const asks = `${user.name}为${siteOf(order).networkName}申请变更金额，请审核。`
  // An administrator's application goes straight to the maker, so there is nobody at the provider
  // to ask.
  if (!direct) tellOf(decidersOf(order.supplierId), 'changeToCheck', one.changeNo, '项目变更申请', asks)
  return one
}

const isUndecided = ({ state }: Application) => state === '待审核' || state === '审核中'
/**
 * While an application is undecided, its price follows the order; afterwards the stored one
 * counts. Callers must therefore use this before they change the state or the cost.
 */
const beforeOf = (one: Application): number =>
  isUndecided(one) ? priceOf(orders.get(one.orderCode)!) : one.before

/** If an order is cancelled, the applicants are told. */
whenMoved(['cancel', 'reject', 'decline'], ({ order }) => {
  for (const one of applications.filter((each) => each.orderCode === order.orderCode && isUndecided(each))) {
    // Must precede the new state: once that is set, `beforeOf` would return the old stored price
    // instead of the current one.
    one.before = beforeOf(one)
    one.state = '已作废'
    // Nobody has seen the new state yet, so it counts as unread again, even for the author.
    one.read = []
    one.road.push(noted(projectOf(order).manager.name, '订单已作废或改派，变更申请随之作废'))
    const content = `${siteOf(order).networkName}的变更申请已随订单作废`
    tellOf(one.userId, 'askedChange', one.changeNo, '项目变更申请', content)
  }
})

/**
 * Only builds the step; the caller must add it to the application's `road`.
 */
const noted = (createUserName: string, content: string): ChangeStep => ({
  id: newId(),
  createUserName,
  createTime: now(),
  content,
})

/**
 * A returned application goes back to the state of a new one, so that the provider can run `check`
 * on it again.
 */
const ANSWERS = { accept: '已通过', refuse: '已驳回', return: '待审核' } as const
interface Answer {
  way: keyof typeof ANSWERS
  words?: string
  /** The amount to which the maker would agree. */
  confirmed?: number
}

/** The maker's decision. If he returns the application, the provider corrects or withdraws it. */
function decide(one: Application, { way, words = '', confirmed }: Answer): void {
  // Only an application that waits for the maker can be decided, which also keeps a second
  // acceptance from changing the cost twice.
  if (one.state !== '审核中') refuse(one.state === '待审核' ? '该申请待服务商审核' : '该申请已处理')
  const order = orders.get(one.orderCode)!
  // Takes the price before `changeCost` runs. For a price of 500 and a change of 80, `before`
  // stays 500.
  one.before = beforeOf(one)
  one.state = ANSWERS[way]
  one.answer = words
  one.confirmed = way === 'accept' ? one.by : (confirmed ?? null)
  one.read = []
  one.road.push(noted(projectOf(order).manager.name, way === 'accept' ? '同意变更' : words))
  // A change of 0 is accepted without a cost entry. Without a description, the reason serves as
  // its text.
  if (way === 'accept' && one.by) changeCost(order, one.by, one.words || one.reason)
  const said = { accept: '已通过', refuse: `被驳回：${words}`, return: `被退回：${words}` }[way]
  const content = `${siteOf(order).networkName}的变更申请${said}`
  // The provider's deciders are told only of a return, since then it is their turn again.
  const deciders = way === 'return' ? decidersOf(one.supplierId) : []
  tellOf(deciders, 'changeToCheck', one.changeNo, '项目变更申请', content)
  // An author who is also a decider has already had the notice above and doesn't get a second one.
  if (!deciders.includes(one.userId)) tellOf(one.userId, 'askedChange', one.changeNo, '项目变更申请', content)
}

/** The provider's decision: he sends the application to the maker, perhaps with corrections, or rejects it. */
function check(one: Application, user: User, role: Role, data: ChangeCheck): void {
  // Being the author is enough to read an application, but not to decide on it.
  if (!managesEngineers(user, role) || user.supplierId !== one.supplierId) refuse('只有服务商管理员可以审核')
  if (one.state !== '待审核') refuse(`该申请${one.state}，不能再修改`)
  const order = orders.get(one.orderCode)!
  // 0 voids the application, as a number or as text; 1 confirms it.
  const voids = Number(data.state) === 0
  if (voids && !data.cancelReason?.trim()) refuse('输入原因不能为空')
  // Voiding skips the checks of the amount, so it still works when the order is no longer open.
  if (!voids) {
    const wanted = checked(order, data)
    // Must run before the new values are assigned. It keeps the very first amount: after 450, 420
    // and 300, `first` is still 450.
    if (wanted.by !== one.by) one.first ??= one.by
    Object.assign(one, wanted, { answer: '', confirmed: null })
  }
  // Again before the new state, since a voided application keeps this price for good.
  one.before = beforeOf(one)
  one.state = voids ? '已作废' : '审核中'
  one.read = [user.id]
  one.road.push(noted(user.name, voids ? `作废：${data.cancelReason!.trim()}` : '确认变更申请'))
  const became = voids ? `已作废：${data.cancelReason!.trim()}` : '已提交澜图审核'
  const content = `${siteOf(order).networkName}的变更申请${became}`
  // Whoever voids or confirms his own application needs no notice of it.
  if (one.userId !== user.id) tellOf(one.userId, 'askedChange', one.changeNo, '项目变更申请', content)
}

/** An application can be read by its author, and by anybody of the order's provider who may read the order. */
function applicationFor(user: User, role: Role, changeNo: unknown): Application {
  const one = applications.get(String(changeNo ?? '')) ?? refuse('变更申请不存在')
  // The author comes before the check of the order, so he can still read his application if the
  // order has gone to another provider.
  if (one.userId === user.id) return one
  // A new provider may read the order, but not the application that the earlier one made for it.
  if (orderFor(user, one.orderCode, role).supplierId !== one.supplierId) refuse('无权查看该变更申请')
  return one
}

on(procjectChangeApply, ({ data, user, role }) => apply(user, role, data).changeNo)

// The right to read is checked first and the right to decide after it, inside `check`.
on(procjectChangeCheck, ({ data, user, role }) =>
  check(applicationFor(user, role, data.changeNo), user, role, data),
)

on(procjectChangeDetail, ({ data, user, role }) => {
  // The number may belong to a change that `givenFor` knows; its answer is then returned as it is,
  // and no application is looked up.
  const given = givenFor(user, role, data.changeNo)
  if (given) return given
  const one = applicationFor(user, role, data.changeNo)
  if (!one.read.includes(user.id)) one.read.push(user.id)
  // An application concerns one order, so the list has a single item with the same amount as
  // above. The price before the change goes only to those who lead the provider, and a confirmed
  // amount of 0 is still sent, since only null leaves it out.
  return {
    changeIncomeNo: one.changeNo,
    projectName: projectOf(orders.get(one.orderCode)!).projectName,
    changeRemark: one.reason,
    costMoney: one.by,
    changeStateName: one.state,
    networkLists: [
      {
        changeOrderNo: one.orderCode,
        changeContent: one.words,
        costAmount: one.by,
        attachCodes: one.pictures,
      },
    ],
    ...(leadsProvider(user, role) && { beforeChangeMoney: beforeOf(one) }),
    returnReason: one.answer,
    ...(one.confirmed !== null && { confirmedAmount: one.confirmed }),
  }
})

// Reading the history doesn't mark the application as read; only the details do.
on(procjectChangeLog, ({ data, user, role }) => applicationFor(user, role, data.changeNo).road)

step('decideAmount', {
  title: '审批项目变更申请',
  // Offers only what `decide` would take. A positive amount gets a plus sign, while a negative one
  // brings its own: '+80元', '-120.5元'.
  records: () =>
    applications
      .filter(({ state }) => state === '审核中')
      .map(({ changeNo, by, orderCode }) => ({
        id: changeNo,
        title: `${changeNo} ${by > 0 ? '+' : ''}${by}元 ${siteOf(orders.get(orderCode)!).networkName}`,
      })),
  ways: [
    { title: '同意', more: { way: 'accept' } },
    { title: '退回', more: { way: 'return', confirmed: 100 } },
    { title: '驳回', more: { way: 'refuse' } },
  ],
  // The default words apply only to a refusal or a return, which need a reason; an acceptance has
  // none.
  run: (id, { way = 'accept', words = '工程量与现场照片不符，请补充凭证。', confirmed }: Partial<Answer>) =>
    decide(applications.get(id)!, { way, words: way === 'accept' ? '' : words, confirmed }),
})

/** An application in each state, for an engineer's orders in progress. */
seed('amounts', ['workorders', 'costs'], () => {
  const engineer = who('13900000001')!
  const admin = who('13900000000')!
  // Only open orders, because `checked` refuses the others.
  const codes = workOrders
    .filter((work) => work.operatorId === engineer.id && isOpen(orders.get(work.orderCode)!))
    .map(({ orderCode }) => orderCode)
  // `at` is a position in the list here, not the clock function. It wraps round, so with four
  // orders position 5 means the second; at least one order is needed.
  const ask = (at: number, costMoney: string, changeRemark: string, changeContent: string, by = engineer) =>
    apply(by, by.roleList[0]!, {
      applyType: 0,
      attachCodes: '',
      changeIncomeNo: '',
      changeOrderNo: codes[at % codes.length]!,
      costMoney,
      changeRemark,
      changeContent,
    })
  // Sends the application's own values back, as a provider who corrects nothing would. `more`
  // replaces single ones.
  const confirm = (one: Application, more: Partial<ChangeCheck> = {}) =>
    check(one, admin, admin.roleList[0]!, {
      changeNo: one.changeNo,
      changeIncomeNo: one.changeNo,
      changeOrderNo: one.orderCode,
      changeRemark: one.reason,
      changeContent: one.words,
      costMoney: String(one.by),
      attachCodes: one.pictures,
      state: 1,
      ...more,
    })
  // Each application's steps must run in the order apply, check, decide, since each one refuses a
  // wrong state. The times follow that order.
  const ago = <T>(days: number, run: () => T) => at(now() - days * DAY, run)
  const refused = ago(6, () => ask(0, '600', '实施方案', '吊顶内无桥架，需另行敷设线管约 80 米。'))
  ago(5.5, () => confirm(refused))
  ago(5, () => decide(refused, { way: 'refuse', words: '线管已含在辅材清单中，请核对后重新申请。' }))
  // Nobody confirms this one, so it stays with the provider.
  ago(1, () => ask(1, '-120.5', '其它原因', ''))
  const passed = ago(9, () => ask(2, '80', '产品方案', '摄像机改为全景型号，支架另配。'))
  ago(8.5, () => confirm(passed))
  ago(8, () => decide(passed, { way: 'accept' }))
  // Asked for 450 and sent on as 420, so 450 is kept as the first amount. It then comes back with
  // an offer of 300 and waits for the provider again.
  const returned = ago(4, () => ask(3, '450', '质量问题', '原有网线断点多，重新敷设 6 条。'))
  ago(3.5, () => confirm(returned, { costMoney: '420' }))
  ago(3, () => decide(returned, { way: 'return', words: '按实际米数核算，请修改金额。', confirmed: 300 }))
  const void_ = ago(7, () => ask(4, '50', '其它原因', '停车费。'))
  ago(6.5, () => confirm(void_, { state: 0, cancelReason: '停车费已包含在服务费中。' }))
  // Made by the administrator, so it goes straight to the maker and is the one left for the step
  // 'decideAmount'.
  ago(2, () => ask(5, '260', '实施方案', '夜间施工，加班一晚。', admin))
})
