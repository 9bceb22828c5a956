import type { RoleEntry } from '@/api/records/account'
import { UserRole } from '@/lib/roles'

/**
 * The role code of a provider's administrator. Visitors see the notices for this role, and only this role sees
 * estimates.
 */
export const ADMIN_ROLE = 'FUXL-716442'

const WITHOUT_ORDERS: string[] = [
  UserRole.NON_ORDER_ENGINEER,
  UserRole.QVX_BUSINESS_CENTER,
  UserRole.QVX_BUSINESS_CENTER_PROVIDER,
  UserRole.QVX_BUSINESS_CENTER_CLIENT,
]
/** Whether a role takes no orders: new engineers and the business centre have a short profile, without certificates. */
export const takesNoOrders = (kind: string): boolean => WITHOUT_ORDERS.includes(kind)

const APPLICANTS: string[] = [UserRole.PENDING_SERVICE_ENGINEER, UserRole.NON_ORDER_ENGINEER]
/** Roles without orders, whose users can still become engineers. */
export const isApplicant = (kind: string): boolean => APPLICANTS.includes(kind)

/** The number of a role, which decides its tabs and start page. Administrators of all kinds share "3". */
export function roleNumberOf(kind: string): string {
  if (kind === UserRole.ONSITE_ENGINEER) return '2'
  return ['1', '4', '6', '7', '8', '9', '10'].includes(kind) ? kind : '3'
}

/** The role that is active after a login: the first of a kind that the app knows. */
export const roleAtLogin = (roles: RoleEntry[]): RoleEntry | undefined =>
  roles.find(({ roleDistribute: kind }) => kind && Number(kind) < 11)

export const roleCodeOf = (role: RoleEntry): string => String(role.roleId || role.roleCode || '')

/** The role that is active after a restart: the last one, or the user's first if he doesn't have that any more. */
export function roleAtStart(roles: RoleEntry[], name = '', code = ''): RoleEntry | undefined {
  const stored = (role: RoleEntry) =>
    (name && role.roleName === name) || (code && roleCodeOf(role) === String(code))
  return roles.find(stored) ?? roles[0]
}
