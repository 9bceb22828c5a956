import { WORK } from '../../../src/api/records/states'
import type { ScannedProduct } from '../../../src/api/records/product'
import { now } from '../../clock'
import { refuse, type Call } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { isOpen, nextCode, orders, stateName, type Order } from '../orders/model'
import { isOffered } from '../orders/pool'
import type { Waits } from '../orders/work'
import { administers, isMember, workOrders } from '../workorders/model'
import { isOurs, library, type Material } from './library'

/** A kind of product that the maker has sent to a site. */
export interface Delivery extends Material {
  id: string
  networkNo: string
  /** The demand of the site to which it belongs. */
  demandNo: string
  sent: number
  arrived: number
  /** Who can't continue before all of it is registered. */
  required: Waits[]
}

export const deliveries = collection<Delivery>('deliveries')

/** A device that was registered at a site. */
export interface Registration {
  id: string
  networkNo: string
  demandNo: string
  /** The delivery to which it belongs; empty for a device that isn't on the site's list. */
  delivery: string
  /** The code of an order outside of projects. */
  ofOrder: string
  serialNo: string
  productName: string
  productModel: string
  factory: string
  /** File codes. */
  photos: string[]
  userId: string
  time: number
}

export const registrations = collection<Registration>('registrations')

export type NewRegistration = Pick<Registration, 'networkNo' | 'serialNo' | 'userId'> & Partial<Registration>

export const register = (given: NewRegistration): Registration =>
  registrations.add({
    demandNo: '',
    delivery: '',
    ofOrder: '',
    productName: '',
    productModel: '',
    factory: '',
    photos: [],
    time: now(),
    ...given,
  } as unknown as Registration)

// ---- Permissions ----

type Asker = Pick<Call, 'user' | 'role'>

/** The orders at a site that the user may see, or take from the pool. */
export function ordersAt({ user, role }: Asker, networkNo: unknown): Order[] {
  const there = orders.filter((order) => order.networkNo === String(networkNo))
  const codes = new Set(there.map(({ orderCode }) => orderCode))
  const mine = new Set(
    workOrders
      .filter((work) => codes.has(work.orderCode) && work.workStatus !== WORK.void && isMember(work, user.id))
      .map(({ orderCode }) => orderCode),
  )
  return there.filter(
    (order) => mine.has(order.orderCode) || administers(order, user, role) || isOffered(order, user, role),
  )
}

/** Checks that the user may see the site, and answers its number. */
export function siteToSee(asker: Asker, networkNo: unknown): string {
  if (!ordersAt(asker, networkNo).length) refuse('您没有查看该网点的权限')
  return String(networkNo)
}

/** The order for which the user registers products: the given one, or one at the site that is still open. */
export function orderAt(asker: Asker, networkNo: unknown, orderCode?: string): Order {
  const all = ordersAt(asker, networkNo).filter((order) => !order.pool)
  const open = all.filter(isOpen)
  const order = open.find((one) => one.orderCode === orderCode) ?? open.at(-1)
  if (order) return order
  return refuse(all[0] ? `订单${stateName(all[0])}，不能再登记产品` : '您没有在该网点登记产品的权限')
}

// ---- Counting ----

/** The number of registered devices for each delivery. */
export function counted(): Map<string, number> {
  const counts = new Map<string, number>()
  for (const { delivery } of registrations.all())
    if (delivery) counts.set(delivery, (counts.get(delivery) ?? 0) + 1)
  return counts
}

export const deliveredTo = (networkNo: string, demandNo = '') =>
  deliveries.filter((one) => one.networkNo === networkNo && (!demandNo || one.demandNo === demandNo))

/** Whether some delivered products aren't registered yet. */
export function areOpen(some: Delivery[]): boolean {
  const counts = counted()
  return some.some(({ id, arrived }) => (counts.get(id) ?? 0) < arrived)
}

// ---- Changes of the product list ----

/** Sends products to an order's site. Answers their serial numbers. */
export function deliver(
  { networkNo, demandNo }: Order,
  material: Material,
  { sent, arrived = sent, required = [] }: { sent: number; arrived?: number; required?: Waits[] },
): string[] {
  deliveries.add({ ...material, networkNo, demandNo, sent, arrived, required } as Delivery)
  return Array.from({ length: sent }, () => {
    const serialNo = nextCode('LT')
    library.add({ ...material, serialNo, sentTo: networkNo })
    return serialNo
  })
}

/** Adds products from a warehouse or another site to the site's list. */
export function addToList(networkNo: string, demandNo: string, material: Material, count: number): void {
  deliveries.add({ ...material, networkNo, demandNo, sent: count, arrived: count, required: [] } as never)
}

/** Removes products that left the site from its list, with the registrations of these devices. */
export function removeFromList(networkNo: string, sapCode: string, count: number, serials: string[]): void {
  for (const { id } of registrations.filter(
    (one) => one.networkNo === networkNo && !one.ofOrder && serials.includes(one.serialNo),
  ))
    registrations.remove(id)
  const counts = counted()
  let rest = count
  for (const one of deliveredTo(networkNo).reverse()) {
    if (one.sapCode !== sapCode) continue
    const gone = Math.min(rest, Math.max(0, one.arrived - (counts.get(one.id) ?? 0)))
    rest -= gone
    one.sent -= gone
    one.arrived -= gone
    if (!one.sent) deliveries.remove(one.id)
  }
}

/**
 * Registers a scanned serial number. It counts for a delivery on the site's list, or is stored without one. Scanning it
 * again changes nothing.
 */
export function scan(networkNo: string, serialNo: string, user: User): ScannedProduct {
  const sold = library.get(serialNo)
  const before = registrations.find(
    (one) => one.networkNo === networkNo && one.serialNo === serialNo && !one.ofOrder,
  )
  const { productName, productModel, delivery } = before ?? add()
  const qvxFlag = sold && isOurs(sold) ? '1' : '0'
  return { productSerialNum: serialNo, productName, productModel, qvxFlag, scanState: delivery ? '01' : '02' }

  function add(): Registration {
    const counts = counted()
    const rows = deliveredTo(networkNo).filter(({ sapCode }) => !!sapCode && sapCode === sold?.sapCode)
    const row = rows.find(({ id, arrived }) => (counts.get(id) ?? 0) < arrived) ?? rows[0]
    const { productName = '', productModel = '', factory = '' } = sold ?? {}
    return register({
      networkNo,
      serialNo,
      productName,
      productModel,
      factory,
      userId: user.id,
      ...(row && { delivery: row.id, demandNo: row.demandNo }),
    })
  }
}
