import { BUSINESS } from '@/api/records/order'
import type { BusinessCategory } from '@/api/records/order'

/**
 * The settlements that need an invoice, by business. Each project needs its own invoices; the others can share them.
 */
export type Mode = 'project' | 'product' | 'sell'

export const MODES: { value: Mode; label: string; business: BusinessCategory }[] = [
  { value: 'project', label: '项目', business: BUSINESS.project },
  { value: 'product', label: '产品', business: BUSINESS.product },
  { value: 'sell', label: '销售', business: BUSINESS.sale },
]

export const businessOf = (mode: Mode): BusinessCategory =>
  MODES.find(({ value }) => value === mode)!.business
/** Where the server doesn't say the business, the settlement gets an invoice of its own, as a project does. */
export const modeOf = (business: BusinessCategory | undefined): Mode =>
  MODES.find((one) => one.business === business)?.value ?? 'project'
