import { reactive, watch } from 'vue'
import { moveClock } from '@/lib/time'
import type { Place } from '../location/place'

/** What a desk plays for a phone. */
export interface Desk {
  system: 'android' | 'ios'
  /**
   * Where the phone is: a name out of `PLACES`, or a place of one's own. `none` finds no position, `refused`
   * has no leave to look for one, and `browser` asks the browser.
   */
  place: string | Place
  network: 'good' | 'slow' | 'none'
  /** How many milliseconds the phone's clock is ahead. */
  clock: number
  /** What the camera sees; without it, a picture is chosen from the disk. */
  camera?: Blob
  /** What is chosen from the album; without it, the user chooses. */
  album?: Blob[]
}

/** Production builds have no desk: there the phone is what it is. */
const atDesk = import.meta.env?.VITE_ENV_NAME !== 'online' && typeof window !== 'undefined'

const phone: Desk = {
  system: /iPhone|iPad/.test(globalThis.navigator?.userAgent) ? 'ios' : 'android',
  place: atDesk ? '园区现场' : 'browser',
  network: 'good',
  clock: 0,
}

/** Set by the panel beside the phone, or by a test as `window.desk`; a reload keeps all but the pictures. */
export const desk = reactive(phone) as Desk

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
  moveClock(desk.clock)
  watch(
    desk,
    ({ system, place, network, clock }) => {
      moveClock(clock)
      sessionStorage.setItem('desk', JSON.stringify({ system, place, network, clock }))
    },
    { flush: 'sync' },
  )
}
