import { UserRole } from '@/session'

const SHORT: string[] = [
  UserRole.NON_ORDER_ENGINEER,
  UserRole.QVX_BUSINESS_CENTER,
  UserRole.QVX_BUSINESS_CENTER_PROVIDER,
  UserRole.QVX_BUSINESS_CENTER_CLIENT,
]

/** Who works on no orders keeps a short profile, without papers. */
export const hasShortProfile = (roleKind: string): boolean => SHORT.includes(roleKind)
