/** Chat accounts, the records of people, and their online state. */
import { HOUR } from '../../../src/lib/time'
import { queryStaff, registerNotice, checkAccount, registerAccount } from '../../../src/api/im'
import type { Staff } from '../../../src/api/records/contact'
import { IM_CODE } from '../../../src/api/records/im'
import { WORK } from '../../../src/api/records/states'
import { now } from '../../clock'
import type { Phone } from '../../socket'
import { on, refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection, remembered } from '../../store'
import { publicName, users, who, type User } from '../../who'
import { tell } from '../notices/messages'
import { COLLEAGUES, STAFF } from '../people'
import { administers, isMember, orderOf, workOrders, type WorkOrder } from '../workorders/model'
import { chat } from './chat'
import { accessOf, chatPhones, lastSeq, tellPhone, userOf, whenOnline } from './model'
import { profileOf, userTypeOf } from './profiles'

const step = makerSteps('沟通')

// ---- Accounts ----

on(checkAccount, ({ user }) =>
  user.imAccount
    ? { registerStatus: true, ...accessOf(user), multiNotice: 0 }
    : { registerStatus: false, accountId: '', token: '', multiNotice: 0 },
)
/** Called after the user has agreed to the chat's terms. */
on(registerAccount, ({ user }) => {
  // Made once and then kept, so agreeing again changes nothing. User 12 gets im12, and personOf
  // relies on this form for its quick lookup.
  user.imAccount ||= `im${user.id}`
  const { accountId, token } = accessOf(user)
  return { account_id: accountId, token }
})

const reminders = collection<{ id: string; time: number }>('im-reminders')

on(registerNotice, ({ data, user }) => {
  const other = who(data.userAccount) ?? refuse('用户不存在')
  if (other.imAccount) refuse('该用户已开启沟通功能')
  // The sender comes first, so the limit counts for each direction separately: a reminder from one
  // user doesn't block one coming back.
  const id = `${user.id} ${other.id}`
  // Within the hour the request ends without an error. After a reminder at 10:00, one at 10:59 is
  // dropped and one at 11:00 goes out, since the difference is then no longer below HOUR.
  const last = reminders.get(id)
  // At most one reminder per hour.
  if (last && now() - last.time < HOUR) return
  reminders.add({ id, time: now() })
  // A tap opens the chat's tab, which asks for the user's consent.
  tell(other.id, {
    title: '开启沟通功能',
    content: `${user.name}想与您沟通，请打开“沟通”并同意隐私政策`,
    scene: 61783,
    push: { noticeType: 100, converssationId: `|1|${user.imAccount}` },
  })
})

// ---- People ----

/** A user's contact, with the name that he has given him. */
export interface Friend {
  /**
   * Both accounts joined by a space, the owner of the contact first. friendOf builds the same key,
   * so the two must change together.
   */
  id: string
  account: string
  friend: string
  remark: string
}
export const friends = collection<Friend>('im-friends')
export const friendOf = (account: string, friend: string) => friends.get(`${account} ${friend}`)

/** The user's groups of contacts. */
export interface Subset {
  id: string
  account: string
  groupName: string
  /**
   * Chat account ids, not user ids. deleteFriend takes a removed contact out of here too.
   */
  people: string[]
}
export const subsets = collection<Subset>('im-subsets')
export const subsetsOf = (account: string) => subsets.filter((one) => one.account === account)

/**
 * Somebody can be in several groups, whose names are then joined; in none, the result is empty.
 */
const subsetNames = (account: string, person: string) =>
  subsetsOf(account)
    .filter(({ people }) => people.includes(person))
    .map(({ groupName }) => groupName)
    .join('、')

/** Names that every user can find. */
const PUBLIC = ['澜图', '值班台', '机器人', '晴川']

/**
 * Whether somebody may see a person's phone number and card: colleagues of the same provider, people with a common
 * order, and the maker's people.
 */
export const mayCall = (reader: User, user: User) =>
  reader.id === user.id ||
  (!!reader.supplierId && reader.supplierId === user.supplierId) ||
  PUBLIC.includes(userTypeOf(user)) ||
  userTypeOf(reader) === '澜图' ||
  workTogether(reader, user)

const worksOn = (work: WorkOrder, user: User) => isMember(work, user.id) || administers(orderOf(work), user)

/**
 * Compares order codes, not work orders: two people count as working together even if each has his
 * own work order of the same order. Void work orders count for neither side.
 */
const workTogether = (one: User, other: User) => {
  const isOpen = (work: WorkOrder) => work.workStatus !== WORK.void
  const mine = new Set(
    workOrders.filter((work) => isOpen(work) && worksOn(work, one)).map(({ orderCode }) => orderCode),
  )
  return !!workOrders.find((work) => mine.has(work.orderCode) && isOpen(work) && worksOn(work, other))
}

step('staffLeaves', {
  title: '厂家人员离职',
  // Offers only people who haven't left yet, so nobody can be chosen twice.
  records: () =>
    COLLEAGUES.flatMap(({ id }) => {
      const user = users.get(id)
      return user && !user.closed ? { id, title: `${user.name} · ${user.supplierName}` } : []
    }),
  run: (id) => void (users.get(id)!.closed = true),
})

