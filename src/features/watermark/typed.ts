import { device } from '@/platform/device'

/** Shortens the user's text to the length of its field. On an iPhone it becomes lower case. */
export const typed = (text: string, most: number): string =>
  (device.system === 'ios' ? text.toLowerCase() : text).slice(0, most)
