import type { Attachment } from '@/api/records/im'

const more = (address: string, query: string) => address + (address.includes('?') ? '&' : '?') + query

/** The address of a thumbnail of a sent picture. */
export const smallOf = (url = ''): string => url && more(url, 'thumbnail=1&w=480&h=480&mode=3')

/** The address of the first frame of a sent video. */
export const firstFrame = (url = ''): string => url && more(url, 'vframe=1')

/** The size of a picture or video whose longer side is `side`; a square if its proportions aren't known. */
export function boxOf({ width = 0, height = 0 }: Attachment = {}, side = 160) {
  if (!width || !height) return { width: side, height: side }
  // A finger needs at least 44 px.
  const least = Math.min(44, side)
  return width >= height
    ? { width: side, height: Math.max(least, Math.round((side * height) / width)) }
    : { width: Math.max(least, Math.round((side * width) / height)), height: side }
}
