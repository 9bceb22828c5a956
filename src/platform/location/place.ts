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

/** A place in the three lengths in which orders record it. */
export interface PlaceWords {
  /** Province, city and district. */
  address: string
  /** The same with street, number and the name of the place. */
  detailAddress: string
  /** City, district and the name of the place. */
  simplifyAddress: string
}

export function placeWords({ address: at }: Pick<Place, 'address'>): PlaceWords {
  const join = (...parts: (string | undefined)[]) => parts.map((part) => part ?? '').join('')
  const address = join(at.province, at.city, at.district)
  return {
    address,
    detailAddress: join(address, at.street, at.streetNum, at.poiName).trim(),
    simplifyAddress: join(at.city, at.district, at.poiName).trim(),
  }
}
