import { endpoint } from './endpoint'
import { MOBILE_URL, SERVER_URL } from './env'
import type { CommonOption, PhotoCounts, PhotoFilters, WatermarkPhoto, WmTemplate } from './records/camera'
import type { Rows } from './records/page'
import * as wmcameraKeys from './registry/wmcamera'

interface PhotoQuery {
  startTime?: string
  endTime?: string
  templateName?: string
  projectName?: string
  keyword?: string
  roleCode?: string
}

interface TemplateQuery {
  current: number
  pageSize: number
  templateName?: string
}

/** Common watermark templates */
export const getCommonWmTemplateList = /* @__PURE__ */ endpoint<Rows<WmTemplate>, TemplateQuery>(
  'POST',
  wmcameraKeys.getCommonWmTemplateList,
  'status',
)
/** The user's own templates */
export const getMyWmTemplateList = /* @__PURE__ */ endpoint<Rows<WmTemplate>, TemplateQuery>(
  'POST',
  wmcameraKeys.getMyWmTemplateList,
  'status',
)
/** Templates shared in the user's team */
export const getTeamWmTemplateList = /* @__PURE__ */ endpoint<Rows<WmTemplate>, TemplateQuery>(
  'POST',
  wmcameraKeys.getTeamWmTemplateList,
  'status',
)
/** The template used last */
export const getLastWmTemplate = /* @__PURE__ */ endpoint<WmTemplate, object>(
  'GET',
  wmcameraKeys.getLastWmTemplate,
  'status',
)
/** Record that a template was applied */
export const insertWmTemplateApplyLog = /* @__PURE__ */ endpoint(
  'POST',
  wmcameraKeys.insertWmTemplateApplyLog,
  'status',
)
/** Create a template */
export const insertWmTemplate = /* @__PURE__ */ endpoint<string, WmTemplate>(
  'POST',
  wmcameraKeys.insertWmTemplate,
  'status',
)
/** Change a template */
export const updateWmTemplate = /* @__PURE__ */ endpoint<unknown, WmTemplate>(
  'POST',
  wmcameraKeys.updateWmTemplate,
  'status',
)
/** Delete a template */
export const deleteWmTemplate = /* @__PURE__ */ endpoint<unknown, { id: string; dataState?: 0; isShare?: 0 }>(
  'POST',
  wmcameraKeys.deleteWmTemplate,
  'status',
)
/** Content kinds of template items */
export const getWmTemplateContentEnums = /* @__PURE__ */ endpoint(
  'GET',
  wmcameraKeys.getWmTemplateContentEnums,
  'status',
)
/** Search parameters of watermark photos */
export const waterMarkPhotoSearchParams = /* @__PURE__ */ endpoint<
  PhotoFilters,
  { startTime: string; endTime: string }
>('POST', wmcameraKeys.waterMarkPhotoSearchParams, 'status')
/** Page of watermark photos */
export const waterMarkPhotoQueryPage = /* @__PURE__ */ endpoint<
  Rows<WatermarkPhoto>,
  PhotoQuery & { current: number; pageSize: number; id?: string }
>('POST', wmcameraKeys.waterMarkPhotoQueryPage, 'status')
/** Photo counts */
export const waterMarkPhotoPhotoCount = /* @__PURE__ */ endpoint<PhotoCounts, PhotoQuery>(
  'POST',
  wmcameraKeys.waterMarkPhotoPhotoCount,
  'status',
)
/** Change a photo's remark */
export const waterMarkPhotoUpdateRemark = /* @__PURE__ */ endpoint<unknown, { id: string; remark: string }>(
  'POST',
  wmcameraKeys.waterMarkPhotoUpdateRemark,
  'status',
)
/** Delete a photo */
export const waterMarkPhotoDdeletePhoto = /* @__PURE__ */ endpoint<unknown, { photoCode: string }>(
  'POST',
  wmcameraKeys.waterMarkPhotoDdeletePhoto,
  'status',
)
/** The user's common watermark options */
export const getWatermarkSelectList = /* @__PURE__ */ endpoint<CommonOption[], object>(
  'GET',
  MOBILE_URL + '/engineerWatermarkSelect/list',
  'status',
)
/** Save a common option */
export const saveWatermarkSelect = /* @__PURE__ */ endpoint<unknown, string[]>(
  'POST',
  MOBILE_URL + '/engineerWatermarkSelect/save',
  'code',
)
/** Remove a common option */
export const removeWatermarkSelect = /* @__PURE__ */ endpoint<unknown, string>(
  'POST',
  MOBILE_URL + '/engineerWatermarkSelect/remove/',
  'code',
  { tail: (id) => String(id) },
)
/** The last remark used with a template */
export const getLastLogInfo = /* @__PURE__ */ endpoint<{ remark: string }, { templateId: string }>(
  'GET',
  SERVER_URL + '/mobile-phone-app/mobile/waterMarkPhoto/getLastLogInfo',
  'status',
)
