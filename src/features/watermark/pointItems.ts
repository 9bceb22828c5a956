import { getAllPointList, getItemOfPoint } from '@/api/sop'
import type { PointChoice, PointItem } from '@/api/records/sop'
import { keepCached, cached } from '@/session/cache'

/**
 * The points of an order with the ids of their steps. They don't change, so the cache lets the user switch between
 * points without a network.
 */
interface Known {
  names: PointChoice[]
  items: Record<string, PointItem[]>
}

const known = (orderCode: string): Known =>
  cached<Known>(`cameraPoints ${orderCode}`) ?? { names: [], items: {} }
const keep = (orderCode: string, more: Partial<Known>) =>
  keepCached(`cameraPoints ${orderCode}`, { ...known(orderCode), ...more })

/** The cached steps of a point. */
export const knownItems = (orderCode: string, pointId: string): PointItem[] | undefined =>
  known(orderCode).items[pointId]

export function keepItems(orderCode: string, pointId: string, items: PointItem[]): void {
  keep(orderCode, { items: { ...known(orderCode).items, [pointId]: items } })
}

async function ask(orderCode: string, pointId: string) {
  const reply = await getItemOfPoint({ pointId }, { quiet: true }).catch(() => undefined)
  if (reply?.ok) keepItems(orderCode, pointId, reply.data ?? [])
  return reply
}

/** Loads the steps of a point. Without a network it answers the cached ones; if the server refuses, it answers why. */
export async function itemsOfPoint(
  orderCode: string,
  pointId: string,
): Promise<{ items?: PointItem[]; message?: string }> {
  const reply = await ask(orderCode, pointId)
  // No cached steps here: the point may have been deleted.
  if (reply && !reply.ok) return { message: reply.message }
  return { items: knownItems(orderCode, pointId) }
}

/** A page of the points whose names contain the text; without a network, from the cache. */
export async function pointsNamed(orderCode: string, pointName: string, current: number, pageSize: number) {
  try {
    return await getAllPointList({ taskNo: orderCode, pointName, current, pageSize })
  } catch (error) {
    const found = known(orderCode).names.filter((one) => one.pointName.includes(pointName.trim()))
    if (!found.length) throw error
    return { ok: true, data: found.slice((current - 1) * pageSize, current * pageSize) }
  }
}

/** Caches the points, and the steps of those in `next`, since there may be no network at the site. */
export async function fetchPoints(orderCode: string, names: PointChoice[], next: string[]): Promise<void> {
  keep(orderCode, { names })
  for (const pointId of next)
    if (!knownItems(orderCode, pointId) && !(await ask(orderCode, pointId))?.ok) return
}
