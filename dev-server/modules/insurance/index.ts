/** Accident insurance for the people at the sites: who can be insured, the policies, and their documents. */
import type { PolicyRecord } from '../../../src/api/records/insurance'
import {
  policySelect,
  buyPolicySelect,
  getDemandAddress,
  getPolicyEngineer,
  getSignIn,
  insuranceCreate,
  insurancePage,
  insuranceRecordSave,
} from '../../../src/api/insurance'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { panel } from '../../page'
import { who, type Role, type User, isAdministrator } from '../../who'
import { visits, type Visit } from '../attendance/records'
import { downloadAddress, storedFiles, thumbnailOf } from '../files'
import { isOpen, orders, siteOf } from '../orders/model'
import { idCardShown } from '../people/record'
import { workOrderFor } from '../workorders/model'
import { maySee } from './documents'
import { insurable } from './persons'
import { insure, policies, priceOf, type Policy } from './policies'
import './seed'
import { escaped } from '../../html'

// ---- People who can be insured ----

on(policySelect, ({ data, user }) =>
  insurable(user, String(data.keyword ?? ''), workOrderFor(user, data.workOrderCode)),
)

// Without a work order there is no team to add, so the result is the user himself and the
// colleagues of his provider, and `isSign` is 0 for all of them.
on(buyPolicySelect, ({ data, user }) => insurable(user, String(data.keyword ?? '')))

// ---- Policies ----

const seenBy = (user: User, role: Role) => {
  // Worked out once from the role of the request and handed to `maySee`, whose default would look
  // at the user without that role.
  const administers = isAdministrator(user, role)
  return policies.filter((one) => maySee(one, user, administers)).sort((a, b) => b.time - a.time)
}
/**
 * Searches only what the user may see, so somebody else's policy gets the same refusal as an id
 * that doesn't exist.
 */
const policyFor = (user: User, role: Role, id: unknown) =>
  seenBy(user, role).find((one) => one.id === String(id)) ?? refuse('保单不存在')

const day = (time: number) => date(time, 'yyyy-MM-dd')

/**
 * '1' is over, '2' has not begun, '0' is running. Both limits belong to the policy: one that ends
 * exactly now is still '0'.
 */
function stateOf({ start, end }: Policy): '0' | '1' | '2' {
  const time = now()
  return end < time ? '1' : start > time ? '2' : '0'
}

const recordOf = (one: Policy): PolicyRecord => ({
  id: one.id,
  name: who(one.engineerId)?.name ?? '',
  idCard: idCardShown(one.engineerId),
  policyType: one.policyType,
  policyMoney: priceOf(one),
  policyStartTime: day(one.start),
  policyEndTime: day(one.end),
  policyTime: date(one.time),
  policyImgCode: one.document,
  policyImgName: storedFiles.get(one.document)?.name ?? '',
  attachCode: one.saved,
})

on(insurancePage, ({ data, user, role }) => {
  const people = (data.engineerIds ?? []).map(String)
  // The "T" turns '2027-01-05 08:00:00' into the ISO form, which is read as local time. Missing
  // text becomes NaN, and since every comparison with NaN is false, a missing limit excludes no
  // policy in the filter below.
  const moment = (text?: string) => (text ? Date.parse(text.replace(' ', 'T')) : NaN)
  const [from, to] = [moment(data.startDate), moment(data.endDate)]
  // An empty list of people or an empty state doesn't restrict anything. The state '0' is a
  // non-empty string, so it does filter.
  const found = seenBy(user, role).filter(
    (one) =>
      (!people.length || people.includes(one.engineerId)) &&
      (!data.policyState || stateOf(one) === String(data.policyState)) &&
      // The policy covers at least one day of the period.
      !(one.end < from || one.start > to),
  )
  const { list, total } = page(found, data)
  return { list: list.map(recordOf), total }
})

// The names come from the visible policies, not from all users. The Set keeps a person with
// several policies from appearing twice, and an empty search text matches every name.
on(getPolicyEngineer, ({ data, user, role }) => {
  const wanted = (data.engineerNameSearch ?? '').trim()
  const ids = new Set(seenBy(user, role).map((one) => one.engineerId))
  return [...ids]
    .map((engineerId) => ({ engineerId, name: who(engineerId)?.name ?? '' }))
    .filter(({ name }) => name.includes(wanted))
})

