import { device } from '@/platform/device'

/** The app is published in two editions. Only the internal one supports projects and processes of teams. */
export const isInner = (): boolean => device.appName === '维途内测'

/** The label of a person in lists. Each edition leaves out the label that most of its users have. */
export function rowTag(userType: string, appName = device.appName): string {
  if (userType === '服务商' && appName === '澜图维途') return ''
  return userType === '澜图' && appName === '维途内测' ? '' : userType
}

/** The label on a person's card, shown only if he isn't of the edition's usual kind. */
export const cardTag = (userType: string, appName = device.appName): string =>
  userType === (appName === '澜图维途' ? '澜图' : '服务商') ? userType : ''
