import { endpoint } from './endpoint'
import { SERVER_URL } from './env'
import type { AddressParts, FoundPlace, GeoPoint } from './records/place'

/** Places whose name or address fits a text, the nearest to a point first */
export const searchPlaces = endpoint<{ poiList: FoundPlace[] }, GeoPoint & { keyword: string }>(
  'GET',
  SERVER_URL + '/place/search',
  'code',
)
/** Where an address is; null when nobody knows it */
export const pointOfAddress = endpoint<GeoPoint | null, { address: string }>(
  'GET',
  SERVER_URL + '/place/geocode',
  'code',
)
/** The address of a point */
export const addressOfPoint = endpoint<AddressParts, GeoPoint>('GET', SERVER_URL + '/place/regeocode', 'code')
