import { STATUS, type QueuedPhoto } from './photo'

export type Status = QueuedPhoto['status']

export interface Group {
  id: string
  name: string
  photos: QueuedPhoto[]
}

/** Failed photos come first, since the user may have to do something. */
const ORDER: Status[] = [STATUS.failed, STATUS.sending, STATUS.sent]

/** Groups the photos of one status, or of all, by their steps. */
export function groupsOf(photos: readonly QueuedPhoto[], only?: Status): Group[] {
  const groups = new Map<string, Group>()
  const sorted = photos.toSorted((one, other) => ORDER.indexOf(one.status) - ORDER.indexOf(other.status))
  for (const photo of sorted) {
    if (only !== undefined && photo.status !== only) continue
    const id = `${photo.taskId}-${photo.typeId}`
    const group = groups.get(id) ?? { id, name: photo.typeName, photos: [] }
    group.photos.push(photo)
    groups.set(id, group)
  }
  return [...groups.values()]
}

export function countsOf(photos: readonly QueuedPhoto[]): Record<Status, number> {
  const counts = { [STATUS.sending]: 0, [STATUS.sent]: 0, [STATUS.failed]: 0 }
  for (const { status } of photos) counts[status]++
  return counts
}
