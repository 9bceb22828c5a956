/*
 * Serves the provider's list of price changes and the counts for it. The request chooses between
 * the maker's changes and the applications; each kind is first filtered by what the user may see,
 * then sorted, turned into rows and paged. The counts use the same filters, so they don't include
 * a change that the list would hide.
 */
import { procjectChangeNum, procjectChangeQuery } from '../../../src/api/changes'
import { APPROVAL, CHANGES, type ListedChange } from '../../../src/api/records/change'
import { date } from '../../../src/lib/date'
import { on, page } from '../../on'
import { leadsProvider, managesEngineers, type Role, type User } from '../../who'
import { orders, projectOf } from '../orders/model'
import { todo } from '../workbench/todo'
import { applications, STATES, type Application } from './amounts'
import { givenChanges, projectNameOf, stateOf, changedSumOf, type Given } from './given'

/** The provider's list of changes, which contains both kinds. */

/** Changes made by the maker are only for people who are responsible for the provider's finances. */
const givenTo = (user: User, role: Role): Given[] =>
  leadsProvider(user, role) ? givenChanges.filter((one) => one.supplierId === user.supplierId) : []

/** Applications are for those who decide on them; everybody else only sees his own. */
const askedFor = (user: User, role: Role): Application[] =>
  applications.filter(
    (one) => one.userId === user.id || (one.supplierId === user.supplierId && managesEngineers(user, role)),
  )

const isRead = ({ read }: { read: string[] }, user: User) => (read.includes(user.id) ? 1 : 0)

const givenRow = (one: Given, user: User): ListedChange => ({
  changeIncomeNo: one.changeNo,
  projectName: projectNameOf(one),
  createTime: date(one.time),
  costMoney: changedSumOf(one),
  costOldMoney: 0,
  readState: isRead(one, user),
  changeStateName: stateOf(one),
  ...(one.withdrawn && { changeStage: 'cancel' }),
  supplierApproval: one.approval,
})
const askedRow = (one: Application, user: User): ListedChange => ({
  changeIncomeNo: one.changeNo,
  projectName: projectOf(orders.get(one.orderCode)!).projectName,
  createTime: date(one.time),
  costMoney: one.by,
  costOldMoney: one.first ?? 0,
  readState: isRead(one, user),
  changeStateName: one.state,
})

/** Changes that wait for the provider come first. */
const TURNS = [APPROVAL.open, APPROVAL.toProve, APPROVAL.audited, APPROVAL.proved, APPROVAL.agreed]
/**
 * Withdrawn changes come last, with 5 after the 4 of agreed ones. An approval missing from `TURNS`
 * would get -1 and come first.
 */
const turnOf = (one: Given) => (one.withdrawn ? TURNS.length : TURNS.indexOf(one.approval))

on(procjectChangeQuery, ({ data, user, role }) => {
  const newest = (a: { time: number }, b: { time: number }) => b.time - a.time
  if (Number(data.queryType) === CHANGES.given) {
    const rows = givenTo(user, role).sort((a, b) => turnOf(a) - turnOf(b) || newest(a, b))
    return page(
      rows.map((one) => givenRow(one, user)),
      data,
    )
  }
  // A `sequence` of 0 sorts downwards; if it is missing, `Number` gives NaN and the order is
  // upwards.
  const way = Number(data.sequence) === 0 ? -1 : 1
  // Any column but `createTime` sorts by state, and within the same state the newest comes first,
  // whatever the direction.
  const rows = askedFor(user, role).sort((a, b) =>
    data.columnName === 'createTime'
      ? way * (a.time - b.time)
      : way * (STATES.indexOf(a.state) - STATES.indexOf(b.state)) || newest(a, b),
  )
  return page(
    rows.map((one) => askedRow(one, user)),
    data,
  )
})

/**
 * Unread changes are counted for each user by himself, withdrawn ones included. For a user who
 * doesn't manage engineers `pending` is 0, even if his own applications are waiting, since he
 * can't decide on them.
 */
const counts = (user: User, role: Role) => ({
  reading: givenTo(user, role).filter((one) => !isRead(one, user)).length,
  pending: managesEngineers(user, role)
    ? askedFor(user, role).filter(({ state }) => state === '待审核').length
    : 0,
})
on(procjectChangeNum, ({ user, role }) => counts(user, role))
todo('projectChangeCount', (user, role) => {
  const { reading, pending } = counts(user, role)
  return reading + pending
})
