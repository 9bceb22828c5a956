import { device } from '@/platform/device'

/** The app is built under two names: "3" for the public one, "2" for any other. */
export const editionSourceType = (): '2' | '3' => (device.appName === '澜图维途' ? '3' : '2')
