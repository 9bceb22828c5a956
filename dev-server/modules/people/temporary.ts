/** Temporary engineers, whom a provider or an engineer adds without an account. */
import { REVIEW } from '../../../src/api/records/member'
import { UserRole } from '../../../src/lib/roles'
import { addTempAttend, deleteTemp, updateTemp } from '../../../src/api/people'
import { idCard as isIdCard, isPhone } from '../../../src/lib/checks'
import { on, refuse } from '../../on'
import { isAdministrator, kindsOf, sessions, users, who, type User } from '../../who'
import { ROLES } from '../accounts/roles'
import { dismiss } from './leaving'
import { details, identify } from './record'

interface Temporary {
  name: string
  phone: string
  /** The complete id number. In a correction it is empty or contains "*" if it doesn't change. */
  idCard: string
}

/**
 * Whoever has the phone number can log in, so after the first login it can only be changed by a code that is sent to
 * it.
 */
const hasLoggedIn = ({ id, password }: User) => !!password || !!sessions.find((one) => one.userId === id)
const isTemporary = (person: User) => person.isTemporary === '1'

function looked({ name, phone, idCard }: Temporary): Temporary {
  const seen = { name: name.trim(), phone: phone.trim(), idCard: idCard.trim().toUpperCase() }
  if (!seen.name) refuse('请填写姓名')
  if (!isPhone(seen.phone)) refuse('请填写正确的手机号')
  return seen
}

/** He has submitted documents of his own, which nobody else can change. */
const hasPapers = ({ id }: User) => !!details.get(id)?.applyTime
/**
 * He was dismissed and hasn't applied anywhere, so he can be added again. If he has submitted documents, only his
 * former provider can do that.
 */
const isFree = (person: User, by: Pick<User, 'supplierId'>) =>
  !!person.left &&
  !person.supplierId &&
  person.roleList[0]?.roleId === ROLES.noOrders.roleId &&
  details.get(person.id)?.auditingStatus === REVIEW.void &&
  (!hasPapers(person) || person.left === by.supplierId)

/**
 * Adds a temporary engineer to a provider. If the phone number is known, the person's data don't change, since whoever
 * adds him could type anything.
 */
export function addTemporary(by: Pick<User, 'supplierId' | 'supplierName'>, given: Temporary): User {
  const { name, phone, idCard } = looked(given)
  if (!isIdCard(idCard)) refuse('请填写正确的身份证号')
  const known = who(phone)
  if (known?.closed) refuse('该手机号的账号已注销，不能添加')
  if (known && !isFree(known, by)) return known
  const isKnown = !!known && hasPapers(known)
  const { supplierId, supplierName } = by
  const person = users.add({
    ...known,
    userAccount: phone,
    domainAccount: '',
    ...(!isKnown && { name, shortName: name }),
    phone,
    supplierId,
    supplierName,
    isTemporary: '1',
    isThird: '0',
    roleList: [ROLES.temporary],
  } as User)
  delete person.left
  if (!isKnown) identify(person.id, idCard)
  return person
}

type Leads = (by: User, person: User) => boolean
const leaders: Leads[] = []
/** Registers a rule that says whose data a user may correct, such as those of his own team. */
export const leads = (rule: Leads) => void leaders.push(rule)

/** Finds a temporary engineer of the user's provider whose data the user may correct. */
function own(by: User, id: unknown): User {
  const person = users.get(String(id))
  if (
    !person ||
    person.closed ||
    !isTemporary(person) ||
    !by.supplierId ||
    person.supplierId !== by.supplierId
  )
    refuse('只能修改本单位的临时工程师')
  if (!isAdministrator(by) && !leaders.some((rule) => rule(by, person)))
    refuse('仅服务商管理员和工单执行人可以修改临时工程师')
  return person
}

function correctTemporary(by: User, id: unknown, given: Temporary): void {
  const person = own(by, id)
  const { name, phone, idCard } = looked(given)
  const holder = who(phone)
  if (holder && holder.id !== person.id) refuse('该手机号已被使用')
  if (phone !== person.phone && hasLoggedIn(person))
    refuse('该工程师已用原手机号登录，请由本人在“设置”中更换手机号')
  const stays = !idCard || idCard.includes('*')
  if (!stays && !isIdCard(idCard)) refuse('请填写正确的身份证号')
  Object.assign(person, { name, shortName: name, phone, userAccount: phone })
  if (!stays) identify(person.id, idCard)
}

/** His work records and his account remain, so he can apply for himself later. */
function dismissTemporary(by: User, id: unknown): void {
  const person = own(by, id)
  const words = `${by.supplierName}不再邀请您协助，您已退出其全部工单。您可以自己申请成为工程师。`
  dismiss(person, by, words)
  for (const session of sessions.filter(({ userId }) => userId === person.id)) session.last = true
}

/** The roles that can't add temporary engineers. */
const GUESTS: string[] = [UserRole.PENDING_SERVICE_ENGINEER, UserRole.TEMPORARY_ENGINEER]

type Joins = (person: User, orderCode: string, by: User) => void
const joins: Joins[] = []
/** Registers a function that adds a new temporary engineer to the team of an order. */
export const whenAdded = (join: Joins) => void joins.push(join)

on(addTempAttend, ({ data, user }) => {
  if (!user.supplierId || kindsOf(user).some((kind) => GUESTS.includes(kind)))
    refuse('仅服务商人员可以添加临时工程师')
  const person = addTemporary(user, data)
  for (const join of joins) join(person, String(data.orderCode ?? ''), user)
  return person.id
})
on(updateTemp, ({ data, user }) => correctTemporary(user, data.id, data))
// Without a work order, he is removed from the provider, not only from one team.
on(deleteTemp, ({ data, user }) => dismissTemporary(user, data.engineerId), {
  when: ({ workOrderCode }) => !workOrderCode,
})
