/** Places on the map. Coordinates are GCJ-02, as everywhere in the app. */

export interface GeoPoint {
  latitude: number
  longitude: number
}

export interface AddressParts {
  country: string
  province: string
  city: string
  district: string
  street: string
  streetNum: string
  poiName: string
  cityCode: string
}

export interface FoundPlace {
  name: string
  address: string
  location: GeoPoint
}
