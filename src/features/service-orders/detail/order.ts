import { inject, provide, type InjectionKey } from 'vue'
import type { ShownOrder } from '@/features/order'
import type { DispatchedWork } from '@/api/records/serviceOrder'
import { WORK } from '@/api/records/states'
import { session, UserRole } from '@/session'
import type { ServiceOrder } from './record'

/** The service order whose page is open. */
export type OpenServiceOrder = ShownOrder & {
  dataModel: ServiceOrder | null
  /** An appointment is still to be made. */
  isShowYY: boolean
  /** Enough is known to say what can be done. */
  actable: boolean
  /** The user acts for the order's provider; engineers of the team read it and make appointments. */
  administers: boolean
  /** When the maker last sent its result back. */
  returned?: string
}

export type Tab = 'serviceDetail' | 'taskDetail' | 'serviceTicket' | 'commonTools'

const key: InjectionKey<OpenServiceOrder> = Symbol('service order')

export const provideServiceOrder = (order: OpenServiceOrder): void => provide(key, order)

/** The order on whose page a part of this feature stands. */
export function useServiceOrder(): OpenServiceOrder {
  const order = inject(key)
  if (!order) throw new Error('Only parts of a service order have one')
  return order
}

/** Who works alone is sent by nobody: the order that he took is also his work at the site. */
export const ownWorkOf = (record: ServiceOrder | null): DispatchedWork | undefined =>
  session.roleKind === UserRole.WT_ARTISAN
    ? record?.workOrderList?.find(({ workStatus }) => workStatus === WORK.open)
    : undefined
