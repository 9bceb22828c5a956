import type { PlaceAddress } from '@/platform/location'
import { date } from '@/lib/date'

/** The formats for times in a watermark. */
const timeFormats = {
  yearMonthDay: 'yyyy-MM-dd',
  dayMonthHourMinute: 'MM-dd hh:mm',
  hourMinute: 'hh:mm',
  full: 'yyyy-MM-dd hh:mm',
} as const
export type TimeFormat = keyof typeof timeFormats

export const formatTime = (time: number, format: TimeFormat): string => date(time, timeFormats[format])

const shapes: [RegExp, TimeFormat][] = [
  [/^\d{4}-\d\d-\d\d$/, 'yearMonthDay'],
  [/^\d\d-\d\d\s+\d\d:\d\d$/, 'dayMonthHourMinute'],
  [/^\d\d:\d\d$/, 'hourMinute'],
  [/^\d{4}-\d\d-\d\d\s+\d\d:\d\d$/, 'full'],
]

/** Finds the format in which a text contains a time. */
export const timeFormatOf = (text = ''): TimeFormat | undefined =>
  shapes.find(([shape]) => shape.test(text))?.[1]

export const noPlace = '未获取到地理位置'

/** The camera's position and address, as far as they are known. */
export interface WaterPlace extends Partial<PlaceAddress> {
  longitude: number | ''
  latitude: number | ''
  /** The full address, or the text that there is none. */
  detailaddress: string
  /** When the phone was there. */
  time?: number
}

export type AddressFormat =
  | 'provinceCity'
  | 'cityDistrict'
  | 'districtStreet'
  | 'cityDetail'
  | 'cityDistrictDetail'
  | 'full'

/** The parts of an address that a line shows. Unknown parts are left out. */
export function formatAddressByType(place: WaterPlace | undefined, format: string = 'full'): string {
  if (!place) return ''
  const { province = '', city = '', district = '', street = '', poiName = '' } = place
  switch (format as AddressFormat) {
    case 'provinceCity':
      return province + city
    case 'cityDistrict':
      return city + district
    case 'districtStreet':
      return district + street
    case 'cityDetail':
      return `${city}·${street}${poiName}`
    case 'cityDistrictDetail':
      return `${city}${district}·${street}${poiName}`
    default:
      return province + city + district + street + poiName
  }
}
