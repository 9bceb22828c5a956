/** A place in GCJ-02 coordinates, as Chinese maps and the server use them. */
export interface Place {
  type: 'gcj02'
  latitude: number
  longitude: number
  altitude: number
  accuracy: number
  speed: number
  address: PlaceAddress
  /** False when no position was had: then it is no real place, and may pass no check of distance. */
  fix: boolean
}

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
