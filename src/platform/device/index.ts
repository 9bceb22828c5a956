import { atDesk, desk } from '../desk'
import { confirmBox, showOnlyText } from '../feedback'
import { storage } from '../storage'

declare module '../storage' {
  interface StoredValues {
    deviceId: string
    /** "true": the user lets the app use his clipboard; "false": he refused. */
    switchVal: string
  }
}

const agent = globalThis.navigator?.userAgent ?? ''
const [, android = '15', model = 'Android'] =
  /Android ([\d.]+)(?:; ([^;)]+?)(?: Build[^)]*)?\))?/.exec(agent) ?? []
const [, ios = '18_0'] = /OS ([\d_]+) like Mac/.exec(agent) ?? []
const isPhone = /Android|iPhone|iPad/.test(agent)

/** What the phone is. A browser on a desk says that it is an Android phone, or an iPhone when the desk wants one. */
export const device = {
  get system(): 'android' | 'ios' {
    return desk.system
  },
  get osName(): string {
    return desk.system === 'ios' ? 'iOS' : 'Android'
  },
  get osVersion(): string {
    return desk.system === 'ios' ? ios.replaceAll('_', '.') : android
  },
  get brand(): string {
    return desk.system === 'ios' ? 'Apple' : 'Android'
  },
  get model(): string {
    return desk.system === 'ios' ? 'iPhone' : model
  },
  /** Tells this phone from others; made once. */
  get id(): string {
    const id = storage.get('deviceId') ?? crypto.randomUUID()
    storage.set('deviceId', id)
    return id
  },
  get appVersion(): string {
    return (
      (atDesk && storage.get('installedVersion')) || (import.meta.env?.VITE_APP_VERSION as string) || '4.0.0'
    )
  },
  /** Of the phone's own line with clock and battery, in pixels. */
  get statusBarHeight(): number {
    const probe = document.body.appendChild(document.createElement('div'))
    probe.style.cssText = 'position: fixed; height: var(--safe-top)'
    const { height } = probe.getBoundingClientRect()
    probe.remove()
    return Math.round(height)
  },
  /** The name under which the phone lists the app; inner builds have another. */
  appName: (import.meta.env?.VITE_APP_NAME as string | undefined) || '澜图维途',
}

export function dial(number: string): void {
  if (isPhone) location.href = `tel:${number}`
  else showOnlyText(`此设备不能拨号，请拨打 ${number}`, 3)
}

/** Tells the user whether it worked, and answers it; with no words for it he hears of failures only. */
export async function copyText(text: string, told = '复制成功'): Promise<boolean> {
  const written = await navigator.clipboard?.writeText(text).then(
    () => true,
    () => false,
  )
  const copied = written || copyByHand(text)
  if (told || !copied) showOnlyText(copied ? told : '复制失败，请长按文字复制')
  return copied
}

/**
 * Copies what the user pressed long. The first time he is asked whether the app may use the clipboard at all;
 * nothing is copied then, the next press does it. Answers whether it was.
 */
export async function copyPressed(text: string, told?: string): Promise<boolean> {
  if (storage.get('switchVal') === 'true') return copyText(text, told)
  const { confirm } = await confirmBox({
    title: '剪切板读取权限使用说明',
    content: '请允许APP读取您的剪切板内容，帮您快速粘贴输入您想输入的内容',
    cancelText: '不同意',
    confirmText: '同意',
  })
  storage.set('switchVal', String(confirm))
  return false
}

/** For browsers that keep the clipboard from a page without a certificate. */
function copyByHand(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}

/** An address of the app's own, as another phone needs it. */
export const wholeAddress = (address: string): string => new URL(address, location.href).href

/** Opens an address outside the app: a web page in the browser, any other in the app that it belongs to. */
export function openOutside(address: string): void {
  const { protocol, href } = new URL(address, location.href)
  // These would run or show something of theirs inside the app.
  if (['javascript:', 'data:', 'blob:', 'vbscript:'].includes(protocol)) return
  if (!/^https?:$/.test(protocol)) return void (location.href = href)
  // An iPhone opens new windows by a link only.
  const link = Object.assign(document.createElement('a'), { href, target: '_blank', rel: 'noopener' })
  link.click()
}

/** Where the phone lets the user decide what the app may use, as a request to him. */
export function wayToSettings(): string {
  if (atDesk) return '请在设置中开启'
  if (device.system === 'ios') return '请在手机“设置”的 Safari 浏览器中，允许网站使用相机、麦克风和位置'
  return isInstalled()
    ? '请长按桌面上的应用图标，在“应用信息”的权限中开启'
    : '请点击地址栏左侧的图标，在网站权限中开启'
}

/** Opens what the phone lets the user decide about the app. No browser does so for a page: it says where that is. */
export function openSettings(): void {
  if (atDesk) void import('../settings/show').then(({ showSettings }) => showSettings())
  else showOnlyText(wayToSettings(), 4)
}

/** The user has put the app on his home screen and opened it there. */
const isInstalled = (): boolean => matchMedia('(display-mode: standalone)').matches

/** A short touch that the finger feels, where the phone can do so. */
export const vibrate = (milliseconds = 20): void => void navigator.vibrate?.(milliseconds)

/** Until the returned function is called, or the app leaves the front. */
export function keepScreenOn(): () => void {
  const lock = navigator.wakeLock?.request('screen').catch(() => undefined)
  return () => void lock?.then((held) => held?.release())
}

/** The number on the app's icon, where the browser put the app on the home screen. */
export function setBadge(count: number): void {
  const done = count ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.()
  done?.catch(() => {})
}

export interface Brightness {
  /** 0 to 1. */
  value: number
  /** 1 when the phone chooses it, 0 when the user did, -1 when that can't be told. */
  mode: number
}

/** No browser lets a page read or set the screen's brightness, so both fail and say so. */
export const getBrightness = (): Promise<Brightness> => Promise.reject({ errMsg: '此设备无法读取屏幕亮度' })
export const setBrightness: (to: Partial<Brightness>) => Promise<void> = () =>
  Promise.reject({ errMsg: '此设备无法调节屏幕亮度' })

/** Lets a film fill the screen, or ends that. An iPhone does so only with the film itself, and its own controls. */
export function fillScreen(frame: HTMLElement, film: HTMLVideoElement): void {
  if (document.fullscreenElement) void document.exitFullscreen()
  else if (frame.requestFullscreen) frame.requestFullscreen().catch(() => {})
  else (film as { webkitEnterFullscreen?: () => void }).webkitEnterFullscreen?.()
}

/** Only what fills the screen can hold it one way; elsewhere it turns with the phone. */
async function lockScreen(way: string): Promise<void> {
  const orientation = screen.orientation as { lock?: (way: string) => Promise<void> }
  await orientation?.lock?.(way).catch(() => {})
}
export const lockPortrait = () => lockScreen('portrait-primary')
export const lockLandscape = () => lockScreen('landscape-primary')
