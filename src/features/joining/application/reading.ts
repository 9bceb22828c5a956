import { ocrCertificate } from '@/api/files'
import type { CallFailure } from '@/api/failure'

/** What the server could read of a certificate, and what the user is told. */
export interface Reading {
  read: boolean
  /** Only what was read. */
  found: { code?: string; timeLimit?: string }
  told: string
}

/** Lets the server read number and end of a certificate from its photo. Always settles. */
export async function readCertificate(path: string): Promise<Reading> {
  try {
    const { certificateCode, timeLimit } = await ocrCertificate(path, undefined, { quiet: true })
    const found = {
      ...(certificateCode && { code: certificateCode }),
      ...(timeLimit && { timeLimit: timeLimit.replaceAll('/', '-') }),
    }
    return Object.keys(found).length
      ? { read: true, found, told: '证书信息识别成功，请核对后提交' }
      : { read: false, found, told: '证书信息识别成功，但关键字段为空，请手动填写' }
  } catch (failure) {
    const { refused, answer } = failure as CallFailure
    const said = refused && (answer as { message?: string } | undefined)?.message
    return { read: false, found: {}, told: said || '证书信息识别失败，请手动填写' }
  }
}
