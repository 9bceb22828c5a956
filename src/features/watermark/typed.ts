import { device } from '@/platform/device'

/** A text as a watermark takes it, no longer than its field. On an iPhone it has no capitals. */
export const typed = (text: string, most: number): string =>
  (device.system === 'ios' ? text.toLowerCase() : text).slice(0, most)
