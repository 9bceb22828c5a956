import { storage } from '../storage'
import { device, getBrightness, setBrightness, type Brightness } from './index'

declare module '../storage' {
  interface StoredValues {
    /** JSON text: the brightness that the user is used to. */
    userBrightnessBaseline: string
  }
}

/**
 * Answers what to set when the screen was left too bright, too dark or without automatic brightness, for instance by
 * an interrupted face scan.
 */
export function brightnessToRestore(usual: Brightness, now: Brightness): Partial<Brightness> | undefined {
  if (usual.mode === 1 && now.mode === 0) return usual
  const extreme = now.value >= 0.98 || now.value <= 0.02
  return extreme && Math.abs(now.value - usual.value) > 0.02 ? { value: usual.value } : undefined
}

function usualBrightness(): Brightness | undefined {
  try {
    return JSON.parse(storage.get('userBrightnessBaseline') ?? '') as Brightness
  } catch {
    return undefined
  }
}

/** Restores the brightness that an Android user had set. Does nothing where the phone doesn't tell its brightness. */
export async function restoreBrightness(): Promise<void> {
  if (device.system !== 'android') return
  const now = await getBrightness().catch(() => undefined)
  if (!now) return
  const usual = usualBrightness()
  const wanted = usual && brightnessToRestore(usual, now)
  if (!wanted) return storage.set('userBrightnessBaseline', JSON.stringify(now))
  await setBrightness(wanted).catch((error) => console.warn('恢复自动亮度模式失败:', error))
}
