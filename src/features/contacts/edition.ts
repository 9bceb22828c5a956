import { device } from '@/platform/device'

/** The app is built under two names; the inner one knows projects and processes of teams. */
export const isInner = (): boolean => device.appName === '维途内测'

/** What kind of person somebody is, in lists: each edition leaves out what most of its people are. */
export function rowTag(userType: string, appName = device.appName): string {
  if (userType === '服务商' && appName === '澜图维途') return ''
  return userType === '澜图' && appName === '维途内测' ? '' : userType
}

/** On his card: only what sets him apart from most people of the edition. */
export const cardTag = (userType: string, appName = device.appName): string =>
  userType === (appName === '澜图维途' ? '澜图' : '服务商') ? userType : ''
