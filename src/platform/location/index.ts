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
 * Where the phone is. When it can't tell, or hasn't after 4 s, comes a place that says so: `fix` is false. Fails only
 * when the user doesn't let the app know, with `{errMsg, refused: true}`.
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

/** Since the app started, the phone has answered: its user isn't being asked, whatever an iPhone says of it. */
let hasAnswered = false

/** Settles when the phone has asked its user, where it hasn't before: nobody reads the question in 4 s. */
async function asked(): Promise<void> {
  if (desk.place !== 'browser' || hasAnswered) return
  const leave = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  if (leave?.state !== 'prompt') return
  await new Promise((resolve) => {
    leave.onchange = resolve
    // Some phones don't tell.
    setTimeout(resolve, 20_000)
  })
}

/** `onFix` hears of the position while its address is still being asked for. */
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
  // Its fields aren't its own, so they can't be spread.
  const point: [number, number] = [found.longitude, found.latitude]
  const { default: gcoord } = await import('gcoord')
  // To 10 cm: more digits would only fill watermarks.
  const [longitude, latitude] = gcoord
    .transform(point, gcoord.WGS84, gcoord.GCJ02)
    .map((one) => Number(one.toFixed(6))) as [number, number]
  const rest = { altitude: found.altitude ?? 0, accuracy: found.accuracy, speed: found.speed ?? 0 }
  const place: Place = { type: 'gcj02', latitude, longitude, ...rest, address: nowhere, fix: true }
  onFix(place)
  return { ...place, address: await findAddress(latitude, longitude).catch(() => nowhere) }
}

/** Nothing where the phone can't tell, as in a basement. */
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
