import { managesEngineers, who, type User } from '../../who'
import type { NewWatermarkPhoto, WatermarkPhoto } from '../../../src/api/records/camera'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import type { KindsOf } from '../../kinds'
import { collection } from '../../store'
import { TEMPLATE } from './templates'

/** Photos that belong together: one user, template, project and remark on one day. */
export interface PhotoGroup extends Omit<WatermarkPhoto, 'createTime' | 'engineerName'> {
  userId: string
  time: number
  details: NewWatermarkPhoto['watermarkInfoList']
}

/** What the albums of the engineer and his administrator read. */
export const PHOTO = {
  photoCode: 'text',
  syncSupplier: 'number',
  'templateId?': 'text',
  'templateName?': 'text',
  'remark?': 'text',
  'locationAddr?': 'text',
  'gpsLatitude?': 'number',
  'gpsLongitude?': 'number',
  'projectName?': 'text',
  'networkName?': 'text',
  'watermarkInfoList?': [{ fieldKey: 'text', fieldName: 'text', 'fieldValue?': 'text' }],
  'insertWmTemplate?': TEMPLATE,
} as const satisfies KindsOf<NewWatermarkPhoto>

export const photoGroups = collection<PhotoGroup>('watermarkPhotos')

const dayOf = (time: number) => date(time, 'yyyy-MM-dd')

export function keepPhoto(given: NewWatermarkPhoto, templateId: string, user: User): PhotoGroup {
  const { photoCode, remark = '', projectName = '', templateName = '', locationAddr = '' } = given
  const same = photoGroups.find(
    (one) =>
      one.userId === user.id &&
      one.templateId === templateId &&
      one.projectName === projectName &&
      one.remark === remark &&
      one.syncSupplier === given.syncSupplier &&
      dayOf(one.time) === dayOf(now()),
  )
  if (same) {
    if (!same.photoCodeList.includes(photoCode)) same.photoCodeList.push(photoCode)
    same.time = now()
    return same
  }
  return photoGroups.add({
    photoCodeList: [photoCode],
    remark,
    projectName,
    templateId,
    templateName,
    locationAddr,
    gpsLatitude: given.gpsLatitude ?? '',
    gpsLongitude: given.gpsLongitude ?? '',
    syncSupplier: given.syncSupplier,
    details: given.watermarkInfoList ?? [],
    userId: user.id,
    time: now(),
  } as PhotoGroup)
}

/** His own, newest first; an administrator's also those that his engineers share with him. */
export const photosFor = (user: User) =>
  photoGroups
    .filter(
      (one) =>
        one.userId === user.id ||
        (one.syncSupplier === 1 && managesEngineers(user) && who(one.userId)?.supplierId === user.supplierId),
    )
    // Of two at the same moment the later one stands last, and comes first here.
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

export const findPhotos = (user: User, asked: PhotoQuery) =>
  photosFor(user).filter(
    (one) =>
      (!asked.id || one.id === String(asked.id)) &&
      (!asked.startTime || dayOf(one.time) >= asked.startTime.slice(0, 10)) &&
      (!asked.endTime || dayOf(one.time) <= asked.endTime.slice(0, 10)) &&
      (!asked.templateName || one.templateName === asked.templateName) &&
      (!asked.projectName || one.projectName === asked.projectName) &&
      (!asked.keyword ||
        [one.remark, one.projectName, one.locationAddr].some((text) => text.includes(asked.keyword!))),
  )

export function shownPhoto(group: PhotoGroup): WatermarkPhoto {
  const { userId, time, details: _details, ...rest } = group
  return { ...rest, createTime: date(time), engineerName: who(userId)?.name ?? '' }
}
