import { desk } from '../desk'

/**
 * Whether the app may ask where the phone is. Who hasn't decided yet is asked by the phone itself, with the
 * first look for a place.
 */
export async function mayLocate(): Promise<boolean> {
  if (desk.place === 'refused') return false
  if (desk.place !== 'browser') return true
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  return permission?.state !== 'denied'
}

/** Whether the phone looks for places at all. Only Android tells; a browser doesn't. */
export const locationIsOn = (): boolean => desk.system === 'ios' || desk.place !== 'off'
