import { device } from '@/platform/device'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    roleCode: string
    /** The province where the user is, without "省" or "市". */
    userLocationInfo: string
  }
}

/** The headers of every request: about the phone, the user and his role. */
export function appHeaders(token: string): Record<string, string> {
  const headers = {
    'X-CHANNEL': device.system === 'ios' ? 'ios' : 'unknown',
    'X-VERSION': device.appVersion,
    'X-PHONETYPE': device.system === 'android' ? '1' : '0',
    'X-OSVERSION': device.osVersion,
    'X-OSNAME': device.osName,
    'X-MODEL': device.model,
    'X-BRAND': device.brand,
    'QX-Source': 'WTP-APP',
    'C-ROLE': storage.get('roleCode') ?? '',
    token,
    'X-PROVINCE': encodeURIComponent(storage.get('userLocationInfo') || '北京'),
  }
  return Object.fromEntries(Object.entries(headers).map(([name, value]) => [name, sendable(value)]))
}

/** Removes characters that an HTTP header can't contain, for instance from a phone's name. */
const sendable = (value: string) => value.replace(/[^\x20-\x7e]+/g, (part) => encodeURIComponent(part))
