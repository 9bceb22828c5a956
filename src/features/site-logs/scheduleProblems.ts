import { MINUTE } from '@/lib/time'
import { ORDER } from '@/api/records/states'
import { date } from '@/lib/date'
import type { QueryOf } from '@/platform/pages'

/** The kinds of problems with an order's schedule. */
export const KIND = { visit: '改日上门', end: '延期完成', cancel: '用户取消' } as const
export type Kind = (typeof KIND)[keyof typeof KIND]

type Query = QueryOf<'pages/page/suborder/list/addProblem'>

/** Pages that open this one write missing values as "undefined" or "null", too. */
export const known = (value: string | undefined): string =>
  !value || value === 'undefined' || value === 'null' ? '' : value

/** A time from the query as a text; some pages pass a number. */
export function timeOf(value: string | undefined): string {
  const time = known(value)
  return /^\d+$/.test(time) ? date(time) : time
}

/** The kinds in the order in which they are shown, and whether the order's state allows them. */
export function offered(query: Query): { kind: Kind; on: boolean }[] {
  const { source, firstSignInTime, appointment, taskName, orderStatus, payableState } = query
  const overdue = source === 'yyOverdue'
  const mends = taskName === '整改'
  const state = Number(orderStatus)
  return [
    {
      kind: KIND.visit,
      on: overdue || (!known(firstSignInTime) && Number(appointment) === 1 && !mends),
    },
    { kind: KIND.end, on: !overdue && [ORDER.working, ORDER.toFeedback].some((one) => one === state) },
    {
      kind: KIND.cancel,
      on:
        !overdue &&
        [ORDER.offered, ORDER.toDispatch, ORDER.working].some((one) => one === state) &&
        payableState === '1' &&
        !mends,
    },
  ]
}

const LATE = ['项目暂停', '货不齐全', '环境不具备', '网电未通', '验收问题', '待试运行']
const OTHER_DAY = [
  '人员无法安排',
  '用户要求延期',
  '货不齐全',
  '网电不通',
  '设备返修',
  '天气原因',
  '疫情原因',
  '其他',
]
export const reasonsOf = (kind: Kind | ''): string[] => (kind === KIND.end ? LATE : OTHER_DAY)

/**
 * The latest new visit of a maintenance order: its deadline, unless that is over already. Other orders, and one that is
 * reported as overdue, have none.
 */
export function latestVisit({ taskName, source, timeYQYMD }: Query, now: number): string | undefined {
  const deadline = timeOf(timeYQYMD)
  const limits = taskName === '维护' && source !== 'yyOverdue'
  return limits && Date.parse(deadline.replace(' ', 'T')) > now ? deadline : undefined
}

/** The earliest new deadline: after the present one, or after now if that is over. */
export function earliestEnd(required: string, now: number): string {
  const time = Date.parse(required.replace(' ', 'T'))
  return date(time >= now ? time + MINUTE : now)
}
