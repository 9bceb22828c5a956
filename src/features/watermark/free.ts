import { waterMarkPhotoSave } from '@/api/camera'
import type { NewWatermarkPhoto, WatermarkItem } from '@/api/records/camera'
import { photoKind, photosOf } from '@/features/photos'
import { now } from '@/lib/time'
import { emit } from '@/platform/events'
import { placeWords } from '@/platform/location'
import { findAddress } from '@/platform/location/finder'
import type { WaterPlace } from './formats'
import { isBegun, renamed } from './own'
import type { WaterInfo } from './record'
import { convertWaterInfoToTemplate } from './template'

/** Photos that belong to no order: they go into the user's album on the server, with what their watermark says. */

/** The kind under which the queue of photos knows them. */
export const FREE = 'watermark'

photoKind(FREE, async ({ more, file, resultId: requestId }) => {
  const given = more as unknown as NewWatermarkPhoto
  const { attachCode } = file
  const locationAddr = given.locationAddr || (await addressOf(given))
  const photo = { ...given, locationAddr, photoCode: attachCode }
  const reply = await waterMarkPhotoSave(photo, { requestId, quiet: true })
  if (!reply.ok) return reply
  if (isBegun(given.templateId) && reply.data) renamed(given.templateId!, reply.data)
  emit('waterPhotoKept', { attachCode })
  return reply
})

/** Without a network, the phone knew its position only. */
async function addressOf({ gpsLatitude, gpsLongitude }: NewWatermarkPhoto): Promise<string> {
  if (gpsLatitude === '' || gpsLongitude === '') return ''
  const address = await findAddress(gpsLatitude, gpsLongitude).catch(() => undefined)
  return address ? placeWords({ address }).detailAddress : ''
}

/** What the album keeps of a photo, as it was at the shutter. `shared`: his administrator sees it, too. */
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
    locationAddr: place.detailaddress,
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
    // The server makes one template of all that came with it.
    ...(isBegun(water.templateId) && { insertWmTemplate: template }),
  }
}

/** What the newest photo with this template says, as long as the server doesn't have it. */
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
