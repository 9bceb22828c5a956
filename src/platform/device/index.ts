import { atDesk, desk } from '../desk'
import { askConsent, showOnlyText } from '../feedback'
import { storage } from '../storage'

declare module '../storage' {
  interface StoredValues {
    deviceId: string
    /** "true": the user has allowed the app to use the clipboard; "false": he has refused. */
    switchVal: string
  }
}

const agent = globalThis.navigator?.userAgent ?? ''
const [, android = '15', model = 'Android'] =
  /Android ([\d.]+)(?:; ([^;)]+?)(?: Build[^)]*)?\))?/.exec(agent) ?? []
const [, ios = '18_0'] = /OS ([\d_]+) like Mac/.exec(agent) ?? []
const isPhone = /Android|iPhone|iPad/.test(agent)

/** What kind of phone this is. On a desk it is an Android phone, or an iPhone when the desk says so. */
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
  /** A random id of this phone, created once. */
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
  /** The height of the phone's status bar, in pixels. */
  get statusBarHeight(): number {
    const probe = document.body.appendChild(document.createElement('div'))
    probe.style.cssText = 'position: fixed; height: var(--safe-top)'
    const { height } = probe.getBoundingClientRect()
    probe.remove()
    return Math.round(height)
  },
  /** The app's name as the phone lists it; internal builds have another. */
  appName: (import.meta.env?.VITE_APP_NAME as string | undefined) || '澜图维途',
}

/** Calls a number; where there is none, the user reads `missing`. */
export function dial(number: string | undefined, missing = '该用户尚未配置手机号'): void {
  if (!number) showOnlyText(missing)
  else if (isPhone) location.href = `tel:${number}`
  else showOnlyText(`此设备不能拨号，请拨打 ${number}`, 3)
}

/**
 * Copies a text to the clipboard, tells the user whether it worked, and answers it. With an empty `told` he reads of
 * failures only.
 */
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
 * Copies what the user pressed long. The first time he is asked whether the app may use the clipboard at all; nothing
 * is copied then, only at the next long press. Answers whether the text was copied.
 */
export async function copyPhone(text: string, told?: string): Promise<boolean> {
  if (storage.get('switchVal') === 'true') return copyText(text, told)
  const { confirm } = await askConsent({
    title: '剪切板读取权限使用说明',
    content: '请允许APP读取您的剪切板内容，帮您快速粘贴输入您想输入的内容',
  })
  storage.set('switchVal', String(confirm))
  return false
}

/** Copies by a hidden text field, since the clipboard API is missing on a page without HTTPS. */
function copyByHand(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}

/** An absolute URL of one of the app's own addresses, to send to another phone. */
export const wholeAddress = (address: string): string => new URL(address, location.href).href

/** Opens an address outside the app: a web page in the browser, any other scheme in the app that handles it. */
export function openOutside(address: string): void {
  const { protocol, href } = new URL(address, location.href)
  // URLs of these schemes would run a script or show foreign content inside the app.
  if (['javascript:', 'data:', 'blob:', 'vbscript:'].includes(protocol)) return
  if (!/^https?:$/.test(protocol)) return void (location.href = href)
  // An iPhone opens new windows only from a link.
  const link = Object.assign(document.createElement('a'), { href, target: '_blank', rel: 'noopener' })
  link.click()
}

/** Tells the user where on his phone he finds the app's permissions. */
export function wayToSettings(): string {
  if (atDesk) return '请在设置中开启'
  if (device.system === 'ios') return '请在手机“设置”的 Safari 浏览器中，允许网站使用相机、麦克风和位置'
  return isInstalled()
    ? '请长按桌面上的应用图标，在“应用信息”的权限中开启'
    : '请点击地址栏左侧的图标，在网站权限中开启'
}

/** Opens the app's permissions in the phone's settings. A browser can't, so the user reads where they are. */
export function openSettings(): void {
  if (atDesk) void import('../settings/show').then(({ showSettings }) => showSettings())
  else showOnlyText(wayToSettings(), 4)
}

/** Whether the app was opened from the home screen, as an installed web app (PWA). */
const isInstalled = (): boolean => matchMedia('(display-mode: standalone)').matches

/** Vibrates, where the phone can. */
export const vibrate = (milliseconds = 20): void => void navigator.vibrate?.(milliseconds)

/** Keeps the screen on (wake lock) until the returned function is called, or the app goes to the back. */
export function keepScreenOn(): () => void {
  const lock = navigator.wakeLock?.request('screen').catch(() => undefined)
  return () => void lock?.then((held) => held?.release())
}

/** Sets the badge on the app's icon, where the app is installed on the home screen. */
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

/** Screen brightness: no browser lets a page read or set it, so both reject and say so. */
export const getBrightness = (): Promise<Brightness> => Promise.reject({ errMsg: '此设备无法读取屏幕亮度' })
export const setBrightness: (to: Partial<Brightness>) => Promise<void> = () =>
  Promise.reject({ errMsg: '此设备无法调节屏幕亮度' })

/** Shows a film in full screen, or leaves that. An iPhone can do so only with the video itself and its own controls. */
export function fillScreen(frame: HTMLElement, film: HTMLVideoElement): void {
  if (document.fullscreenElement) void document.exitFullscreen()
  else if (frame.requestFullscreen) frame.requestFullscreen().catch(() => {})
  else (film as { webkitEnterFullscreen?: () => void }).webkitEnterFullscreen?.()
}

/** Locks the screen's orientation. Browsers allow that in full screen and in installed apps only. */
async function lockScreen(way: string): Promise<void> {
  const orientation = screen.orientation as { lock?: (way: string) => Promise<void> }
  await orientation?.lock?.(way).catch(() => {})
}
export const lockPortrait = () => lockScreen('portrait-primary')
export const lockLandscape = () => lockScreen('landscape-primary')
/** Lets the screen turn with the phone: otherwise photos that are taken sideways would lie on their side. */
export const letTurn = () => lockScreen('any')
/** The screen stays as it is now, while a film is recorded. */
export const lockAsIs = () => lockScreen(screen.orientation?.type)
