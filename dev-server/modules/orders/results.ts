/** The end of an order for its provider: submitting the result, cancelling, and returning work orders. */
import { BUSINESS } from '../../../src/api/records/order'
import { DAY, HOUR } from '../../../src/lib/time'
import {
  reasonList2,
  feedback,
  feedbackTimeout,
  getCancleScene,
  orderCancleSubmit,
  subOrderDelete,
  subOrderDismiss,
} from '../../../src/api/orders'
import type { Reason } from '../../../src/api/records/serviceOrder'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, refuse, whole, type Call } from '../../on'
import { cancel, dismiss, feedBack, recall } from '../workorders/life'
import { orderFor, orderOf, workOrderFor, type WorkOrder } from '../workorders/model'
import type { Order } from './model'
import { orderToAct } from './provider'

// ---- Lists of reasons ----

/** The trees of reasons, by their codes. All have the same endpoint, so they are collected here. */
const REASONS: Record<string, Reason[]> = {
  // Reasons for a late result.
  5: [
    { label: '用户现场不具备条件', value: '501' },
    { label: '货物延迟到达', value: '502' },
    { label: '用户要求改期', value: '503' },
    { label: '人员调配不及时', value: '504' },
    { label: '其他', value: '599' },
  ],
  // Faults of products.
  10: [
    { label: '开箱即损', value: '1001' },
    { label: '不通电或反复重启', value: '1002' },
    { label: '无图像或图像异常', value: '1003' },
    { label: '显示屏花屏、暗线或坏点', value: '1004' },
    { label: '配件缺失', value: '1005' },
    { label: '型号与清单不符', value: '1006' },
    { label: '其他', value: '1099' },
  ],
}

/**
 * Searches only the top level of a tree. `reasonOf(5, '503')` finds the changed date, while an
 * unknown code or value gives undefined.
 */
export const reasonOf = (code: number, value: string): Reason | undefined =>
  REASONS[code]?.find((reason) => reason.value === value)

// `tail` is the part of the request that names the tree, such as 5 or 10.
on(reasonList2, ({ tail }) => REASONS[tail] ?? refuse('没有可选的原因'))

// ---- The result ----

const isLate = ({ needCompletionTime }: Order) => !!needCompletionTime && now() > needCompletionTime

on(feedbackTimeout, ({ data, user, role }) => {
  const order = orderFor(user, data.orderCode, role)
  // Stays 0 without a deadline or before it has passed, and 0 then means "not late" for both
  // fields below.
  const late = isLate(order) ? now() - order.needCompletionTime! : 0
  // Whole days first, then whole hours of the rest. 26 hours give 1天2小时, and 24.5 hours give 1天
  // because zero hours are left out after a day. Twenty minutes give 1小时, so a late order never
  // shows an empty duration.
  const [days, hours] = [Math.floor(late / DAY), Math.floor((late % DAY) / HOUR)]
  return {
    isTimeOut: late ? 1 : 0,
    timeOut: late ? `${days ? `${days}天` : ''}${hours || !days ? `${hours || 1}小时` : ''}` : '',
    needCompletionTime: order.needCompletionTime ? date(order.needCompletionTime) : '',
  }
})

/** Also accepts "2024-3-5 9:7:00". */
function readTime(text: string): number {
  // Splitting at everything that isn't a digit turns "2024-3-5 9:7:00" into 2024, 3, 5, 9, 7, 0,
  // read as local time with months counted from 0. An empty text or one without seconds leaves
  // parts undefined and ends as NaN, which the caller checks.
  const [year, month, day, hour, minute, second] = text.split(/\D+/).map(Number)
  return +new Date(year!, month! - 1, day, hour, minute, second)
}

on(feedback, (call) => {
  const { orderCode, completionTime, operateDes, reasonId, timeOutExplain } = call.data
  // Rights come first, then the time, then the explanation; `feedBack` changes the order only
  // after all three have passed.
  const order = orderToAct(call, orderCode)
  const time = readTime(completionTime)
  if (!Number.isFinite(time)) refuse('请选择完工时间')
  // Lateness is measured at the moment of sending, not by the completion time entered. Sales
  // orders need no explanation, and one made of blanks doesn't count.
  if (isLate(order) && order.businessCategoryCode !== BUSINESS.sale && !timeOutExplain.trim())
    refuse('请填写超期说明')
  const handedIn = feedBack(order, { completionTime: time, operateDes, reasonId, timeOutExplain })
  // `false` means that products are still unregistered. `whole` sends the complete answer, so that
  // the page gets the message together with `data: false`.
  return handedIn || whole({ status: 0, data: false, message: '产品登记未完成，请先完成产品登记后提交反馈' })
})

// ---- "作废", for orders that the provider has written himself ----

const SCENES: Reason[] = [
  {
    label: '用户原因',
    value: '1',
    children: [
      { label: '用户取消需求', value: '101' },
      { label: '用户已自行解决', value: '102' },
    ],
  },
  {
    label: '订单信息有误',
    value: '2',
    children: [
      { label: '重复下单', value: '201' },
      { label: '网点选择错误', value: '202' },
    ],
  },
  { label: '其他', value: '9' },
]

on(getCancleScene, () => SCENES)

on(orderCancleSubmit, (call) => {
  const order = orderToAct(call, call.data.taskNo)
  // Acting for the provider isn't enough: the order must have source 120 and have been created by
  // this very account.
  if (order.orderSource !== '120' || order.creator.account !== call.user.domainAccount)
    refuse('只能作废自己创建的维护单')
  cancel(order, call.data.cancelCode, call.data.cancelReason)
})

// ---- Actions for work orders ----

function workToAct(call: Pick<Call, 'user' | 'role'>, id: unknown): WorkOrder {
  const work = workOrderFor(call.user, id, call.role)
  // Called for its refusal only. An engineer may find his work order and still not be allowed to
  // delete or dismiss it.
  orderToAct(call, orderOf(work).orderCode)
  return work
}

on(subOrderDelete, (call) => recall(workToAct(call, call.data.id)))
on(subOrderDismiss, (call) => dismiss(workToAct(call, call.data.id), String(call.data.reason ?? '')))
