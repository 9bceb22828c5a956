import { HOUR } from '../src/lib/time'
import { UserRole, ACT_FOR_PROVIDER } from '../src/lib/roles'
import { now } from './clock'
import { collection, newCode } from './store'

/** The kind of a role, a text "0" to "10". */
export interface Role {
  roleId: string
  roleCode: string
  roleName: string
  roleDistribute: string
}

/** Somebody the maker knows. What only one feature reads of a person is that feature's own record. */
export interface User {
  id: string
  userAccount: string
  domainAccount: string
  name: string
  shortName: string
  phone: string
  /** For whom he works; empty for who only applies there, or has left. */
  supplierId: string
  supplierName: string
  /** "1" for an account that ends with its job. */
  isTemporary: string
  /** "1" for somebody from outside, who belongs to no provider. */
  isThird: string
  /** The invitation of a provider with which he came. */
  code?: string
  roleList: Role[]
  /** Absent for staff, who don't log in here. */
  password?: string
  imAccount?: string
  /** He has closed it himself, for good. */
  closed?: boolean
  /** The provider that has dismissed him, until another one takes him in. */
  left?: string
  /** When the account was made. */
  createTime?: number
}

/** One login on one phone. */
export interface Session {
  id: string
  token: string
  reflushToken: string
  /** The refresh token before this one, good until the new login token is used: its answer may have got lost. */
  earlier?: string
  userId: string
  /** Opens protected pictures, whose tags can send no token. */
  picture: string
  /** The roles that the user had when he logged in. */
  roles: string
  used: number
  /** The login token renews itself after this. */
  expires: number
  /** It lasts until its token runs out: what waits on the phone of who was dismissed still goes up. */
  last?: boolean
  /** Why it can't be renewed any more, and since when. */
  ended?: 'elsewhere' | 'idle' | 'logout'
  endedAt?: number
}

export const users = collection<User>('users')
export const sessions = collection<Session>('sessions')

/** The person behind any of the names that the app uses for one: id, account, domain account, IM account. */
export function who(name: unknown): User | undefined {
  if (name === undefined || name === null || name === '') return undefined
  const text = String(name)
  return (
    users.get(text) ??
    users.find(
      (user) =>
        user.userAccount === text ||
        user.domainAccount === text ||
        (!!user.imAccount && user.imAccount === text),
    )
  )
}

/** How somebody is called where others read it: his account is his phone number. */
export const publicName = ({ domainAccount, id }: User) => domainAccount || id

const rolesOf = (user: User) => user.roleList.map((role) => role.roleId).join()

/** The user got other roles since: only a new login brings them. */
export const hasNewRoles = (user: User, { roles }: Session) => !!roles && roles !== rolesOf(user)

export const kindsOf = (user: User) => user.roleList.map((role) => role.roleDistribute)

/**
 * Who acts for a provider depends on the matter. All of these look at the role in which somebody acts, where it is
 * given, else at all that he has; whose provider it is, the caller asks himself. Who has closed his account acts for
 * nobody, and who was dismissed has no such role any more.
 */
const actsAs =
  (...kinds: string[]) =>
  (user: User, role?: Role): boolean =>
    !user.closed && (role ? [role.roleDistribute] : kindsOf(user)).some((kind) => kinds.includes(kind))

const { SERVICE_PROVIDER_ADMIN, WT_ARTISAN } = UserRole

/** Its people, contracts and money. */
export const leadsProvider = actsAs(SERVICE_PROVIDER_ADMIN)
/** Its prices and quotations; who works alone is his own provider. */
export const seesPrices = actsAs(...ACT_FOR_PROVIDER.prices)
/** What its engineers do and share: their logs, photos and templates, changes that they apply for. */
export const managesEngineers = actsAs(...ACT_FOR_PROVIDER.engineers)
/** Its orders: signing for them, sending people. */
export const isAdministrator = actsAs(...ACT_FOR_PROVIDER.orders)

/** Works alone, and takes orders from the pool. */
export const isArtisan = actsAs(WT_ARTISAN)

const { ONSITE_ENGINEER, PENDING_SERVICE_ENGINEER, NON_ORDER_ENGINEER, TEMPORARY_ENGINEER } = UserRole
const worksElsewhere = actsAs(ONSITE_ENGINEER, TEMPORARY_ENGINEER)
const applies = actsAs(PENDING_SERVICE_ENGINEER, NON_ORDER_ENGINEER)
/** The workbench has the bell to the message centre; these have no such tab. */
export const lacksWorkbench = (user: User): boolean =>
  worksElsewhere(user) || (applies(user) && user.isThird !== '1')

const TOKEN_LIFE = 12 * HOUR
export const IDLE_LIFE = 30 * 24 * HOUR

/** A new login; the account's earlier one learns at its next renewal that it was replaced. */
export function openSession(user: User): Session {
  const time = now()
  for (const session of sessions.filter((one) => one.userId === user.id))
    if (time - session.used > 2 * IDLE_LIFE) sessions.remove(session.id)
    else end(session, 'elsewhere')
  return sessions.add({
    id: newCode(),
    picture: newCode(),
    userId: user.id,
    roles: rolesOf(user),
    ...freshTokens(time),
  })
}

export function end(session: Session, why: 'elsewhere' | 'logout'): void {
  if (!session.ended) Object.assign(session, { ended: why, endedAt: now() })
}

const freshTokens = (time: number) => ({
  token: newCode(),
  reflushToken: newCode(),
  used: time,
  expires: time + TOKEN_LIFE,
})

/** The live session of a login token, or nothing when the token must be renewed. */
export function sessionOf(token: string | null | undefined): Session | undefined {
  if (!token) return undefined
  const session = sessions.find((one) => one.token === token)
  const time = now()
  if (!session || session.ended || session.expires <= time || time - session.used > IDLE_LIFE)
    return undefined
  if (session.earlier) delete session.earlier
  // Noted by the minute: every call would write it otherwise.
  if (time - session.used > 60_000) session.used = time
  return session
}

/** What a page has asked for when its user logs out is still on its way. */
const UNDER_WAY = 5000

/** The live sessions behind the cookies that a picture tag sends: those of all phones of this browser. */
export function sessionsOfPicture(cookies: string | null): Session[] {
  const keys = [...(cookies ?? '').matchAll(/picture_[^=;]*=([^;]*)/g)].map((match) => match[1])
  const time = now()
  const isOver = ({ ended, endedAt = 0 }: Session) => !!ended && time - endedAt > UNDER_WAY
  return sessions.filter((one) => keys.includes(one.picture) && !isOver(one) && time - one.used <= IDLE_LIFE)
}

export function sessionToRenew(reflushToken: unknown): Session | undefined {
  if (typeof reflushToken !== 'string' || !reflushToken) return undefined
  return sessions.find((one) => one.reflushToken === reflushToken || one.earlier === reflushToken)
}

/** New tokens for the same login. */
export function renew(session: Session): Pick<Session, 'token' | 'reflushToken'> {
  session.earlier ??= session.reflushToken
  const { token, reflushToken } = Object.assign(session, freshTokens(now()))
  return { token, reflushToken }
}
