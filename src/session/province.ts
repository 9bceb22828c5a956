import { getLocation } from '@/platform/location'
import { storage } from '@/platform/storage'

/** Short names as people say them: without 省 and 市. Autonomous regions have none and leave the old one. */
export const shortProvince = (name = ''): string => (/[省市]$/.test(name) ? name.slice(0, -1) : '')

export const storedProvince = (): string => storage.get('userLocationInfo') || '北京'
export const knowsProvince = (): boolean => !!storage.get('userLocationInfo')

/**
 * Finds the province that the user is in; every request names it. Answers whether it is another one than
 * before. No fix, no province.
 */
export async function getNavBarLocation(): Promise<boolean> {
  const place = await getLocation().catch(() => undefined)
  const province = place?.fix === false ? '' : shortProvince(place?.address.province)
  if (!province || province === storage.get('userLocationInfo')) return false
  storage.set('userLocationInfo', province)
  return true
}
