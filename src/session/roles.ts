import type { RoleEntry } from '@/api/records/account'
import { UserRole } from '@/lib/roles'

/** The role code of a provider's administrator. Visitors see his notices, and he alone sees estimates. */
export const ADMIN_ROLE = 'FUXL-716442'

const WITHOUT_ORDERS: string[] = [
  UserRole.NON_ORDER_ENGINEER,
  UserRole.QVX_BUSINESS_CENTER,
  UserRole.QVX_BUSINESS_CENTER_PROVIDER,
  UserRole.QVX_BUSINESS_CENTER_CLIENT,
]
/** New engineers and the business centre: they keep a short profile, without papers. */
export const takesNoOrders = (kind: string): boolean => WITHOUT_ORDERS.includes(kind)

/** The number that picks a role's tabs and start page. Administrators of all kinds share "3". */
export function roleNumberOf(kind: string): string {
  if (kind === UserRole.ONSITE_ENGINEER) return '2'
  return ['1', '4', '6', '7', '8', '9', '10'].includes(kind) ? kind : '3'
}

/** The role that a login starts with: the first of a kind that the app knows. */
export const roleAtLogin = (roles: RoleEntry[]): RoleEntry | undefined =>
  roles.find(({ roleDistribute: kind }) => kind && Number(kind) < 11)

export const roleCodeOf = (role: RoleEntry): string => String(role.roleId || role.roleCode || '')

/** The role that was current when the app last ran; where it is gone, the first that the user has. */
export function roleAtStart(roles: RoleEntry[], name = '', code = ''): RoleEntry | undefined {
  const stored = (role: RoleEntry) =>
    (name && role.roleName === name) || (code && roleCodeOf(role) === String(code))
  return roles.find(stored) ?? roles[0]
}
