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

/** Whoever can ask a server for the address of a position puts that here. */
export function findAddressesWith(finder: AddressFinder): void {
  find = finder
}

export const findAddress: AddressFinder = (latitude, longitude) => find(latitude, longitude)
