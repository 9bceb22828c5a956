import { leadsProvider, who, type Role, type User } from '../../who'
import { procjectChangeApply, procjectChangeDetail, procjectChangeLog } from '../../../src/api/changes'
import type { ChangeStep, NewAmountChange } from '../../../src/api/records/change'
import { plus } from '../../../src/lib/decimal'
import { at, now } from '../../clock'
import type { KindsOf } from '../../kinds'
import { on, refuse } from '../../on'
import { seed, step } from '../../scenarios'
import { collection, newId } from '../../store'
import { tell } from '../notices/messages'
import { changeCost, priceOf } from '../orders/costs'
import { isOpen, nextCode, orders, projectOf, siteOf, stateName } from '../orders/model'
import { orderFor, workOrders } from '../workorders/model'

/** Somebody asks for another amount for an order. It changes nothing before the maker has agreed. */
interface Application {
  changeNo: string
  orderCode: string
  userId: string
  reason: string
  by: number
  words: string
  pictures: string
  before: number
  state: '待审核' | '审核中' | '已通过' | '已驳回'
  answer: string
  road: ChangeStep[]
}
const applications = collection<Application>('amountChanges', 'changeNo')

const MOST_PICTURES = 6

function apply(user: User, role: Role, given: NewAmountChange): Application {
  const order = orderFor(user, given.changeOrderNo, role)
  if (!isOpen(order)) refuse(`订单${stateName(order)}，不能申请变更`)
  if (!given.changeRemark) refuse('请选择变更原因')
  if (!/^-?\d+(\.\d+)?$/.test(given.costMoney)) refuse('请正确填写变更金额')
  if (given.attachCodes.split(',').length > MOST_PICTURES) refuse(`最多上传${MOST_PICTURES}张凭证`)
  const by = Number(given.costMoney)
  if (plus(priceOf(order), by) < 0) refuse('变更后的金额不能小于0')
  const administers = leadsProvider(user, role)
  return applications.add({
    changeNo: nextCode('BG'),
    orderCode: order.orderCode,
    userId: user.id,
    reason: given.changeRemark,
    by,
    words: given.changeContent.trim(),
    pictures: given.attachCodes,
    before: priceOf(order),
    // An engineer's application goes by his provider first.
    state: administers ? '审核中' : '待审核',
    answer: '',
    road: [noted(user.name, '提交变更申请')],
  })
}

const noted = (createUserName: string, content: string): ChangeStep => ({
  id: newId(),
  createUserName,
  createTime: now(),
  content,
})

function decide(one: Application, accept: boolean, answer: string): void {
  if (!['待审核', '审核中'].includes(one.state)) refuse('该申请已处理')
  const order = orders.get(one.orderCode)!
  one.state = accept ? '已通过' : '已驳回'
  one.answer = accept ? '' : answer
  one.road.push(noted(projectOf(order).manager.name, accept ? '同意变更' : answer))
  if (accept && one.by) changeCost(order, one.by, one.words || one.reason)
  tell(one.userId, {
    title: '项目变更申请',
    content: `${siteOf(order).networkName}的变更申请${accept ? '已通过' : `被驳回：${answer}`}`,
  })
}

/** Read by whoever may read the order. */
function applicationFor(user: User, role: Role, changeNo: unknown): Application {
  const one = applications.get(String(changeNo)) ?? refuse('变更申请不存在')
  orderFor(user, one.orderCode, role)
  return one
}

on(procjectChangeApply, ({ data, user, role }) => apply(user, role, data).changeNo, {
  stores: {
    changeOrderNo: 'text',
    changeRemark: 'text',
    changeContent: 'text',
    costMoney: 'text',
    attachCodes: 'text',
  } as const satisfies KindsOf<NewAmountChange>,
})

on(procjectChangeDetail, ({ data, user, role }) => {
  const one = applicationFor(user, role, data.changeNo)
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
    ...(leadsProvider(user, role) && { beforeChangeMoney: one.before }),
    returnReason: one.answer,
  }
})

on(procjectChangeLog, ({ data, user, role }) => applicationFor(user, role, data.changeNo).road)

step('decideAmount', {
  title: '审批项目变更申请',
  records: () =>
    applications
      .filter(({ state }) => ['待审核', '审核中'].includes(state))
      .map(({ changeNo, by, orderCode }) => ({
        id: changeNo,
        title: `${changeNo} ${by > 0 ? '+' : ''}${by}元 ${siteOf(orders.get(orderCode)!).networkName}`,
      })),
  ways: [
    { title: '同意', more: { accept: true } },
    { title: '驳回', more: { accept: false } },
  ],
  run: (
    id,
    { accept = true, answer = '工程量与现场照片不符，请补充凭证。' }: { accept?: boolean; answer?: string },
  ) => decide(applications.get(id)!, accept, answer),
})

/** One of each answer, on the engineer's orders under way. */
seed('amounts', ['workorders', 'costs'], () => {
  const engineer = who('13900000001')!
  const [first, second] = workOrders.filter(
    (work) => work.operatorId === engineer.id && isOpen(orders.get(work.orderCode)!),
  )
  const ask = (orderCode: string, costMoney: string, changeRemark: string, changeContent: string) =>
    apply(engineer, engineer.roleList[0]!, {
      applyType: 0,
      attachCodes: '',
      changeIncomeNo: '',
      changeOrderNo: orderCode,
      costMoney,
      changeRemark,
      changeContent,
    })
  const days = (count: number) => now() - count * 86_400_000
  const refused = at(days(6), () =>
    ask(first!.orderCode, '600', '实施方案', '吊顶内无桥架，需另行敷设线管约 80 米。'),
  )
  at(days(5), () => decide(refused, false, '线管已含在辅材清单中，请核对后重新申请。'))
  ask(second!.orderCode, '-120.5', '其它原因', '')
})
