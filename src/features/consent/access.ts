import { addLimitRecord } from '@/api/accounts'
import { device } from '@/platform/device'

/** The permissions that a feature can ask for, with the code of each in the server's records. */
export const ACCESS = {
  camera: { code: '10', name: '相机' },
  location: { code: '20', name: '位置' },
  album: { code: '30', name: '相册' },
  microphone: { code: undefined, name: '麦克风' },
  files: { code: undefined, name: '文件' },
} as const
export type Access = keyof typeof ACCESS

/**
 * Records on the server whether the user allowed a feature to use the camera, the position, the album or something
 * else.
 */
export function addAccessRecord(access: Access | '' | undefined, allowed: boolean, callerName: string): void {
  const record = {
    ...(access && { powerAccessType: ACCESS[access].code }),
    callResult: allowed ? '1' : '0',
    callerName,
    deviceId: device.id,
  }
  addLimitRecord(record, { quiet: true }).catch(() => {})
}