on(insuranceRecordSave, ({ data, user, role }) => {
  const policy = policyFor(user, role, data.policyId)
  // The user has to name the code that is current now. If a corrected document was issued between
  // his download and this call, the codes differ and `saved` stays as it was.
  if (!policy.document || policy.document !== data.attachCode) refuse('保单文件已更新，请重新下载')
  policy.saved = data.attachCode
})

// ---- Sign-ins during a policy ----

function stayOf(visit: Visit, origin: string) {
  // `safetyPicture` is a comma-separated list of which the first entry is shown. An empty string
  // splits into one empty entry, so `photo` is falsy and the spread below adds no picture.
  const photo = visit.safetyPicture.split(',')[0]
  return {
    workOrderCode: visit.workOrderCode,
    userName: who(visit.userId)?.name ?? '',
    signInTime: visit.in.time,
    detailAddressIn: visit.in.address,
    ...(photo && {
      safetyPicture: { url: origin + downloadAddress(photo), thumbnailUrl: origin + thumbnailOf(photo) },
    }),
    ...(visit.out && {
      signOutTime: visit.out.time,
      detailAddressOut: visit.out.address,
      logId: visit.logId,
    }),
  }
}

on(getSignIn, ({ data, user, role, origin }) => {
  const { engineerId, start, end } = policyFor(user, role, data.policyId)
  // A Map keeps the order of insertion. The visits are added from the latest to the earliest, so
  // the days and the visits within each day come out latest first.
  const days = new Map<string, Visit[]>()
  // The sign-in decides: a visit that began before the policy and ended during it is left out.
  const stays = visits.filter(
    (one) => one.userId === engineerId && one.in.time >= start && one.in.time <= end,
  )
  for (const visit of stays.sort((a, b) => b.in.time - a.in.time)) {
    const signInDate = day(visit.in.time)
    days.set(signInDate, [...(days.get(signInDate) ?? []), visit])
  }
  // Pages are made of days, so `total` counts days and a day's visits are never split between two
  // pages.
  const { list, total } = page([...days], data)
  return {
    list: list.map(([signInDate, there]) => ({
      signInDate,
      signInVOList: there.map((visit) => stayOf(visit, origin)),
    })),
    total,
  }
})

// ---- Buying insurance without signing in ----

/** Every order belongs to a demand that the maker has registered. */
const demandFor = ({ supplierId }: User, demandNo: unknown) =>
  orders.find(
    (order) => !!supplierId && order.supplierId === supplierId && order.demandNo === String(demandNo).trim(),
  ) ?? refuse('未查询到该需求编号')

on(getDemandAddress, ({ data, user }) => {
  const order = demandFor(user, data.demandNo)
  const { area, address } = siteOf(order)
  return { demandNo: order.demandNo, workAddress: area.join('') + address, workContent: order.orderDes }
})

on(
  insuranceCreate,
  ({ data, user }) => {
    // `orderId` carries a demand number here, which is looked up among the orders of the user's
    // own provider. The order found supplies the `orderCode` for the policies.
    const { demandNo, orderCode } = demandFor(user, data.orderId)
    if (!data.engineers.length) refuse('请选择被保人')
    // Checks against the same list that the user chooses from, with an empty keyword so that
    // nobody is filtered out. One person outside it refuses the whole purchase before `insure` has
    // booked or stored anything.
    const offered = new Set(insurable(user, '').map(({ id }) => id))
    if (!data.engineers.every((one) => offered.has(one.engineerId))) refuse('被保人员只能是本单位的工程师')
    insure(user, data.engineers, { demandNo, orderCode })
  },
  {
    stores: { engineers: [{ policyStartTime: 'number', policyEndTime: 'number' }] },
  },
)

panel(
  '服务需求单号',
  () => {
    // The summary counts all open orders that have a provider, while the list stops after 50 of
    // them.
    const open = orders.filter((order) => isOpen(order) && !!order.supplierId).reverse()
    return `<details><summary>${open.length}个需求</summary><ul>${open
      .slice(0, 50)
      .map((order) => `<li><span><code>${order.demandNo}</code> ${escaped(siteOf(order).networkName)}</span>`)
      .join('')}</ul></details>`
  },
  '项目经理告诉服务商，用于单独购买保险。',
)
