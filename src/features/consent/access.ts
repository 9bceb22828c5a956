import { addLimitRecord } from '@/api/accounts'
import { device } from '@/platform/device'

/** What of the phone a feature wants to use, by name, and by its number where the server records it. */
export const ACCESS = {
  camera: { code: '10', name: '相机' },
  location: { code: '20', name: '位置' },
  album: { code: '30', name: '相册' },
  microphone: { code: undefined, name: '麦克风' },
  files: { code: undefined, name: '文件' },
} as const
export type Access = keyof typeof ACCESS

/** Records on the server that a feature was let use the phone's camera, place, album or something else, or wasn't. */
export function addAccessRecord(access: Access | '' | undefined, allowed: boolean, callerName: string): void {
  const record = {
    ...(access && { powerAccessType: ACCESS[access].code }),
    callResult: allowed ? '1' : '0',
    callerName,
    deviceId: device.id,
  }
  addLimitRecord(record, { quiet: true }).catch(() => {})
}
