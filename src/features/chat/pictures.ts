import type { Attachment } from '@/api/records/im'

const more = (address: string, query: string) => address + (address.includes('?') ? '&' : '?') + query

/** A small version of a sent picture, for lists. */
export const smallOf = (url = ''): string => url && more(url, 'thumbnail=1&w=480&h=480&mode=3')

/** The first frame of a sent film. */
export const firstFrame = (url = ''): string => url && more(url, 'vframe=1')

/** The box of a picture or film whose longer side is so long; a square where its size isn't known. */
export function boxOf({ width = 0, height = 0 }: Attachment = {}, side = 160) {
  if (!width || !height) return { width: side, height: side }
  // Narrower than a finger nothing can be tapped.
  const least = Math.min(44, side)
  return width >= height
    ? { width: side, height: Math.max(least, Math.round((side * height) / width)) }
    : { width: Math.max(least, Math.round((side * width) / height)), height: side }
}
