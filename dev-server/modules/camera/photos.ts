import { employerOf, who, type User } from '../../who'
import type { NewWatermarkPhoto, WatermarkPhoto } from '../../../src/api/records/camera'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { collection } from '../../store'

/** Photos with the same user, template, project, site, remark and day. */
export interface PhotoGroup extends Omit<WatermarkPhoto, 'createTime' | 'engineerName'> {
  userId: string
  /** The provider for whom he worked then. */
  supplierId: string
  time: number
  /** The times at which the photos were taken, by file code. */
  times?: Record<string, number>
  details: NewWatermarkPhoto['watermarkInfoList']
}

export const photoGroups = collection<PhotoGroup>('watermarkPhotos')

const dayOf = (time: number) => date(time, 'yyyy-MM-dd')

/** The time at which the photo was taken, by the phone's clock. It may have been uploaded much later. */
export const takenAt = ({ photoTime }: Pick<NewWatermarkPhoto, 'photoTime'>) =>
  Math.min(photoTime ?? now(), now())

export function keepPhoto(given: NewWatermarkPhoto, templateId: string, user: User): PhotoGroup {
  const { photoCode, remark = '', projectName = '', networkName = '' } = given
  const { templateName = '', locationAddr = '' } = given
  const time = takenAt(given)
  const supplierId = employerOf(user)
  const same = photoGroups.find(
    (one) =>
      one.userId === user.id &&
      one.supplierId === supplierId &&
      one.templateId === templateId &&
      one.projectName === projectName &&
      one.networkName === networkName &&
      one.locationAddr === locationAddr &&
      one.remark === remark &&
      one.syncSupplier === given.syncSupplier &&
      dayOf(one.time) === dayOf(time),
  )
  if (same) {
    const times = (same.times = { ...same.times, [photoCode]: time })
    // Photos may arrive in a different order.
    const codes = [...new Set([...same.photoCodeList, photoCode])]
    same.photoCodeList = codes.sort((a, b) => (times[a] ?? 0) - (times[b] ?? 0))
    same.time = Math.max(same.time, time)
    return same
  }
  return photoGroups.add({
    photoCodeList: [photoCode],
    remark: remark.slice(0, 200),
    projectName,
    networkName,
    templateId,
    templateName,
    locationAddr,
    gpsLatitude: given.gpsLatitude ?? '',
    gpsLongitude: given.gpsLongitude ?? '',
    syncSupplier: given.syncSupplier,
    details: given.watermarkInfoList ?? [],
    userId: user.id,
    supplierId,
    time,
    times: { [photoCode]: time },
  } as PhotoGroup)
}

/** The user's album, the newest first. */
export const photosFor = (user: User) =>
  photoGroups
    .filter((one) => one.userId === user.id)
    // Of two photos with the same time, the one that arrived later comes first.
    .reverse()
    .sort((a, b) => b.time - a.time)

export interface PhotoQuery {
  id?: string
  startTime?: string
  endTime?: string
  templateName?: string
  projectName?: string
  keyword?: string
}

/** Whether a time is within a period; "" means no limit. */
export const within = (time: number, { startTime, endTime }: { startTime?: string; endTime?: string }) =>
  (!startTime || dayOf(time) >= startTime.slice(0, 10)) && (!endTime || dayOf(time) <= endTime.slice(0, 10))

export const findPhotos = (user: User, asked: PhotoQuery) =>
  photosFor(user).filter(
    (one) =>
      (!asked.id || one.id === String(asked.id)) &&
      within(one.time, asked) &&
      (!asked.templateName || one.templateName === asked.templateName) &&
      (!asked.projectName || one.projectName === asked.projectName) &&
      (!asked.keyword || wordsOf(one).some((text) => text.includes(asked.keyword!))),
  )

/** The texts in which a search looks. */
export const wordsOf = (one: PhotoGroup): string[] => [
  one.remark,
  one.templateName,
  one.projectName,
  one.networkName,
  one.locationAddr,
]

export function shownPhoto(group: PhotoGroup): WatermarkPhoto {
  const { userId, supplierId: _supplierId, time, times: _times, details: _details, ...rest } = group
  return { ...rest, createTime: date(time), engineerName: who(userId)?.name ?? '' }
}
