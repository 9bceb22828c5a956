import { ocrCertificate } from '@/api/files'
import type { CallFailure } from '@/api/failure'

/** The result of the text recognition for a certificate. */
export interface Reading {
  read: boolean
  /** Only the fields that were recognised. */
  found: { code?: string; timeLimit?: string }
  told: string
}

/** Lets the server read the number and the expiry date from a photo of a certificate. It never rejects. */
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
