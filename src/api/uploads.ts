import { formatImageUrl, getDownloadUrlCeph, personPicture, servicePicture } from './attachments'
import { EVENT_URL } from './env'
import type { HelmetCheck } from './records/attendance'
import * as commonKeys from './registry/common'
import * as communityKeys from './registry/ecologicalCommunity'
import * as userKeys from './registry/user'
import { upload } from './upload'

const picture = { failed: '图片上传失败' }
const ofService = { ...picture, addressOf: servicePicture }

/** Pictures; the form's `type` says of what: "6" work, "1" to "4" personal documents */
export const imgUpload = /* @__PURE__ */ upload(commonKeys.imgUpload, 'status', 'newfile', {
  ...picture,
  addressOf: (code) => formatImageUrl(code).url,
})
/** Pictures of somebody whose registration isn't complete yet */
export const fileUnloginUpload = /* @__PURE__ */ upload(commonKeys.fileUnloginUpload, 'status', 'file', {
  ...picture,
  headers: { 'mobile-upload': 'supplier-urge' },
  addressOf: personPicture,
})
/** Files of any kind */
export const fileUpload = /* @__PURE__ */ upload(commonKeys.fileUpload, 'status', 'file', {
  addressOf: (code) => formatImageUrl(code).url,
})
/** The document store */
export const uploadUrl = /* @__PURE__ */ upload(commonKeys.uploadUrl, 'code', 'file', {
  form: (attachName) => ({ attachName }),
  addressOf: getDownloadUrlCeph,
})
/** Pictures of invoices, which the server reads */
export const upInvoice = /* @__PURE__ */ upload<{ invoiceNo: string; invoiceAmount: string }>(
  commonKeys.upInvoice,
  'status',
  'file',
  { ...picture, addressOf: (code) => formatImageUrl(code).url, more: ['invoiceNo', 'invoiceAmount'] },
)
/** The attachment service */
export const uploadPicture = /* @__PURE__ */ upload(commonKeys.uploadPicture, 'code', 'uploadFile', {
  ...ofService,
  form: (attachName) => ({ attachName, type: '6' }),
})
/** Films in forms, of which the answer says only where they play */
export const uploadVideoUrl = /* @__PURE__ */ upload(communityKeys.uploadVideoUrl, 'code', 'uploadFile', {
  form: (title) => ({ title }),
})
/** Films of the community, each with an id of its own */
export const uploadVideoInfo = /* @__PURE__ */ upload<{ VideoId: string }>(
  communityKeys.uploadVideoInfo,
  'code',
  'uploadFile',
  { form: (attachName) => ({ attachName }), more: ['VideoId'] },
)
/** The photo of the user's face */
export const attachUpload = /* @__PURE__ */ upload(commonKeys.attachUpload, 'code', 'uploadFile', {
  ...ofService,
  form: () => ({ type: '6' }),
})
/** The photo of a certificate, of which the server reads number and end; nothing is stored */
export const ocrCertificate = /* @__PURE__ */ upload<{ certificateCode?: string; timeLimit?: string }>(
  userKeys.ocrCertificate,
  'code',
  'uploadFile',
  { form: () => ({ type: '6' }), more: ['certificateCode', 'timeLimit'], reads: true },
)
/** The group photo at a sign-in, on which the server looks for helmets */
export const imgUpload2 = /* @__PURE__ */ upload<HelmetCheck>(commonKeys.imgUpload2, 'code', 'uploadFile', {
  ...ofService,
  form: () => ({ type: '6' }),
  more: ['safetyPicture', 'aiSafetyPicture', 'hasAi', 'aiQualified'],
})
/** Files of chats, which only the people of the conversation can open */
export const chatFileUpload = /* @__PURE__ */ upload<{ size: number }>(
  EVENT_URL + '/mobile-im/file/upload',
  'code',
  'file',
  { more: ['size'] },
)
