import { inject, provide, type InjectionKey } from 'vue'
import type { ShownOrder } from '@/features/order'
import type { DispatchedWork } from '@/api/records/serviceOrder'
import { WORK } from '@/api/records/states'
import { session, UserRole } from '@/session'
import type { ServiceOrder } from './record'

/** The service order of the open page. */
export type OpenServiceOrder = ShownOrder & {
  dataModel: ServiceOrder | null
  /** The visit isn't appointed yet. */
  isShowYY: boolean
  /** Enough is loaded to show the buttons. */
  actable: boolean
  /**
   * The user may act for the order's provider; other engineers of the provider can only read it and make appointments.
   */
  administers: boolean
  /** The time at which the maker last returned the result. */
  returned?: string
}

export type Tab = 'serviceDetail' | 'taskDetail' | 'serviceTicket' | 'commonTools'

const key: InjectionKey<OpenServiceOrder> = Symbol('service order')

export const provideServiceOrder = (order: OpenServiceOrder): void => provide(key, order)

/** The order of the page that contains this component. */
export function useServiceOrder(): OpenServiceOrder {
  const order = inject(key)
  if (!order) throw new Error('Only parts of a service order have one')
  return order
}

/** An engineer who works alone has one work order for each order that he takes. */
export const ownWorkOf = (record: ServiceOrder | null): DispatchedWork | undefined =>
  session.roleKind === UserRole.WT_ARTISAN
    ? record?.workOrderList?.find(({ workStatus }) => workStatus === WORK.open)
    : undefined
