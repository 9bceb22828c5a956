import { SIGNING_HOSTS, WEB_HOSTS } from '@/api/env'
import { webAddress } from '@/platform/webview'

/** Whose a web page is: what it may do hangs on its host, never on what opened it. */

const originOf = (address: string) => new URL(webAddress(address)).origin
const ours = WEB_HOSTS.map(originOf)
const partners = SIGNING_HOSTS.map(originOf)

export const isOurs = (origin: string): boolean => ours.includes(origin)

/** Camera, microphone and place: our own pages always, a partner's where people sign. */
export const maySee = (address: string, signs = false): boolean =>
  isOurs(originOf(address)) || (signs && partners.includes(originOf(address)))

/** The name that a page of nobody we know stands under; nothing for ours and our partners', who name themselves. */
export const strangerAt = (address: string): string =>
  [...ours, ...partners].includes(originOf(address)) ? '' : new URL(webAddress(address)).host || '网页'
