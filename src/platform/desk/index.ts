import type { Place } from '../location/place'

/** What a desk plays for a phone. A real phone leaves it as it is. */
export interface Desk {
  system: 'android' | 'ios'
  /** Where the phone is; without one, the browser is asked. */
  place?: Place
  network: 'good' | 'none'
  /** What the camera sees. */
  camera?: Blob
}

export const desk: Desk = { system: 'android', network: 'good' }
