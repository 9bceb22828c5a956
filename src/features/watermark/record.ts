import type { WatermarkItem } from '@/api/records/camera'
import type { Watermark } from '@/platform/camera/watermark'
import { timeOfOld } from '@/platform/location/place'
import {
  formatAddressByType,
  formatTime,
  timeFormatOf,
  type AddressFormat,
  type TimeFormat,
  type WaterPlace,
} from './formats'
import type { StepParams } from './steps'

/** The watermark of the camera. It is never changed in place. */
export interface WaterInfo extends Watermark {
  list: WatermarkItem[]
  disable?: boolean
  /** The id of its template; none for an order's own watermark. */
  templateId?: string
  templateName?: string
  templateType?: number
  fileId?: string
  createUser?: string
  isCommon?: number
  isShare?: number
}

/** The data for filling in the lines. */
export interface Facts {
  time: number
  userName: string
  /** Undefined while the phone is still looking for the position. */
  place?: WaterPlace
}

export const startColours = {
  titleBgColor: '#638ACB',
  titleTxtColor: '#FFFFFF',
  contentBgColor: '#FFFFFF',
  contentTxtColor: '#111111',
}

export const emptyWater = (): WaterInfo => ({
  ...startColours,
  title: '',
  content: '',
  list: [],
  waterOpacity: 0,
  placeLabel: '0',
  sliderSize: 100,
  sliderWidth: 100,
  waterX: '',
  waterY: '',
})

/** The default for an order without a watermark of its own, if the user has no template either. */
export const orderDefault = (time: number): WaterInfo => ({
  ...emptyWater(),
  title: '验收资料',
  content: '验收资料',
  disable: false,
  waterOpacity: 50,
  list: [
    { dataType: 3, itemType: '1', itemName: '地点', itemContent: '', disable: false },
    {
      dataType: 7,
      itemType: '1',
      itemName: '时间',
      itemContent: formatTime(time, 'full'),
      disable: false,
    },
  ],
})

/** The placeholder in an order's lines until the user fills them in. It isn't printed on photos. */
export const prompt = '请输入...'

/** The text of the visible lines. */
export const contentOf = (list: WatermarkItem[]): string =>
  list
    .filter(({ disable, itemContent }) => !disable && itemContent !== prompt)
    // Lines that the app fills in are left out if their value is unknown.
    .filter(({ itemType, itemContent }) => itemType !== '2' || itemContent)
    .map(({ itemName, itemContent }) => (itemContent ? `${itemName}：${itemContent}` : itemName))
    .join('\n')

/** A copy of the watermark with other lines. */
export const withList = (water: WaterInfo, list: WatermarkItem[]): WaterInfo => ({
  ...water,
  list: list.map((item) => ({ ...item })),
  content: contentOf(list),
  heading: list.find(({ dataType, disable }) => Number(dataType) === 2 && !disable)?.itemName,
})

const ownFormat: Partial<Record<number, TimeFormat>> = {
  5: 'yearMonthDay',
  6: 'hourMinute',
  7: 'full',
  12: 'hourMinute',
}

const saysTime = ({ dataType }: WatermarkItem) => Number(dataType) in ownFormat

/** The default text of a line, by its kind; text lines keep their stored one. */
export function getDefaultContentByType(
  { dataType, content = '' }: { dataType?: number | string; content?: string },
  { time, userName, place }: Facts,
): string {
  const kind = dataType === undefined || dataType === '' ? undefined : Number(dataType)
  if (kind === 3) return place?.detailaddress ?? ''
  if (kind === 4 || kind === 10) return (place?.city ?? '') + (place?.district ?? '')
  if (kind === 9) return userName
  if (kind === 11) return String((Number.parseInt(content, 10) || 0) + 1)
  const format = kind !== undefined && ownFormat[kind]
  return format ? formatTime(time, format) : content
}

interface SystemField {
  /** The kind of the line; by default it keeps its own. */
  dataType?: number
  canUpdate: 0 | 1
  /** The field of the step that contains the value; otherwise it depends on the kind. */
  from?: keyof StepParams
}

const systemFields: Record<string, SystemField> = {
  项目名称: { dataType: 8, canUpdate: 0, from: 'projectName' },
  网点名称: { dataType: 8, canUpdate: 0, from: 'networkName' },
  任务名称: { dataType: 8, canUpdate: 0, from: 'taskName' },
  工序名称: { dataType: 8, canUpdate: 0, from: 'itemName' },
  执行人: { dataType: 9, canUpdate: 0 },
  施工时间: { dataType: 7, canUpdate: 1 },
  服务地址: { dataType: 3, canUpdate: 1 },
  经纬度: { dataType: 3, canUpdate: 1 },
}

