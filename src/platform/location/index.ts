import gcoord from 'gcoord'
import { desk } from '../desk'
import { emit } from '../events'
import { storage } from '../storage'
import { findAddress, nowhere } from './finder'
import type { Place } from './place'

export { placeWords, type Place, type PlaceAddress, type PlaceWords } from './place'

declare module '../events' {
  interface AppEvents {
    /** The user doesn't let the app know where he is; the payload says so in words. */
    locationRefused: string
  }
}

const noFix = (): Place => ({
  type: 'gcj02',
  altitude: 0,
  latitude: 34.81658,
  longitude: 113.789481,
  speed: 0,
  accuracy: 30,
  address: {
    country: '中国',
    province: storage.get<string>('orderAddress') || '虚拟地址',
    city: '-',
    district: '定位',
    street: '获取异常',
    streetNum: ' ',
    poiName: ' ',
    cityCode: '0371',
  },
  fix: false,
})

/**
 * Where the phone is. After 4 s without an answer comes a place that says so: `fix` is false. Fails with
 * `{errMsg, refused}`; `refused` when the user doesn't let the app know.
 */
export async function getLocation(): Promise<Place> {
  let found: Place | undefined
  let patience: ReturnType<typeof setTimeout> | undefined
  const late = new Promise<Place>((resolve) => {
    patience = setTimeout(() => resolve(found ?? noFix()), 4000)
  })
  try {
    return await Promise.race([find((place) => (found = place)), late])
  } finally {
    clearTimeout(patience)
  }
}

/** `onFix` hears of the position while its address is still being asked for. */
async function find(onFix: (place: Place) => void): Promise<Place> {
  if (typeof desk.place === 'object') return desk.place
  if (desk.place === 'none') return new Promise(() => {})
  if (desk.place !== 'browser' && desk.place !== 'refused') {
    const { PLACES } = await import('../desk/places')
    if (PLACES[desk.place]) return PLACES[desk.place]!
  }

  const { altitude, accuracy, speed, ...coords } = await position()
  const point = [coords.longitude, coords.latitude] as [number, number]
  const [longitude, latitude] = gcoord.transform(point, gcoord.WGS84, gcoord.GCJ02)
  const rest = { altitude: altitude ?? 0, accuracy, speed: speed ?? 0 }
  const place: Place = { type: 'gcj02', latitude, longitude, ...rest, address: nowhere, fix: true }
  onFix(place)
  return { ...place, address: await findAddress(latitude, longitude).catch(() => nowhere) }
}

function position(): Promise<GeolocationCoordinates> {
  return new Promise((resolve, reject) => {
    const fail = (code: number) => {
      const errMsg = code === 1 ? '未获得定位权限' : '定位失败'
      if (code === 1) emit('locationRefused', errMsg)
      reject({ errMsg, refused: code === 1 })
    }
    if (desk.place === 'refused') return fail(1)
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      ({ code }) => fail(code),
      { enableHighAccuracy: true },
    )
  })
}
