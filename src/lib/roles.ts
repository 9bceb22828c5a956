/** The kinds of role, as the server writes them in `roleDistribute`. */
export const UserRole = {
  SERVICE_PROVIDER_ADMIN: '0',
  SERVICE_ENGINEER: '1',
  SERVICE_PROVIDER_REGION_ADMIN: '2',
  ONSITE_ENGINEER: '3',
  PENDING_SERVICE_ENGINEER: '4',
  WT_ARTISAN: '5',
  NON_ORDER_ENGINEER: '6',
  QVX_BUSINESS_CENTER: '7',
  QVX_BUSINESS_CENTER_PROVIDER: '8',
  TEMPORARY_ENGINEER: '9',
  QVX_BUSINESS_CENTER_CLIENT: '10',
} as const

const { SERVICE_PROVIDER_ADMIN, SERVICE_PROVIDER_REGION_ADMIN, WT_ARTISAN } = UserRole
/** The kinds of role that act for a provider, by the matter. Somebody who works alone is his own provider. */
export const ACT_FOR_PROVIDER: Record<'engineers' | 'orders' | 'prices', string[]> = {
  /** For what its engineers do and share: logs, photos, templates, changes that they apply for. */
  engineers: [SERVICE_PROVIDER_ADMIN, SERVICE_PROVIDER_REGION_ADMIN],
  /** For signing for orders, and sending people. */
  orders: [SERVICE_PROVIDER_ADMIN, SERVICE_PROVIDER_REGION_ADMIN, WT_ARTISAN],
  /** For prices and quotations. */
  prices: [SERVICE_PROVIDER_ADMIN, WT_ARTISAN],
}

/** A role that works on a computer only, by its name. */
export const isForPc = (roleName: string): boolean => roleName === '服务商财务'
