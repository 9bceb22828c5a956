import { MINUTE } from '@/lib/time'
import { getLocation } from '@/platform/location'
import { storage } from '@/platform/storage'

/**
 * The short name of a province, without 省 and 市. Autonomous regions have none and answer "", which leaves the last
 * one.
 */
export const shortProvince = (name = ''): string => (/[省市]$/.test(name) ? name.slice(0, -1) : '')

export const storedProvince = (): string => storage.get('userLocationInfo') || '北京'
export const knowsProvince = (): boolean => !!storage.get('userLocationInfo')

/**
 * Finds the user's province, which every request names. Answers whether it has changed; without a position it stays.
 */
export async function getNavBarLocation(): Promise<boolean> {
  // Nobody waits for it, so a slow phone may take its time.
  const place = await getLocation({ patience: MINUTE }).catch(() => undefined)
  const province = place?.fix === false ? '' : shortProvince(place?.address.province)
  if (!province || province === storage.get('userLocationInfo')) return false
  storage.set('userLocationInfo', province)
  return true
}
