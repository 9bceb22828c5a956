import { desk } from '../desk'

/**
 * Whether the app may use the location. Before the user has decided this answers true: the phone asks him at the
 * first request for a position.
 */
export async function mayLocate(): Promise<boolean> {
  if (desk.place === 'refused') return false
  if (desk.place !== 'browser') return true
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  return permission?.state !== 'denied'
}

/** Whether location is switched on in the phone. Only Android tells, and a browser doesn't. */
export const locationIsOn = (): boolean => desk.system === 'ios' || desk.place !== 'off'
