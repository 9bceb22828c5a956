/*
 * Supplies the state filters of the service order lists and turns the user's choices into the
 * server's query. `statesOf` picks the names for a list and a role and pairs them with their
 * values. `queryOf` takes the chosen values back, treats a group without a choice as empty,
 * converts states to numbers and sends just the first `late` value.
 */
import { LISTED } from '@/api/records/states'
import type { ServiceOrderQuery } from '@/api/records/serviceOrder'
import { session, UserRole } from '@/session'
import type { AskedOrders } from '@/features/order'

const STATES = {
  待预约: LISTED.toAppoint,
  待处理: LISTED.open,
  已处理: LISTED.over,
  待签收: LISTED.toSign,
  待派工: LISTED.toDispatch,
  执行中: LISTED.working,
  待反馈: LISTED.toFeedback,
  待上门: LISTED.toVisit,
  完工质检: LISTED.exitCheck,
  整改中: LISTED.rectifying,
  待结算: LISTED.toSettle,
  已完成: LISTED.done,
  已延期: LISTED.late,
} as const
/** The states for engineers who work alone: they send nobody, and are paid themselves. */
const OWN_STATES = {
  待处理: LISTED.ownOpen,
  待签收: LISTED.toSign,
  待执行: LISTED.toVisit,
  待验收: LISTED.toAccept,
  执行中: LISTED.working,
  已完成: LISTED.done,
  整改中: LISTED.rectifying,
  提现锁定: LISTED.earnedLocked,
  可提现: LISTED.earned,
  已提现: LISTED.withdrawn,
} as const

/**
 * Keeps the order in which `STATES` is written, so moving an entry there moves it in the filters
 * too.
 */
const all = Object.keys(STATES) as (keyof typeof STATES)[]
/**
 * Each pair holds the provider's names first, then those for people who work alone. The provider's
 * `page` list drops four of the 13 states and offers nine.
 */
const LISTS: Record<'tab' | 'page' | 'search', [(keyof typeof STATES)[], (keyof typeof OWN_STATES)[]]> = {
  tab: [all, ['待签收', '待执行', '待验收', '执行中', '整改中', '提现锁定', '可提现', '已提现']],
  page: [
    all.filter((name) => !['完工质检', '待结算', '已完成', '已延期'].includes(name)),
    ['待处理', '待签收', '待执行', '待验收', '执行中', '已完成', '整改中'],
  ],
  search: [all, ['待签收', '待执行', '待验收', '执行中', '已完成', '整改中']],
}

/** The states that the filter of a list offers. */
export function statesOf(list: keyof typeof LISTS, roleKind: string) {
  const [provider, own] = LISTS[list]
  // The same name can have another value by role: 待处理 is `LISTED.open` for a provider but
  // `LISTED.ownOpen` here.
  return roleKind === UserRole.WT_ARTISAN
    ? own.map((name) => ({ name, value: OWN_STATES[name] }))
    : provider.map((name) => ({ name, value: STATES[name] }))
}

/** The filters as the server expects them. */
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
