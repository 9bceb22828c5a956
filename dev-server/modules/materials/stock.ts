import { now } from '../../clock'
import { concerned, leadsTo } from '../../news'
import { refuse } from '../../on'
import { collection } from '../../store'
import { tell } from '../notices/messages'
import { sites } from '../orders/model'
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

/** Where a device is, as far as anybody has written its number down. */
export function whereIs(serialNo: string): string | undefined {
  const last = movements.filter(({ serials }) => serials.includes(serialNo)).at(-1)
  return last && last.count > 0 ? last.place : undefined
}

export const serialsAt = (place: string): string[] =>
  [...new Set(movements.filter((one) => one.place === place).flatMap(({ serials }) => serials))].filter(
    (serialNo) => whereIs(serialNo) === place,
  )

/** What is promised to somebody and still lies there. Each kind of document tells of its own. */
type Promised = (place: string) => { document: string; lines: (Amount & { serialNo?: string })[] }[]
const promises: Promised[] = []
export const promised = (tell: Promised) => void promises.push(tell)

/** What a document can still take from a place: two people never get the same last camera. */
export function freeAt(place: string, document = ''): Map<string, number> {
  const free = new Map([...stockAt(place)].map(([materialNo, { left }]) => [materialNo, Math.max(0, left)]))
  for (const { lines } of othersAt(place, document))
    for (const { materialNo, count } of lines)
      free.set(materialNo, Math.max(0, (free.get(materialNo) ?? 0) - count))
  return free
}

const othersAt = (place: string, document: string) =>
  promises.flatMap((tell) => tell(place)).filter((one) => one.document !== document)

export const isTaken = (place: string, serialNo: string, document: string): boolean =>
  othersAt(place, document).some(({ lines }) => lines.some((line) => line.serialNo === serialNo))

/** Refuses more than there is; what was entered in several lines counts together. */
export function checkFree(place: string, lines: Amount[], document = ''): void {
  const free = freeAt(place, document)
  const wanted = new Map<string, number>()
  for (const { materialNo, count } of lines) wanted.set(materialNo, (wanted.get(materialNo) ?? 0) + count)
  for (const [materialNo, count] of wanted) {
    const most = free.get(materialNo) ?? 0
    if (count > most)
      refuse(`${modelOf(materialNo)?.productModel ?? materialNo}现在只剩${most}件，请修改数量后重试`)
  }
}
