import { reactive, watch } from 'vue'
import { clockMoved } from '@/lib/day'
import { moveClock } from '@/lib/time'
import type { Place } from '../location/place'
import type { PushedNotice } from '../push'

/** The simulated phone's settings and controls on a desk, which is the development build in a browser. */
export interface Desk {
  system: 'android' | 'ios'
  /**
   * Where the phone is: a name out of `PLACES`, or a place of one's own. `none` finds no position, `refused`
   * has no leave to look for one, `off` is a phone whose location is switched off, and `browser` asks the browser.
   */
  place: string | Omit<Place, 'time'>
  network: 'good' | 'slow' | 'none'
  /** How many milliseconds the phone's clock is ahead. It follows when the server's clock is moved. */
  clock: number
  /**
   * What the camera sees. Without it, the camera shows a test card, and a single picture is chosen from the disk;
   * `browser` takes the browser's own camera.
   */
  camera?: Blob | 'browser'
  /** The user doesn't let the app use it. */
  cameraRefused?: boolean
  /** In the phone's settings the app may not read the album. */
  albumRefused?: boolean
  /** The pictures that are chosen from the album; without them, the user chooses. */
  album?: Blob[]
  /** Logs another person in at once. The login feature sets it. */
  logInAs?: (phone: string, code: string) => Promise<void>
  /** The phone number of who is logged in. */
  user?: () => string
  /** The address of the page on top. */
  page?: string
  /** Delivers a push notice, once the user has agreed to notices. */
  push?: (notice: PushedNotice) => void
  /** Shares a picture into the app, as another app would. */
  share?: (picture: Blob) => Promise<void>
}

/**
 * Whether this build has a desk. Builds for the maker's servers, also "uat", have none: there camera, place and the
 * rest are the phone's own.
 */
export const atDesk = (import.meta.env?.VITE_ENV_NAME || 'dev') === 'dev' && typeof window !== 'undefined'

/** An iPad reports itself as a Mac; but no Mac has a touch screen. */
function isApple(): boolean {
  const { userAgent = '', maxTouchPoints = 0 } = globalThis.navigator ?? {}
  return /iPhone|iPad/.test(userAgent) || (userAgent.includes('Macintosh') && maxTouchPoints > 1)
}

/** The state of the desk, set by the panel beside the phone, or by a test as `window.desk`. */
export const desk: Desk = reactive({
  system: isApple() ? 'ios' : 'android',
  place: atDesk ? '园区现场' : 'browser',
  network: 'good',
  clock: 0,
  // On a real phone the development build uses the real camera.
  camera: atDesk && !/Android|iPhone/.test(navigator.userAgent) ? undefined : 'browser',
})

let serverClock = 0
/** Synchronises the phone's clock with the development server's, from a header of each answer. */
export function followClock(ahead: string | null): void {
  if (!atDesk || ahead === null || Number(ahead) === serverClock) return
  serverClock = Number(ahead)
  desk.clock = serverClock
}

declare global {
  interface Window {
    desk?: Desk
  }
}

if (atDesk) {
  window.desk = desk
  try {
    Object.assign(desk, JSON.parse(sessionStorage.getItem('desk') ?? '{}'))
  } catch {
    // Then it is a phone like any other.
  }
  // The settings survive a reload.
  const keep = () => {
    const { system, place, network, cameraRefused, albumRefused } = desk
    sessionStorage.setItem('desk', JSON.stringify({ system, place, network, cameraRefused, albumRefused }))
  }
  watch(() => [desk.system, desk.place, desk.network, desk.cameraRefused, desk.albumRefused], keep, {
    flush: 'sync',
  })
  const move = (by: number) => {
    moveClock(by)
    clockMoved()
  }
  watch(() => desk.clock, move, { flush: 'sync' })
}
