import { desk } from '../desk'
import { emit } from '../events'
import { storage } from '../storage'
import { findAddress, nowhere } from './finder'
import type { Place } from './place'

export { placeToRead, placeWords, type Place, type PlaceAddress, type PlaceWords } from './place'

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
 * Finds the phone's position and address. When there is no position within 4 s, it answers a placeholder with `fix:
 * false`. Rejects only when the user refuses the app his location, with `{errMsg, refused: true}`.
 */
export async function getLocation(): Promise<Place> {
  let found: Place | undefined
  let patience: ReturnType<typeof setTimeout> | undefined
  let answered = false
  const late = new Promise<Place>((resolve) => {
    void asked().then(() => {
      if (!answered) patience = setTimeout(() => resolve(found ?? noFix()), 4000)
    })
  })
  try {
    return await Promise.race([find((place) => (found = place)), late])
  } finally {
    answered = true
    clearTimeout(patience)
  }
}

/**
 * Whether the phone has given a position since the app started: then the permission was granted, whatever an iPhone
 * reports.
 */
let hasAnswered = false

/** Waits while the phone asks its user for the permission: nobody reads and answers the question in 4 s. */
async function asked(): Promise<void> {
  if (desk.place !== 'browser' || hasAnswered) return
  const leave = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  if (leave?.state !== 'prompt') return
  await new Promise((resolve) => {
    leave.onchange = resolve
    // Some phones never report the answer.
    setTimeout(resolve, 20_000)
  })
}

/** Finds position and address. `onFix` gets the position while the address is still being fetched. */
async function find(onFix: (place: Place) => void): Promise<Place> {
  if (typeof desk.place === 'object') return desk.place
  if (desk.place === 'none') return new Promise(() => {})
  if (desk.place === 'off') return noFix()
  if (desk.place !== 'browser' && desk.place !== 'refused') {
    const { PLACES } = await import('../desk/places')
    if (PLACES[desk.place]) return PLACES[desk.place]!
  }

  const found = await position()
  if (!found) return noFix()
  // The fields of the browser's object are getters of its prototype, so it can't be spread.
  const point: [number, number] = [found.longitude, found.latitude]
  const { default: gcoord } = await import('gcoord')
  // Rounded to 10 cm: more digits would only fill watermarks.
  const [longitude, latitude] = gcoord
    .transform(point, gcoord.WGS84, gcoord.GCJ02)
    .map((one) => Number(one.toFixed(6))) as [number, number]
  const rest = { altitude: found.altitude ?? 0, accuracy: found.accuracy, speed: found.speed ?? 0 }
  const place: Place = { type: 'gcj02', latitude, longitude, ...rest, address: nowhere, fix: true }
  onFix(place)
  return { ...place, address: await findAddress(latitude, longitude).catch(() => nowhere) }
}

/** The raw position; nothing where the phone finds none, as in a basement. */
function position(): Promise<GeolocationCoordinates | undefined> {
  return new Promise((resolve, reject) => {
    const refuse = () => {
      const errMsg = '未获得定位权限'
      emit('locationRefused', errMsg)
      reject({ errMsg, refused: true })
    }
    if (desk.place === 'refused') return refuse()
    const hear = (coords?: GeolocationCoordinates, code?: number) => {
      hasAnswered = true
      if (code === 1) refuse()
      else resolve(coords)
    }
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => hear(coords),
      ({ code }) => hear(undefined, code),
      { enableHighAccuracy: true },
    )
  })
}
