import { now } from '../../clock'
import { concerned, leadsTo } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'
import { library } from '../goods/library'
import { enlist, registrations, strike } from '../goods/site'
import { tell } from '../notices/messages'
import { isOpen, nextCode, orders, sites } from '../orders/model'
import { whenGone } from '../people/leaving'
import { providers } from '../people/record'
import { leaderAt, leaderOf } from '../workorders/model'
import { modelOf } from './range'

/** A place that the maker's products are kept at for a project, by somebody of a provider. */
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

/** Who works at a site now: on the order that something is for, else on the newest there. */
export const workerAt = (networkNo: string, orderCode?: string): string | undefined =>
  orderCode ? leaderOf(orderCode) : leaderAt(networkNo)

/** Products that came to a place or left it; a place is a warehouse or a site. */
interface Movement {
  id: string
  place: string
  materialNo: string
  /** Below 0: they left. */
  count: number
  /** The devices among them that are known by their number. */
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
  /** All that ever came. */
  entered: number
  left: number
}

/** What lies at a place, by the numbers of the materials. Stock is nothing but the sum of its movements. */
export function stockAt(place: string): Map<string, Held> {
  const held = new Map<string, Held>()
  for (const { materialNo, count } of movements.filter((one) => one.place === place)) {
    const one = held.get(materialNo) ?? { entered: 0, left: 0 }
    held.set(materialNo, { entered: one.entered + Math.max(count, 0), left: one.left + count })
  }
  return held
}

/**
 * Where devices are, by their numbers, as far as anybody has written these down; those that moved last come last.
 * With a material's number, only its own.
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

/** Who packs products notes their numbers: first of those that nobody has noted before. */
function pack(place: string, { materialNo, count }: Amount): string[] {
  const known = serialsAt(place, materialNo)
  const others = (stockAt(place).get(materialNo)?.left ?? 0) - known.length
  const noted = Array.from({ length: Math.min(count, Math.max(0, others)) }, () => {
    const serialNo = nextCode('LTW')
    library.add({ ...modelOf(materialNo)!, serialNo })
    return serialNo
  })
  if (noted.length === count) return noted
  // What is registered at the site, or promised to somebody, goes last.
  const inUse = new Set(registrations.filter((one) => one.networkNo === place).map((one) => one.serialNo))
  const isKept = (serialNo: string) => inUse.has(serialNo) || isTaken(place, serialNo, '')
  const free = known.filter((serialNo) => !isKept(serialNo))
  return [...new Set([...noted, ...free, ...known])].slice(0, count)
}

/** Products leave a place: a site's list hears of it. Answers their serial numbers. */
export function take(place: string, line: Amount, serials = pack(place, line)): string[] {
  book(place, line.materialNo, -line.count, serials)
  if (!warehouses.get(place)) strike(place, line.materialNo, line.count, serials)
  return serials
}

/** Products reach a place; at a site they stand on its list, for the order that they are for. */
export function bring(place: string, { materialNo, count }: Amount, serials: string[], orderCode = ''): void {
  book(place, materialNo, count, serials)
  if (warehouses.get(place)) return
  const there = orders.filter(({ networkNo }) => networkNo === place)
  const order = orders.get(orderCode) ?? there.filter(isOpen).at(-1) ?? there.at(-1)
  enlist(place, order?.demandNo ?? '', modelOf(materialNo)!, count)
}

/** What is promised to somebody and still lies there. Each kind of document tells of its own. */
type Promised = (place: string) => { document: string; lines: (Amount & { serialNo?: string })[] }[]
const promises: Promised[] = []
export const promised = (tell: Promised) => void promises.push(tell)

/** What can still be taken from a place, beside what these documents take: two people never get the same last camera. */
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

/** Refuses more than there is; what was entered in several lines counts together. */
export function checkFree(free: Map<string, number>, lines: Amount[], advice = '请修改数量后重试'): void {
  const wanted = new Map<string, number>()
  for (const { materialNo, count } of lines) wanted.set(materialNo, (wanted.get(materialNo) ?? 0) + count)
  for (const [materialNo, count] of wanted) {
    const most = free.get(materialNo) ?? 0
    if (count > most) refuse(`${modelOf(materialNo)?.productModel ?? materialNo}现在只剩${most}件，${advice}`)
  }
}