const getSystemFieldConfig = (itemName: string): SystemField => systemFields[itemName] ?? { canUpdate: 1 }

/** Fills in the lines whose names the app knows, except times. If a value is unknown, the line keeps its old text. */
export const fillSystemFields = (list: WatermarkItem[], step: StepParams, facts: Facts): WatermarkItem[] =>
  list.map((item) => {
    if (item.itemType !== '2' || item.placed) return item
    const { dataType = item.dataType, canUpdate, from } = getSystemFieldConfig(item.itemName)
    const filled = { ...item, dataType, canUpdate }
    const value = from
      ? step[from]
      : saysPlace(filled)
        ? placeText(filled, facts.place)
        : !saysTime(filled) && getDefaultContentByType({ dataType }, facts)
    return { ...filled, itemContent: String(value || item.itemContent || '') }
  })

/** Removes the values of the current step, since the next photos may not belong to it. */
export const withoutStep = (list: WatermarkItem[], step: StepParams): WatermarkItem[] =>
  list.map((item) => {
    const { from } = getSystemFieldConfig(item.itemName)
    const isSteps = item.itemType === '2' && (from === 'taskName' || from === 'itemName') && !!step[from]
    return isSteps ? { ...item, itemContent: '' } : item
  })

export const saysPlace = ({ dataType }: WatermarkItem) => [3, 4, 10].includes(Number(dataType))
/** Whether the line shows the position in numbers, so that it has no format to choose. */
export const saysPosition = ({ itemType, itemName }: WatermarkItem) =>
  itemType === '2' && itemName === '经纬度'

/** The text of a line with a place; empty while the phone is looking for the position. */
function placeText(item: WatermarkItem, place?: WaterPlace, format: AddressFormat = 'full'): string {
  if (!place) return ''
  if (place.longitude === '') return place.detailaddress
  const since = timeOfOld(place)
  const position = `${place.longitude},${place.latitude}${since}`
  if (saysPosition(item)) return position
  const usual = Number(item.dataType) === 3 ? format : 'cityDistrict'
  // Without a network, the position is known but not its address.
  const address = place.detailaddress && formatAddressByType(place, item.addressFormatType || usual)
  return address ? address + since : position
}

/** Writes the current place into all lines that show one. */
export const fillPlaces = (
  list: WatermarkItem[],
  place: WaterPlace | undefined,
  format?: AddressFormat,
): WatermarkItem[] =>
  list.map((item) =>
    saysPlace(item) && !item.placed ? { ...item, itemContent: placeText(item, place, format) } : item,
  )

/** Increases the numbered lines by one, for the next photo. Texts that aren't numbers stay unchanged. */
export const countOn = (list: WatermarkItem[], by: 1 | -1 = 1): WatermarkItem[] =>
  list.map((item) =>
    Number(item.dataType) === 11 && /^\d+$/.test(item.itemContent ?? '')
      ? { ...item, itemContent: String(Number(item.itemContent) + by) }
      : item,
  )

/** Takes over the numbers of lines with the same names. */
export const numberedAs = (list: WatermarkItem[], others: WatermarkItem[]): WatermarkItem[] =>
  list.map((item) => {
    const other = Number(item.dataType) === 11 && others.find(({ itemName }) => itemName === item.itemName)
    return other ? { ...item, itemContent: other.itemContent } : item
  })

/** Updates the lines with a time, each in the format that the user has chosen, or that its text has. */
export const refreshTimes = (list: WatermarkItem[], time: number): WatermarkItem[] =>
  list.map((item) => {
    if (!saysTime(item)) return item
    const { dataType, timeFormatType, itemContent } = item
    const format = (timeFormatType as TimeFormat | undefined) || timeFormatOf(itemContent)
    return { ...item, itemContent: formatTime(time, format ?? ownFormat[Number(dataType)]!) }
  })

/** The lines as the live picture and the photo show them now. */
export const filledLines = (list: WatermarkItem[], step: StepParams, facts: Facts): WatermarkItem[] =>
  refreshTimes(fillPlaces(fillSystemFields(list, step, facts), facts.place), facts.time)
