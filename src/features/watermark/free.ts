import { waterMarkPhotoSave } from '@/api/camera'
import type { NewWatermarkPhoto } from '@/api/records/camera'
import { photoKind } from '@/features/photos'
import type { WaterPlace } from './formats'
import type { WaterInfo } from './record'
import { convertWaterInfoToTemplate } from './template'

/** Photos that belong to no order: they go into the user's album on the server, with what their watermark says. */

/** The kind under which the queue of photos knows them. */
export const FREE = 'watermark'

photoKind(FREE, ({ more, file, resultId: requestId }) =>
  waterMarkPhotoSave(
    { ...(more as unknown as NewWatermarkPhoto), photoCode: file.attachCode },
    { requestId, quiet: true },
  ),
)

/** What the album keeps of a photo, as it was at the shutter. `shared`: his administrator sees it, too. */
export function albumRecord(
  water: WaterInfo,
  place: WaterPlace,
  shared: boolean,
): Omit<NewWatermarkPhoto, 'photoCode'> {
  const valueOf = (name: string) =>
    water.list.findLast(({ itemName }) => itemName === name)?.itemContent ?? ''
  const details = convertWaterInfoToTemplate(water)?.wmTemplateContentDetailPOS ?? []
  return {
    syncSupplier: shared ? 1 : 0,
    ...(water.templateId && { templateId: water.templateId }),
    templateName: water.title?.trim() || water.templateName?.trim() || '',
    remark: '',
    locationAddr: place.detailaddress,
    gpsLatitude: place.latitude,
    gpsLongitude: place.longitude,
    projectName: valueOf('项目名称'),
    networkName: valueOf('网点名称'),
    watermarkInfoList: details.map(({ dataNameKey = '', dataKey, content = '' }) => ({
      fieldKey: dataNameKey,
      fieldName: dataKey,
      fieldValue: String(content),
    })),
    wmTemplateContentDetailPOS: details,
  }
}
