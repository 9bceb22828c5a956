/*
 * Asks for the consents that an application needs. The exported functions share `ask`, which
 * remembers each agreement under its own key.
 */
import { askConsent } from '@/platform/feedback'
import { storage } from '@/platform/storage'

/** Asks for consent until the user has agreed once on this phone. */
async function ask(key: string, value: string, title: string, content: string): Promise<boolean> {
  if (storage.get(key) === value) return true
  const { confirm } = await askConsent({ title, content })
  // A refusal isn't stored, so the question comes again next time.
  if (confirm) storage.set(key, value)
  return confirm
}

const FOR_ORDERS = '以上信息将仅用于您的企业为您指派服务单'
const PARTNER = '云账户（天津）共享经济信息咨询有限公司'

export const mayFillIn = () =>
  ask('WSXXprivacy', 'WSXXagree', '是否同意填写姓名、身份证号、上传身份证正反面照片、上传近照？', FOR_ORDERS)

export const mayShowCertificates = () =>
  ask('TJZSprivacy', 'TJZSagree', '是否同意上传您的技能证书?', FOR_ORDERS)

/**
 * Here the stored text "false" means that the user has agreed.
 */
export const mayTellPartner = () =>
  ask(
    'isShowDkPop',
    'false',
    `是否同意将您填写的姓名、身份证号、上传身份证正反面照片信息同步给第三方${PARTNER}？`,
    `以上信息将用于您与${PARTNER}签约，签约成功后，您将具备接单资格。`,
  )
