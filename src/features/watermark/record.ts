import type { WatermarkItem } from '@/api/records/camera'
import type { Watermark } from '@/platform/camera/watermark'
import {
  formatAddressByType,
  formatTime,
  timeFormatOf,
  type AddressFormat,
  type TimeFormat,
  type WaterPlace,
} from './formats'
import type { StepParams } from './steps'

/** The watermark of a camera page. Each change makes a new one. */
export interface WaterInfo extends Watermark {
  list: WatermarkItem[]
  disable?: boolean
  /** The template from which it came; none for an order's own watermark. */
  templateId?: string
  templateName?: string
  templateType?: number
  fileId?: string
  createUser?: string
  isCommon?: number
  isShare?: number
}

/** What the lines are filled from, at one moment. */
export interface Facts {
  time: number
  userName: string
  /** Missing before the first answer. */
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

/** For an order that says nothing of its watermark, when the user has no template either. */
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

/** Stands in an order's lines until somebody fills them in; it has no place in a photo. */
export const prompt = '请输入...'

/** The text of the lines that show. */
export const contentOf = (list: WatermarkItem[]): string =>
  list
    .filter(({ disable, itemContent }) => !disable && itemContent !== prompt)
    // What the app was to say and doesn't know leaves no name behind.
    .filter(({ itemType, itemContent }) => itemType !== '2' || itemContent)
    .map(({ itemName, itemContent }) => (itemContent ? `${itemName}：${itemContent}` : itemName))
    .join('\n')

/** The same watermark with other lines. */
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

/** What a line of this kind says by itself; a text says what is stored with it. */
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
  /** Missing: the line keeps its own. */
  dataType?: number
  canUpdate: 0 | 1
  /** The step says it; else the line's kind does. */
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

/** Fills the lines that the app knows by their name, except times. What isn't known keeps what it had. */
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

/** For the next camera, which may serve no step: what this one said holds for its own photos. */
export const withoutStep = (list: WatermarkItem[], step: StepParams): WatermarkItem[] =>
  list.map((item) => {
    const { from } = getSystemFieldConfig(item.itemName)
    const isSteps = item.itemType === '2' && (from === 'taskName' || from === 'itemName') && !!step[from]
    return isSteps ? { ...item, itemContent: '' } : item
  })

export const saysPlace = ({ dataType }: WatermarkItem) => [3, 4, 10].includes(Number(dataType))
/** In numbers: it has no form to choose. */
export const saysPosition = ({ itemType, itemName }: WatermarkItem) =>
  itemType === '2' && itemName === '经纬度'

/** What a line says of the place; nothing as long as it is being looked for. */
function placeText(item: WatermarkItem, place?: WaterPlace, format: AddressFormat = 'full'): string {
  if (!place) return ''
  if (place.longitude === '') return place.detailaddress
  const position = `${place.longitude},${place.latitude}`
  if (saysPosition(item)) return position
  const usual = Number(item.dataType) === 3 ? format : 'cityDistrict'
  // Far from any network the position is known, but not its address.
  return (place.detailaddress && formatAddressByType(place, item.addressFormatType || usual)) || position
}

/** Writes where the camera is into every line that says so: none keeps the place of an earlier fix. */
export const fillPlaces = (
  list: WatermarkItem[],
  place: WaterPlace | undefined,
  format?: AddressFormat,
): WatermarkItem[] =>
  list.map((item) =>
    saysPlace(item) && !item.placed ? { ...item, itemContent: placeText(item, place, format) } : item,
  )

/** Numbers rise by one with each photo; a text that is none stays. */
export const countOn = (list: WatermarkItem[], by: 1 | -1 = 1): WatermarkItem[] =>
  list.map((item) =>
    Number(item.dataType) === 11 && /^\d+$/.test(item.itemContent ?? '')
      ? { ...item, itemContent: String(Number(item.itemContent) + by) }
      : item,
  )

/** The lines with the numbers that others of the same names have. */
export const numberedAs = (list: WatermarkItem[], others: WatermarkItem[]): WatermarkItem[] =>
  list.map((item) => {
    const other = Number(item.dataType) === 11 && others.find(({ itemName }) => itemName === item.itemName)
    return other ? { ...item, itemContent: other.itemContent } : item
  })

/** Sets the lines with a time to this moment, each in the form that was chosen for it, else in that of its text. */
export const refreshTimes = (list: WatermarkItem[], time: number): WatermarkItem[] =>
  list.map((item) => {
    if (!saysTime(item)) return item
    const { dataType, timeFormatType, itemContent } = item
    const format = (timeFormatType as TimeFormat | undefined) || timeFormatOf(itemContent)
    return { ...item, itemContent: formatTime(time, format ?? ownFormat[Number(dataType)]!) }
  })

/** The lines as both the live picture and the photo show them at this moment. */
export const filledLines = (list: WatermarkItem[], step: StepParams, facts: Facts): WatermarkItem[] =>
  refreshTimes(fillPlaces(fillSystemFields(list, step, facts), facts.place), facts.time)