/** Staff with a special state today, such as being away. */
const workStates: Record<string, Pick<Staff, 'stateName' | 'stateType' | 'stateNameType'>> = {
  im900002: { stateName: '出差中', stateType: '2', stateNameType: '' },
  im900004: { stateName: '休假中', stateType: '1', stateNameType: '1' },
  im900014: { stateName: '培训中', stateType: '1', stateNameType: '3' },
}

/**
 * The record depends on who reads it. Without mayCall, the reader gets the public name in place of
 * the user account, and no phone number. Contact data and group names need a chat account on both
 * sides; otherwise they stay empty.
 */
export function staffRecord(user: User, reader: User): Staff {
  const accountId = user.imAccount ?? ''
  const friend = reader.imAccount && accountId ? friendOf(reader.imAccount, accountId) : undefined
  const robot = user.id === STAFF.robot.id
  // Stands in twice: as the person who takes over from somebody who has left, and as the one in
  // charge of the robot.
  const heir = STAFF.assistant
  return {
    accountId,
    userAccount: mayCall(reader, user) ? user.userAccount : publicName(user),
    domainName: user.domainAccount,
    name: user.name,
    icon: accountId ? (profileOf(accountId)?.avatar ?? '') : '',
    userType: userTypeOf(user),
    dept: user.supplierName,
    phone: mayCall(reader, user) ? user.phone : '',
    friendAccountId: friend ? accountId : '',
    friendState: friend ? '1' : '0',
    remark: friend?.remark ?? '',
    groupNames: reader.imAccount && accountId ? subsetNames(reader.imAccount, accountId) : '',
    ...(workStates[accountId] ?? { stateName: '无', stateType: '', stateNameType: '' }),
    accountType: user.closed ? '2' : '1',
    hrState: user.closed ? 'I' : 'A',
    handovers: user.closed ? [{ accountId: heir.imAccount!, icon: '', name: heir.name }] : [],
    charges: robot ? [{ domainName: heir.imAccount!, notesName: heir.name }] : [],
    robotDescribes: robot ? '我是晓问，可以回答安装、调试和维修中的问题。' : '',
    robotConversationId: robot && reader.imAccount ? `${reader.imAccount}|1|${accountId}` : '',
  }
}

on(queryStaff, ({ data, user }) => staffRecord(who(data.accountId) ?? refuse('未找到该用户'), user))

// Unknown accounts are left out, so the answer can be shorter than the request and must be matched
// by account, not by position.
chat('getUserList', ({ data: { accountIds } }) => accountIds.flatMap((one) => profileOf(one) ?? []))

chat('addFriend', ({ data: { accountId }, account }) => {
  if (!userOf(accountId) || accountId === account) refuse('用户不存在', IM_CODE.notFound)
  const id = `${account} ${accountId}`
  // Adding a contact again keeps the existing entry, and with it the remark.
  if (!friends.get(id)) friends.add({ id, account, friend: accountId, remark: '' })
})
// Works on the caller's side only: his contact and his groups change, while the other person's
// entry for him stays.
chat('deleteFriend', ({ data: { accountId }, account }) => {
  friends.remove(`${account} ${accountId}`)
  for (const group of subsetsOf(account)) group.people = group.people.filter((one) => one !== accountId)
})

// ---- Online state ----

/** The phones that want to know the online state of some accounts, until a certain time. */
const watchers = () =>
  remembered('chat watchers', () => new Map<Phone['socket'], { accounts: string[]; until: number }>())

/**
 * An account can have several phones; it is online as long as one of them is connected.
 */
const isOnline = (accountId: string) =>
  [...chatPhones().values()].some(({ account }) => account === accountId)

// Zero seconds ends the subscription for the listed accounts only. A socket has one entry with one
// end time, so each call resets the time for all its accounts. With a and b watched, a call for b
// and c with 60 seconds leaves a, b and c, all ending 60 seconds from now.
chat('subscribeUserStatus', ({ data: { accountIds, seconds }, phone }) => {
  const before = watchers().get(phone.socket)?.accounts ?? []
  // Takes the listed accounts out first, so that adding them again makes no duplicates.
  const others = before.filter((one) => !accountIds.includes(one))
  const accounts = seconds ? [...others, ...accountIds] : others
  watchers().set(phone.socket, { accounts, until: now() + (seconds || 86_400) * 1000 })
  const found = accountIds.map((accountId) => ({ accountId, online: isOnline(accountId) }))
  // Sends the present state at once, because whenOnline reports only later changes.
  if (seconds) tellPhone(phone, 'onUserStatusChanged', found, lastSeq())
})

whenOnline((accountId) => {
  // Entries of closed sockets and those past their time are cleared here, when some account's
  // state changes, and not by a timer. A Map allows deleting during the loop.
  for (const [socket, { accounts, until }] of watchers()) {
    const phone = chatPhones().get(socket)?.phone
    if (!phone || until < now()) watchers().delete(socket)
    else if (accounts.includes(accountId))
      tellPhone(phone, 'onUserStatusChanged', [{ accountId, online: isOnline(accountId) }], lastSeq())
  }
})
