import gcoord from 'gcoord'
import { desk } from '../desk'
import { emit } from '../events'
import { storage } from '../storage'
import type { Place, PlaceAddress } from './place'

export type { Place, PlaceAddress } from './place'

const nowhere: PlaceAddress = {
  country: '中国',
  province: '',
  city: '',
  district: '',
  street: '',
  streetNum: '',
  poiName: '',
  cityCode: '',
}

declare module '../events' {
  interface AppEvents {
    /** The user doesn't let the app know where he is; the payload says so in words. */
    locationRefused: string
  }
}

type AddressFinder = (latitude: number, longitude: number) => Promise<PlaceAddress>
let findAddress: AddressFinder = async () => nowhere
/** Whoever can ask a server for the address of a position puts that here. */
export function findAddressesWith(finder: AddressFinder): void {
  findAddress = finder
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

/** Where the phone is. After 4 s without an answer comes a place that says so: `fix` is false. */
export function getLocation(): Promise<Place> {
  if (desk.place) return Promise.resolve(desk.place)
  return new Promise((resolve, reject) => {
    setTimeout(() => resolve(noFix()), 4000)
    navigator.geolocation.getCurrentPosition(
      async ({ coords }) => {
        const [longitude, latitude] = gcoord.transform(
          [coords.longitude, coords.latitude],
          gcoord.WGS84,
          gcoord.GCJ02,
        )
        const address = await findAddress(latitude, longitude).catch(() => nowhere)
        const { altitude, accuracy, speed } = coords
        const rest = { altitude: altitude ?? 0, accuracy, speed: speed ?? 0 }
        resolve({ type: 'gcj02', latitude, longitude, ...rest, address, fix: true })
      },
      ({ code, PERMISSION_DENIED }) => {
        const errMsg = code === PERMISSION_DENIED ? '未获得定位权限' : '定位失败'
        if (code === PERMISSION_DENIED) emit('locationRefused', errMsg)
        reject({ errMsg })
      },
      { enableHighAccuracy: true },
    )
  })
}
