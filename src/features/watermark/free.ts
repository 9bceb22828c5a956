import { waterMarkPhotoSave } from '@/api/camera'
import type { NewWatermarkPhoto, WatermarkItem } from '@/api/records/camera'
import { photoKind, photosOf } from '@/features/photos'
import { now } from '@/lib/time'
import { emit } from '@/platform/events'
import { placeWords, timeOfOld } from '@/platform/location'
import { findAddress } from '@/platform/location/finder'
import type { WaterPlace } from './formats'
import { isBegun, renamed } from './own'
import type { WaterInfo } from './record'
import { convertWaterInfoToTemplate } from './template'

/**
 * The kind of photos without an order. They are stored in the user's album on the server, with the text of their
 * watermark.
 */
export const FREE = 'watermark'

photoKind(FREE, async ({ more, file, resultId: requestId }) => {
  const given = more as unknown as NewWatermarkPhoto
  const { attachCode } = file
  // Without a network the phone only knew the position, perhaps with the time when it was there.
  const isNamed = /^[^（]/.test(given.locationAddr)
  const locationAddr = isNamed ? given.locationAddr : (await addressOf(given)) + given.locationAddr
  const photo = { ...given, locationAddr, photoCode: attachCode }
  const reply = await waterMarkPhotoSave(photo, { requestId, quiet: true })
  if (!reply.ok) return reply
  if (isBegun(given.templateId) && reply.data) renamed(given.templateId!, reply.data)
  emit('waterPhotoKept', { attachCode })
  return reply
})

/** Looks up the address of a position. */
async function addressOf({ gpsLatitude, gpsLongitude }: NewWatermarkPhoto): Promise<string> {
  if (gpsLatitude === '' || gpsLongitude === '') return ''
  const address = await findAddress(gpsLatitude, gpsLongitude).catch(() => undefined)
  return address ? placeWords({ address }).detailAddress : ''
}

/** The album's record of a photo, as it was taken. `shared`: the user's administrator sees it, too. */
export function albumRecord(
  water: WaterInfo,
  place: WaterPlace,
  { shared, remark }: { shared: boolean; remark: string },
): Omit<NewWatermarkPhoto, 'photoCode'> {
  const valueOf = (name: string) =>
    water.list.findLast(({ itemName }) => itemName === name)?.itemContent ?? ''
  const template = convertWaterInfoToTemplate(water)
  return {
    syncSupplier: shared ? 1 : 0,
    ...(water.templateId && { templateId: water.templateId }),
    templateName: water.title?.trim() || water.templateName?.trim() || '',
    remark,
    photoTime: now(),
    locationAddr: place.detailaddress + timeOfOld(place),
    gpsLatitude: place.latitude,
    gpsLongitude: place.longitude,
    projectName: valueOf('项目名称'),
    networkName: valueOf('网点名称'),
    watermarkInfoList: water.list.map(({ fieldKey, itemName, itemContent = '' }) => ({
      fieldKey: fieldKey || itemName,
      fieldName: itemName,
      fieldValue: itemContent,
    })),
    wmTemplateContentDetailPOS: template?.wmTemplateContentDetailPOS ?? [],
    // A template that is new on this phone is sent with each of its photos; the server creates it only once.
    ...(isBegun(water.templateId) && { insertWmTemplate: template }),
  }
}

/** The lines of the newest photo with this template that hasn't been sent yet. */
export function linesOfWaiting(templateId?: string): WatermarkItem[] {
  const records = photosOf('').flatMap(({ kind, more }) =>
    kind === FREE ? [more as unknown as NewWatermarkPhoto] : [],
  )
  const last = records.findLast((one) => one.templateId === templateId)
  return (last?.watermarkInfoList ?? []).map(({ fieldName: itemName, fieldValue: itemContent }) => ({
    dataType: 11,
    itemName,
    itemContent,
  }))
}
