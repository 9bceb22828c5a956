import type { PlaceAddress } from './place'

export const nowhere: PlaceAddress = {
  country: '中国',
  province: '',
  city: '',
  district: '',
  street: '',
  streetNum: '',
  poiName: '',
  cityCode: '',
}

type AddressFinder = (latitude: number, longitude: number) => Promise<PlaceAddress>
let find: AddressFinder = async () => nowhere

/** Registers the function that asks a server for a position's address (reverse geocoding). */
export function findAddressesWith(finder: AddressFinder): void {
  find = finder
}

export const findAddress: AddressFinder = (latitude, longitude) => find(latitude, longitude)
