import { endpoint } from './endpoint'
import { H5_FYSHOP_URL } from './env'
import * as commonKeys from './registry/common'

/** A browsing record */
export const getBrowsingHistory = /* @__PURE__ */ endpoint('POST', commonKeys.getBrowsingHistory, 'any', {
  quiet: true,
})
/** A page view */
export const setAppPv = /* @__PURE__ */ endpoint('POST', commonKeys.setAppPv, 'any', { quiet: true })
/** A use of the AI question page */
export const buralPoint = /* @__PURE__ */ endpoint('POST', commonKeys.buralPoint, 'any', { quiet: true })
/** A snapshot picture of an uploaded cloud video */
export const fileUploadByUrl = /* @__PURE__ */ endpoint<
  { attachCode: string; fileName: string; url: string }[],
  { imgUrl: string }
>('GET', commonKeys.fileUploadByUrl, 'status')
/** A video's cover */
export const shortVideoUpload = /* @__PURE__ */ endpoint<
  { attachCode: string },
  { videoId: string; imgUrl: string; attachName: string }
>('POST', commonKeys.shortVideoUpload, 'status')
/** The video's address */
export const getVideoByCover = /* @__PURE__ */ endpoint<string, { coverCode: string }>(
  'GET',
  commonKeys.getVideoByCover,
  'status',
)
/** The watch time of a video */
export const wikiInformationSaveVideo = /* @__PURE__ */ endpoint(
  'POST',
  commonKeys.wikiInformationSaveVideo,
  'any',
  { quiet: true },
)
/** The credentials of one cloud video upload */
export const createUploadVideoRequest = /* @__PURE__ */ endpoint<
  Record<string, unknown>,
  { fileName: string; title: string; module: string }
>('POST', commonKeys.createUploadVideoRequest, 'code', { timeout: 60_000 })
/** The address under which a user enters the mall */
export const getShopUrl = /* @__PURE__ */ endpoint<string, { telephone: string }>(
  'GET',
  H5_FYSHOP_URL + '/wxDev/sso/qxshop',
  'code',
)
