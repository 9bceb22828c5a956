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

/** A kind of product that the maker sends to a site. */
export interface Delivery extends Material {
  id: string
  networkNo: string
  /** For which of the site's demands. */
  demandNo: string
  sent: number
  arrived: number
  /** Who can't go on before all of it is registered. */
  required: Waits[]
}

export const deliveries = collection<Delivery>('deliveries')

/** A product that somebody has seen at a site. */
export interface Registration {
  id: string
  networkNo: string
  demandNo: string
  /** The delivery on which it counts; none for what is there beside the site's list. */
  delivery: string
  /** For an order outside of projects: its code. */
  ofOrder: string
  serialNo: string
  productName: string
  productModel: string
  factory: string
  /** Codes. */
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

// ---- Who may ----

type Asker = Pick<Call, 'user' | 'role'>

/** The orders at a site that somebody may see, or could take. */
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

/** The number of a site that somebody may look at. */
export function siteToSee(asker: Asker, networkNo: unknown): string {
  if (!ordersAt(asker, networkNo).length) refuse('您没有查看该网点的权限')
  return String(networkNo)
}

/** An order for which he may register products at a site: the one that is named, or whichever is still open. */
export function orderAt(asker: Asker, networkNo: unknown, orderCode?: string): Order {
  const all = ordersAt(asker, networkNo).filter((order) => !order.pool)
  const open = all.filter(isOpen)
  const order = open.find((one) => one.orderCode === orderCode) ?? open.at(-1)
  if (order) return order
  return refuse(all[0] ? `订单${stateName(all[0])}，不能再登记产品` : '您没有在该网点登记产品的权限')
}

// ---- Counting ----

/** How many of each delivery are registered. */
export function counted(): Map<string, number> {
  const counts = new Map<string, number>()
  for (const { delivery } of registrations.all())
    if (delivery) counts.set(delivery, (counts.get(delivery) ?? 0) + 1)
  return counts
}

export const deliveredTo = (networkNo: string, demandNo = '') =>
  deliveries.filter((one) => one.networkNo === networkNo && (!demandNo || one.demandNo === demandNo))

/** Whether some that have arrived aren't registered yet. */
export function areOpen(some: Delivery[]): boolean {
  const counts = counted()
  return some.some(({ id, arrived }) => (counts.get(id) ?? 0) < arrived)
}

// ---- What happens ----

/** The maker sends products to an order's site. Answers their serial numbers. */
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

/** Products that come from a warehouse or another site stand on a site's list, too. */
export function enlist(networkNo: string, demandNo: string, material: Material, count: number): void {
  deliveries.add({ ...material, networkNo, demandNo, sent: count, arrived: count, required: [] } as never)
}

/** What leaves a site again goes off its list, and with it what was registered of these devices. */
export function strike(networkNo: string, sapCode: string, count: number, serials: string[]): void {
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
 * A serial number was read at a site. It counts on the site's list, or stands beside it; one that was read before is
 * only told again.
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
