import { formatImageUrl, getDownloadUrlCeph, personPicture, servicePicture } from './attachments'
import { endpoint } from './endpoint'
import { BASE_URL, EVENT_URL, MOBILE_URL, OGM_URL, PHONE_URL } from './env'
import type { HelmetCheck } from './records/attendance'
import { upload } from './upload'

const picture = { failed: '图片上传失败' }
const ofService = { ...picture, addressOf: servicePicture }

/** A snapshot picture of an uploaded cloud video */
export const fileUploadByUrl = endpoint<
  { attachCode: string; fileName: string; url: string }[],
  { imgUrl: string }
>('GET', BASE_URL + '/zuul/thirdparty/files/uploadUrl', 'status')
/** A video's cover */
export const shortVideoUpload = endpoint<
  { attachCode: string },
  { videoId: string; imgUrl: string; attachName: string }
>('POST', BASE_URL + '/zuul/thirdparty/files/uploadVideoCover', 'status')
/** The video's address */
export const getVideoByCover = endpoint<string, { coverCode: string }>(
  'GET',
  BASE_URL + '/zuul/thirdparty/files/getVideoByCover',
  'status',
)
/** The credentials of one cloud video upload */
export const createUploadVideoRequest = endpoint<
  Record<string, unknown>,
  { fileName: string; title: string; module: string }
>('POST', MOBILE_URL + '/wikiInformation/create-upload-video-request', 'code', { timeout: 60_000 })
/** Pictures; the form's `type` says of what: "6" work, "1" to "4" personal documents */
export const imgUpload = upload(BASE_URL + '/thirdparty/files/newupfiles', 'status', 'newfile', {
  ...picture,
  addressOf: (code) => formatImageUrl(code).url,
})
/** Pictures of somebody whose registration isn't complete yet */
export const fileUnloginUpload = upload(BASE_URL + '/thirdparty/files/mobile-upfiles', 'status', 'file', {
  ...picture,
  headers: { 'mobile-upload': 'supplier-urge' },
  addressOf: personPicture,
})
/** Files of any kind */
export const fileUpload = upload(BASE_URL + '/zuul/thirdparty/files/upfiles', 'status', 'file', {
  addressOf: (code) => formatImageUrl(code).url,
})
/** The document store */
export const uploadUrl = upload(BASE_URL + '/thirdparty/cephFile/upload', 'code', 'file', {
  form: (attachName) => ({ attachName }),
  addressOf: getDownloadUrlCeph,
})
/** Pictures of invoices, which the server reads */
export const upInvoice = upload<{ invoiceNo: string; invoiceAmount: string }>(
  BASE_URL + '/zuul/thirdparty/files/upInvoice',
  'status',
  'file',
  { ...picture, addressOf: (code) => formatImageUrl(code).url, more: ['invoiceNo', 'invoiceAmount'] },
)
/** The attachment service */
export const uploadPicture = upload(OGM_URL + '/thirdpart/att/file/upload', 'code', 'uploadFile', {
  ...ofService,
  form: (attachName) => ({ attachName, type: '6' }),
})
/** Films in forms, of which the answer says only where they play */
export const uploadVideoUrl = upload(MOBILE_URL + '/wikiInformation/upload-video-url', 'code', 'uploadFile', {
  form: (title) => ({ title }),
})
/** Films of the community, each with an id of its own */
export const uploadVideoInfo = upload<{ VideoId: string }>(
  MOBILE_URL + '/wikiInformation/upload-video-info',
  'code',
  'uploadFile',
  { form: (attachName) => ({ attachName }), more: ['VideoId'] },
)
/** The photo of the user's face */
export const attachUpload = upload(OGM_URL + '/thirdpart/file/facial/upload', 'code', 'uploadFile', {
  ...ofService,
  form: () => ({ type: '6' }),
})
/** The photo of a certificate, of which the server reads number and end; nothing is stored */
export const ocrCertificate = upload<{ certificateCode?: string; timeLimit?: string }>(
  PHONE_URL + '/image/ocr/text',
  'code',
  'uploadFile',
  { form: () => ({ type: '6' }), more: ['certificateCode', 'timeLimit'], reads: true },
)
/** The group photo at a sign-in, on which the server looks for helmets */
export const imgUpload2 = upload<HelmetCheck>(
  OGM_URL + '/thirdpart/file/ai/upload/wiki',
  'code',
  'uploadFile',
  {
    ...ofService,
    form: () => ({ type: '6' }),
    more: ['safetyPicture', 'aiSafetyPicture', 'hasAi', 'aiQualified'],
  },
)
/** Files of chats, which only the people of the conversation can open */
export const chatFileUpload = upload<{ size: number }>(EVENT_URL + '/mobile-im/file/upload', 'code', 'file', {
  more: ['size'],
})
