import { watch } from 'vue'
import { atDesk, desk } from '../desk'

/** What of the phone its user lets an app use, or doesn't. */
export type Permission = 'camera' | 'location' | 'album' | 'microphone' | 'notices'

const NAMES = {
  camera: 'camera',
  location: 'geolocation',
  microphone: 'microphone',
  notices: 'notifications',
}

/**
 * "granted" or "denied"; "prompt" while the phone hasn't asked its user yet, and where it doesn't tell. Pictures that a
 * user chooses himself need no leave, except where the phone's settings refuse the album.
 */
export async function permissionOf(one: Permission): Promise<PermissionState> {
  if (one === 'album') return desk.albumRefused ? 'denied' : 'granted'
  if (atDesk && one === 'camera') return desk.cameraRefused ? 'denied' : 'granted'
  if (atDesk && one === 'location' && desk.place !== 'browser')
    return desk.place === 'refused' ? 'denied' : 'granted'
  const asked = { name: NAMES[one] as PermissionName }
  const status = await navigator.permissions?.query(asked).catch(() => undefined)
  return status?.state ?? 'prompt'
}

/** Hears when the user has changed his mind in the settings that a desk plays; a phone brings the page to the front then. */
export const whenPermissionsChange = (hear: () => unknown): (() => void) =>
  watch(() => [desk.place, desk.cameraRefused, desk.albumRefused], hear)
