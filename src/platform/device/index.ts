import { desk } from '../desk'
import { showOnlyText } from '../feedback'
import { storage } from '../storage'

export const device = {
  get system(): 'android' | 'ios' {
    return desk.system
  },
  get osName(): string {
    return desk.system === 'ios' ? 'iOS' : 'Android'
  },
  get osVersion(): string {
    return desk.system === 'ios' ? '18.0' : '15'
  },
  get brand(): string {
    return desk.system === 'ios' ? 'Apple' : 'Android'
  },
  get model(): string {
    return desk.system === 'ios' ? 'iPhone' : 'Browser'
  },
  /** Names this phone to the server; made once. */
  get id(): string {
    let id = storage.get<string>('deviceId')
    if (!id) storage.set('deviceId', (id = crypto.randomUUID()))
    return id
  },
  appVersion: '4.0.0',
}

export function dial(phone: string): void {
  openOutside(`tel:${phone}`)
}

export async function copyText(text: string, told = '复制成功'): Promise<void> {
  try {
    await navigator.clipboard.writeText(text)
    if (told) showOnlyText(told)
  } catch {
    showOnlyText('复制失败')
  }
}

/** Opens an address outside the app, in the browser or the app that it belongs to. */
export function openOutside(address: string): void {
  if (/^https?:/.test(address)) window.open(address, '_blank', 'noopener')
  else location.href = address
}

export function setBadge(count: number): void {
  void (count ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.())?.catch(() => {})
}

/** A browser can't read or set the brightness of the screen. */
export const getBrightness = (): Promise<{ value: number; mode: number }> =>
  Promise.reject({ errMsg: '此设备无法读取屏幕亮度' })
export const setBrightness = (_value: number): Promise<void> =>
  Promise.reject({ errMsg: '此设备无法调节屏幕亮度' })

export async function lockPortrait(): Promise<void> {
  const orientation = screen.orientation as { lock?: (way: string) => Promise<void> }
  await orientation.lock?.('portrait-primary').catch(() => {})
}
