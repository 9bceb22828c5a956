import type { ServiceOrderQuery } from '@/api/records/serviceOrder'
import { session, UserRole } from '@/session'
import type { AskedOrders } from '@/features/order'

const STATES = {
  待预约: 120,
  待处理: 10,
  已处理: 20,
  待签收: 30,
  待派工: 40,
  执行中: 50,
  待反馈: 60,
  待上门: 70,
  完工质检: 330,
  整改中: 80,
  待结算: 130,
  已完成: 100,
  已延期: 150,
} as const
/** Who works alone sends nobody out, and is paid himself. */
const OWN_STATES = {
  待处理: 110,
  待签收: 30,
  待执行: 70,
  待验收: 90,
  执行中: 50,
  已完成: 100,
  整改中: 80,
  提现锁定: 300,
  可提现: 310,
  已提现: 320,
} as const

const all = Object.keys(STATES) as (keyof typeof STATES)[]
const LISTS: Record<'tab' | 'page' | 'search', [(keyof typeof STATES)[], (keyof typeof OWN_STATES)[]]> = {
  tab: [all, ['待签收', '待执行', '待验收', '执行中', '整改中', '提现锁定', '可提现', '已提现']],
  page: [
    all.filter((name) => !['完工质检', '待结算', '已完成', '已延期'].includes(name)),
    ['待处理', '待签收', '待执行', '待验收', '执行中', '已完成', '整改中'],
  ],
  search: [all, ['待签收', '待执行', '待验收', '执行中', '已完成', '整改中']],
}

/** The states that a list of service orders offers. */
export function statesOf(list: keyof typeof LISTS, roleKind: string) {
  const [provider, own] = LISTS[list]
  return roleKind === UserRole.WT_ARTISAN
    ? own.map((name) => ({ name, value: OWN_STATES[name] }))
    : provider.map((name) => ({ name, value: STATES[name] }))
}

/** What the server is asked for. */
export const queryOf = ({
  chosen: { type = [], state = [], late = [] },
  ...rest
}: AskedOrders): ServiceOrderQuery => ({
  ...rest,
  orderQueryStateList: state.map(Number),
  taskTypeList: type.map(String),
  orderLimitation: late[0] ?? '',
  roleCode: session.roleCode,
})
