import { now } from '../../clock'
import { concerned, leadsTo } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'
import { library } from '../goods/library'
import { addToList, registrations, removeFromList } from '../goods/site'
import { tell } from '../notices/messages'
import { isOpen, nextCode, orders, sites } from '../orders/model'
import { whenGone } from '../people/leaving'
import { providers } from '../people/record'
import { leaderAt, leaderOf } from '../workorders/model'
import { modelOf } from './range'

/** A warehouse for the maker's products in a project, managed by somebody of a provider. */
export interface Warehouse {
  warehouseId: string
  warehouseName: string
  projectCode: string
  managerId: string
  address: string
  closed: boolean
}

export const warehouses = collection<Warehouse>('warehouses', 'warehouseId')

whenGone(({ person, supplierId, heir }) => {
  const held = warehouses.filter(({ managerId }) => managerId === person.id)
  if (!heir || !held.length) return
  for (const one of held) one.managerId = heir.id
  tell(heir.id, {
    title: '仓库由您接管',
    content: `${person.name}已离开${providers.get(supplierId)?.supplierName ?? ''}，${held.map((one) => one.warehouseName).join('、')}由您管理。`,
    scene: 0,
    push: { noticeType: 24 },
  })
})

leadsTo.push((text) => [warehouses.get(text)?.warehouseId])
concerned.push((key) => [warehouses.get(key)?.managerId ?? ''])

/** The engineer at a site: of the given order, or of the newest one there. */
export const workerAt = (networkNo: string, orderCode?: string): string | undefined =>
  orderCode ? leaderOf(orderCode) : leaderAt(networkNo)

/** Products that arrived at a place or left it. A place is a warehouse or a site. */
interface Movement {
  id: string
  place: string
  materialNo: string
  /** Negative if they left. */
  count: number
  /** The serial numbers of the devices, as far as they are known. */
  serials: string[]
  time: number
}

const movements = collection<Movement>('stockMovements')

export interface Amount {
  materialNo: string
  count: number
}

export const warehouseNameOf = (place: string): string =>
  warehouses.get(place)?.warehouseName ?? sites.get(place)?.networkName ?? ''

export function book(place: string, materialNo: string, count: number, serials: string[] = []): void {
  if (count) movements.add({ place, materialNo, count, serials, time: now() } as Movement)
}

interface Held {
  /** The number of all products that have ever arrived. */
  entered: number
  left: number
}

/** The stock of a place by material number, computed as the sum of its movements. */
export function stockAt(place: string): Map<string, Held> {
  const held = new Map<string, Held>()
  for (const { materialNo, count } of movements.filter((one) => one.place === place)) {
    const one = held.get(materialNo) ?? { entered: 0, left: 0 }
    held.set(materialNo, { entered: one.entered + Math.max(count, 0), left: one.left + count })
  }
  return held
}

/**
 * The places of all devices with a known serial number, the last moved ones at the end; or only the devices of one
 * material.
 */
export function devices(materialNo?: string): Map<string, string> {
  const places = new Map<string, string>()
  for (const one of movements.all()) {
    if (!one.serials.length || (materialNo && one.materialNo !== materialNo)) continue
    for (const serialNo of one.serials) {
      places.delete(serialNo)
      if (one.count > 0) places.set(serialNo, one.place)
    }
  }
  return places
}

export const whereIs = (serialNo: string): string | undefined => devices().get(serialNo)
export const serialsAt = (place: string, materialNo?: string): string[] =>
  [...devices(materialNo)].filter(([, where]) => where === place).map(([serialNo]) => serialNo)

/** Chooses the devices to send. Those without a recorded serial number come first, and get one. */
function pack(place: string, { materialNo, count }: Amount): string[] {
  const known = serialsAt(place, materialNo)
  const others = (stockAt(place).get(materialNo)?.left ?? 0) - known.length
  const noted = Array.from({ length: Math.min(count, Math.max(0, others)) }, () => {
    const serialNo = nextCode('LTW')
    library.add({ ...modelOf(materialNo)!, serialNo })
    return serialNo
  })
  if (noted.length === count) return noted
  // Devices that are registered at the site or reserved come last.
  const inUse = new Set(registrations.filter((one) => one.networkNo === place).map((one) => one.serialNo))
  const isKept = (serialNo: string) => inUse.has(serialNo) || isTaken(place, serialNo, '')
  const free = known.filter((serialNo) => !isKept(serialNo))
  return [...new Set([...noted, ...free, ...known])].slice(0, count)
}

/** Removes products from a place, and from the list of a site. Answers their serial numbers. */
export function take(place: string, line: Amount, serials = pack(place, line)): string[] {
  book(place, line.materialNo, -line.count, serials)
  if (!warehouses.get(place)) removeFromList(place, line.materialNo, line.count, serials)
  return serials
}

/** Adds products to a place. At a site they are added to its list, for the given order. */
export function bring(place: string, { materialNo, count }: Amount, serials: string[], orderCode = ''): void {
  book(place, materialNo, count, serials)
  if (warehouses.get(place)) return
  const there = orders.filter(({ networkNo }) => networkNo === place)
  const order = orders.get(orderCode) ?? there.filter(isOpen).at(-1) ?? there.at(-1)
  addToList(place, order?.demandNo ?? '', modelOf(materialNo)!, count)
}

/** Registers a function that answers the reserved products of a place. Each kind of document has its own. */
type Promised = (place: string) => { document: string; lines: (Amount & { serialNo?: string })[] }[]
const promises: Promised[] = []
export const promised = (tell: Promised) => void promises.push(tell)

/** The available stock of a place: without the products that are reserved by other documents than the given ones. */
export function freeAt(place: string, ...documents: string[]): Map<string, number> {
  const free = new Map([...stockAt(place)].map(([materialNo, { left }]) => [materialNo, Math.max(0, left)]))
  for (const { lines } of othersAt(place, documents))
    for (const { materialNo, count } of lines)
      free.set(materialNo, Math.max(0, (free.get(materialNo) ?? 0) - count))
  return free
}

const othersAt = (place: string, documents: string[]) =>
  promises.flatMap((tell) => tell(place)).filter(({ document }) => !documents.includes(document))

export const isTaken = (place: string, serialNo: string, document: string): boolean =>
  othersAt(place, [document]).some(({ lines }) => lines.some((line) => line.serialNo === serialNo))

/** Refuses a request for more products than are available. Several lines with the same product are added up. */
export function checkFree(free: Map<string, number>, lines: Amount[], advice = '请修改数量后重试'): void {
  const wanted = new Map<string, number>()
  for (const { materialNo, count } of lines) wanted.set(materialNo, (wanted.get(materialNo) ?? 0) + count)
  for (const [materialNo, count] of wanted) {
    const most = free.get(materialNo) ?? 0
    if (count > most) refuse(`${modelOf(materialNo)?.productModel ?? materialNo}现在只剩${most}件，${advice}`)
  }
}
