import { shallowReactive } from 'vue'
import { desk } from '../desk'

/** A switch in the phone's settings, as a desk plays them. */
export interface PhoneSwitch {
  title: string
  /** A note on what it is for. */
  note?: string
  /** Only on phones of this system. */
  system?: 'android' | 'ios'
  get: () => boolean
  set: (on: boolean) => void
}

export const switches = shallowReactive(new Map<string, PhoneSwitch>())

/**
 * Adds a switch to the settings that a desk plays. A feature does so in its `boot.ts`, and reads the state wherever a
 * real phone would be asked.
 */
export const phoneSwitch = (name: string, one: PhoneSwitch): void => void switches.set(name, one)

let lastPlace: typeof desk.place = '园区现场'
/** Answers getter and setter of a location switch; turned on again, it restores the place. */
const placeUnless = (without: 'refused' | 'off') => ({
  get: () => desk.place !== without,
  set(on: boolean) {
    if (desk.place !== 'refused' && desk.place !== 'off') lastPlace = desk.place
    desk.place = on ? lastPlace : without
  },
})
phoneSwitch('gps', {
  title: '定位服务',
  note: '关闭后，所有应用都无法获取位置',
  system: 'android',
  ...placeUnless('off'),
})
phoneSwitch('location', { title: '位置信息', ...placeUnless('refused') })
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
