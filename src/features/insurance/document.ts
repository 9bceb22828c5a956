import { getDownloadUrlCeph } from '@/api/attachments'
import type { PolicyRecord } from '@/api/records/insurance'
import { insuranceRecordSave } from '@/api/insurance'
import { fileDownload, filePreview } from '@/features/media'
import { confirmBox } from '@/platform/feedback'
import { storage } from '@/platform/storage'

type Policy = Pick<PolicyRecord, 'id' | 'policyImgCode' | 'policyImgName' | 'attachCode'>

/** Whether the newest document has been downloaded, on this phone or another. */
export const isSaved = ({ policyImgCode, attachCode }: Policy): boolean =>
  !!policyImgCode && policyImgCode === attachCode

/** The codes of the documents that are stored on this phone. */
function onThisPhone(): string[] {
  const codes: unknown = storage.get('downloadedPolicyCodes')
  return Array.isArray(codes) ? codes : []
}

/**
 * Adds the code to the file name, so that a new document doesn't replace an old one: "保单.pdf" with the code "A1"
 * becomes "保单-A1.pdf".
 */
function nameOf({ policyImgName, policyImgCode }: Policy): string {
  const dot = policyImgName.lastIndexOf('.')
  const end = dot < 0 ? policyImgName.length : dot
  return `${policyImgName.slice(0, end)}-${policyImgCode}${policyImgName.slice(end)}`
}

/**
 * Opens the document if it is stored on this phone, or else downloads it. Answers the code of the document that is
 * stored afterwards.
 */
export async function downloadPolicy(policy: Policy): Promise<string> {
  const { id: policyId, policyImgCode: code, policyImgName, attachCode } = policy
  if (!code || !policyImgName) {
    await confirmBox({
      title: '提示',
      content: '如需下载保单，请联系澜图人员。',
      confirmText: '关闭',
      showCancel: false,
    })
    return attachCode
  }
  const address = getDownloadUrlCeph(code)
  if (isSaved(policy) && onThisPhone().includes(code)) {
    filePreview(policyImgName, address)
    return attachCode
  }
  const { success } = await fileDownload(address, nameOf(policy), true)
  if (!success) return attachCode
  const { ok } = await insuranceRecordSave({ policyId, attachCode: code })
  if (!ok) return attachCode
  storage.set('downloadedPolicyCodes', [...new Set([...onThisPhone(), code])])
  return code
}
