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

/** A user account. Data that only one feature needs belongs into a record of that feature. */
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

/** A login on one phone. */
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

/** Finds a user by any of his identifiers: id, account, domain account, IM account. */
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

/** The name by which others see a user: never his account, which is his phone number. */
export const publicName = ({ domainAccount, id }: User) => domainAccount || id

/** The people of a provider who fulfil a rule, such as `managesEngineers`; nobody where no provider is named. */
export const peopleOf = (supplierId: string, fulfils: (user: User) => boolean): User[] =>
  supplierId ? users.filter((one) => one.supplierId === supplierId && !one.closed && fulfils(one)) : []

/** The provider for whom somebody works, or did last. */
export const employerOf = ({ supplierId, left = '' }: User): string => supplierId || left

const rolesOf = (user: User) => user.roleList.map((role) => role.roleId).join()

/** Whether the user's roles have changed since he logged in; he gets them with his next login. */
export const hasNewRoles = (user: User, { roles }: Session) => !!roles && roles !== rolesOf(user)

export const kindsOf = (user: User) => user.roleList.map((role) => role.roleDistribute)

/**
 * Access rules: whether somebody acts for a provider, which depends on the matter. They check the role in which he
 * acts, if it is given, else all of his roles. Whose provider it is, the caller has to check. A closed account has no
 * rights, and a dismissed member has lost the role.
 */
const actsAs =
  (...kinds: string[]) =>
  (user: User, role?: Role): boolean =>
    !user.closed && (role ? [role.roleDistribute] : kindsOf(user)).some((kind) => kinds.includes(kind))

const { SERVICE_PROVIDER_ADMIN, WT_ARTISAN } = UserRole

/** May manage the provider's people, contracts and money. */
export const leadsProvider = actsAs(SERVICE_PROVIDER_ADMIN)
/** May see the provider's prices and quotations. Somebody who works alone is his own provider. */
export const seesPrices = actsAs(...ACT_FOR_PROVIDER.prices)
/** May manage what the provider's engineers do and share: logs, photos, templates, applications for changes. */
export const managesEngineers = actsAs(...ACT_FOR_PROVIDER.engineers)
/** May manage the provider's orders: sign for them, send people. */
export const isAdministrator = actsAs(...ACT_FOR_PROVIDER.orders)

/** Works alone, and takes orders from the pool. */
export const isArtisan = actsAs(WT_ARTISAN)

const { ONSITE_ENGINEER, PENDING_SERVICE_ENGINEER, NON_ORDER_ENGINEER, TEMPORARY_ENGINEER } = UserRole
const worksElsewhere = actsAs(ONSITE_ENGINEER, TEMPORARY_ENGINEER)
const applies = actsAs(PENDING_SERVICE_ENGINEER, NON_ORDER_ENGINEER)
/** Whether the user's role has no workbench, where others find the message centre. */
export const lacksWorkbench = (user: User): boolean =>
  worksElsewhere(user) || (applies(user) && user.isThird !== '1')

const TOKEN_LIFE = 12 * HOUR
export const IDLE_LIFE = 30 * 24 * HOUR

/** Creates a session. An earlier one of the account ends at its next token refresh, with the reason. */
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

/** Finds the session of a valid login token; undefined when the token has to be refreshed. */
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

/** The grace period after a logout, for requests that are still on their way. */
const UNDER_WAY = 5000

/** The valid sessions in the cookies that an image request sends: those of all phones of this browser. */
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

/** Answers new tokens for a session. */
export function renew(session: Session): Pick<Session, 'token' | 'reflushToken'> {
  session.earlier ??= session.reflushToken
  const { token, reflushToken } = Object.assign(session, freshTokens(now()))
  return { token, reflushToken }
}
