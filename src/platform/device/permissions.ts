import { watch } from 'vue'
import { atDesk, desk } from '../desk'

/** The permissions that a phone grants or denies an app. */
export type Permission = 'camera' | 'location' | 'album' | 'microphone' | 'notices'

const NAMES = {
  camera: 'camera',
  location: 'geolocation',
  microphone: 'microphone',
  notices: 'notifications',
}

/**
 * Answers "granted", "denied" or "prompt", which also stands for phones that don't tell. Pictures that a user chooses
 * himself need no permission, except where the phone's settings refuse the album.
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

/** Listens for changed permissions on a desk; on a phone the page comes to the front after the settings. */
export const whenPermissionsChange = (hear: () => unknown): (() => void) =>
  watch(() => [desk.place, desk.cameraRefused, desk.albumRefused], hear)
