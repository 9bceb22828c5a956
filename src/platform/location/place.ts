import { thisMinute } from '@/lib/day'
import { date } from '@/lib/date'
import { MINUTE } from '@/lib/time'

/** A place in GCJ-02 coordinates, as Chinese maps and the server use them. */
export interface Place {
  type: 'gcj02'
  latitude: number
  longitude: number
  altitude: number
  accuracy: number
  speed: number
  address: PlaceAddress
  /** False when there was no position: this is a placeholder then, and must pass no distance check. */
  fix: boolean
  /** When the phone was there. */
  time: number
}

/** Whether the phone may have left the place meanwhile. */
export const isOld = ({ time }: { time?: number }): boolean =>
  time !== undefined && thisMinute() - time > 2 * MINUTE
/** "（9:05定位）" for such a place, else nothing. */
export const timeOfOld = (place: { time?: number }): string =>
  isOld(place) ? `（${date(place.time!, 'h:mm')}定位）` : ''

export interface PlaceAddress {
  country: string
  province: string
  city: string
  district: string
  street: string
  streetNum: string
  poiName: string
  cityCode: string
}

/** A place in the three lengths in which orders record it. */
export interface PlaceWords {
  /** Province, city and district. */
  address: string
  /** The same with street, number and the name of the place. */
  detailAddress: string
  /** City, district and the name of the place. */
  simplifyAddress: string
}

/**
 * Describes a place for an order's record. A position without an address is described by its coordinates, and one that
 * is no longer new names its time.
 */
export function placeWords(place: Pick<Place, 'address'> & Partial<Place>): PlaceWords {
  const { address: at, fix, longitude = 0, latitude = 0 } = place
  const join = (...parts: (string | undefined)[]) => parts.map((part) => part ?? '').join('')
  const address = join(at.province, at.city, at.district)
  const position = fix ? `${longitude.toFixed(5)},${latitude.toFixed(5)}` : ''
  const since = fix ? timeOfOld(place) : ''
  return {
    address,
    detailAddress: (join(address, at.street, at.streetNum, at.poiName).trim() || position) + since,
    simplifyAddress: (join(at.city, at.district, at.poiName).trim() || position) + since,
  }
}

/** The text of a place as the user reads it: without a position it begins with the site's address. */
export const placeToRead = (words: string): string =>
  /-定位(获取异常)?\s*$/.test(words) ? '未获取到地理位置' : words
