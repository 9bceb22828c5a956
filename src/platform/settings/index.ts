import { shallowReactive } from 'vue'
import { desk } from '../desk'

/** What the user can decide about the app in the settings of the phone that a desk plays. */
export interface PhoneSwitch {
  title: string
  /** What depends on it. */
  note?: string
  /** Only on phones of this system. */
  system?: 'android' | 'ios'
  get: () => boolean
  set: (on: boolean) => void
}

export const switches = shallowReactive(new Map<string, PhoneSwitch>())

/**
 * Adds a switch to the phone's settings; a feature does so in its `boot.ts`, and asks its own state wherever a real
 * phone would be asked.
 */
export const phoneSwitch = (name: string, one: PhoneSwitch): void => void switches.set(name, one)

let lastPlace = desk.place
phoneSwitch('location', {
  title: '位置信息',
  get: () => desk.place !== 'refused',
  set(on) {
    if (!on) lastPlace = desk.place
    desk.place = on ? (lastPlace === 'refused' ? '园区现场' : lastPlace) : 'refused'
  },
})
phoneSwitch('camera', {
  title: '相机',
  get: () => !desk.cameraRefused,
  set: (on) => void (desk.cameraRefused = !on),
})
phoneSwitch('album', {
  title: '照片',
  get: () => !desk.albumRefused,
  set: (on) => void (desk.albumRefused = !on),
})
