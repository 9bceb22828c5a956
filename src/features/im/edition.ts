import { device } from '@/platform/device'

/** The edition of the app: "3" for the public one, "2" for all others. */
export const editionSourceType = (): '2' | '3' => (device.appName === '澜图维途' ? '3' : '2')
