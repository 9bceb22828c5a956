import { SIGNING_HOSTS, WEB_HOSTS } from '@/api/env'
import { webAddress } from '@/platform/webview'

/** Who owns a web page. Its permissions depend on its host only, not on the page that opened it. */

const originOf = (address: string) => new URL(webAddress(address)).origin
const ours = WEB_HOSTS.map(originOf)
const partners = SIGNING_HOSTS.map(originOf)

export const isOurs = (origin: string): boolean => ours.includes(origin)

/** Whether a page may use camera, microphone and location: the maker's always, those of partners only for signing. */
export const maySee = (address: string, signs = false): boolean =>
  isOurs(originOf(address)) || (signs && partners.includes(originOf(address)))

/**
 * The title for a page of an unknown owner: its host. Empty for the pages of the maker and his partners, which set
 * their own.
 */
export const unknownHost = (address: string): string =>
  [...ours, ...partners].includes(originOf(address)) ? '' : new URL(webAddress(address)).host || '网页'
