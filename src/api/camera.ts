import { endpoint } from './endpoint'
import { MOBILE_URL, PHONE_URL, SERVER_URL } from './env'
import type {
  CommonOption,
  EngineerLog,
  EngineerLogDetail,
  LogCounts,
  LogEngineer,
  LogFilters,
  NewWatermarkPhoto,
  PhotoCounts,
  PhotoFilters,
  WatermarkPhoto,
  WmTemplate,
} from './records/camera'
import type { Rows } from './records/page'

interface TemplateQuery {
  current: number
  pageSize: number
  templateName?: string
}
interface PhotoQuery {
  startTime?: string
  endTime?: string
  templateName?: string
  projectName?: string
  keyword?: string
  roleCode?: string
}

/** Save a watermark photo taken without an order */
export const waterMarkPhotoSave = endpoint<string | null, NewWatermarkPhoto>(
  'POST',
  SERVER_URL + '/mobile-phone-app/mobile/waterMarkPhoto/save',
  'status',
)
/** The user's last watermark photo */
export const getWaterMarkLastPhoto = endpoint<string | null, object>(
  'GET',
  SERVER_URL + '/mobile-phone-app/mobile/waterMarkPhoto/getLastPhoto',
  'status',
)
/** Page of the engineers' logs */
export const engineerWorkLogQueryPage = endpoint<
  Rows<EngineerLog>,
  LogFilters & { current: number; pageSize: number }
>('POST', MOBILE_URL + '/engineerWorkLog/queryPage', 'status')
/** Counts of logs, photos, projects and areas */
export const engineerWorkLogGetLogCount = endpoint<LogCounts, LogFilters>(
  'POST',
  MOBILE_URL + '/engineerWorkLog/getLogCount',
  'status',
)
/** Engineers who wrote logs (drop-down search) */
export const engineerWorkLogEnginee = endpoint<
  LogEngineer[],
  Pick<LogFilters, 'keyword' | 'startTime' | 'endTime' | 'roleCode'>
>('POST', MOBILE_URL + '/engineerWorkLog/getWorkLogEngineer', 'status')
/** One log of the statistics, with the previous and next (`preId`, `nextId`) */
export const engineerWorkLogInfo = endpoint<EngineerLogDetail, LogFilters & { id: string }>(
  'POST',
  MOBILE_URL + '/engineerWorkLog/logInfo',
  'status',
)
/** Common watermark templates */
export const getCommonWmTemplateList = endpoint<Rows<WmTemplate>, TemplateQuery>(
  'POST',
  PHONE_URL + '/waterMarkCamera/getCommonWmTemplateList',
  'status',
)
/** The user's own templates */
export const getMyWmTemplateList = endpoint<Rows<WmTemplate>, TemplateQuery>(
  'POST',
  PHONE_URL + '/waterMarkCamera/getMyWmTemplateList',
  'status',
)
/** Templates shared in the user's team */
export const getTeamWmTemplateList = endpoint<Rows<WmTemplate>, TemplateQuery>(
  'POST',
  PHONE_URL + '/waterMarkCamera/getTeamWmTemplateList',
  'status',
)
/** The template used last */
export const getLastWmTemplate = endpoint<WmTemplate, object>(
  'GET',
  PHONE_URL + '/waterMarkCamera/getLastWmTemplate',
  'status',
)
/** Record that a template was applied */
export const insertWmTemplateApplyLog = endpoint<unknown, { templateId: string }>(
  'POST',
  PHONE_URL + '/waterMarkCamera/insertWmTemplateApplyLog',
  'status',
)
/** Create a template */
export const insertWmTemplate = endpoint<string, WmTemplate>(
  'POST',
  PHONE_URL + '/waterMarkCamera/insertWmTemplate',
  'status',
)
/** Change a template */
export const updateWmTemplate = endpoint<unknown, WmTemplate>(
  'POST',
  PHONE_URL + '/waterMarkCamera/updateWmTemplate',
  'status',
)
/** Delete a template */
export const deleteWmTemplate = endpoint<unknown, { id: string; dataState?: 0; isShare?: 0 }>(
  'POST',
  PHONE_URL + '/waterMarkCamera/deleteWmTemplate',
  'status',
)
/** Content kinds of template items */
export const getWmTemplateContentEnums = endpoint<string[], object>(
  'GET',
  PHONE_URL + '/waterMarkCamera/getWmTemplateContentEnums',
  'status',
)
/** Search parameters of watermark photos */
export const waterMarkPhotoSearchParams = endpoint<PhotoFilters, { startTime: string; endTime: string }>(
  'POST',
  PHONE_URL + '/waterMarkPhoto/getSearchParams',
  'status',
)
/** Page of watermark photos */
export const waterMarkPhotoQueryPage = endpoint<
  Rows<WatermarkPhoto>,
  PhotoQuery & { current: number; pageSize: number; id?: string }
>('POST', PHONE_URL + '/waterMarkPhoto/queryPage', 'status')
/** Photo counts */
export const waterMarkPhotoPhotoCount = endpoint<PhotoCounts, PhotoQuery>(
  'POST',
  PHONE_URL + '/waterMarkPhoto/getPhotoCount',
  'status',
)
/** Change a photo's remark */
export const waterMarkPhotoUpdateRemark = endpoint<unknown, { id: string; remark: string }>(
  'POST',
  PHONE_URL + '/waterMarkPhoto/updateRemark',
  'status',
)
/** Delete a photo */
export const waterMarkPhotoDdeletePhoto = endpoint<unknown, { photoCode: string }>(
  'POST',
  PHONE_URL + '/waterMarkPhoto/deletePhoto',
  'status',
)
/** The user's common watermark options */
export const getWatermarkSelectList = endpoint<CommonOption[], object>(
  'GET',
  MOBILE_URL + '/engineerWatermarkSelect/list',
  'status',
)
/** Save a common option */
export const saveWatermarkSelect = endpoint<unknown, string[]>(
  'POST',
  MOBILE_URL + '/engineerWatermarkSelect/save',
  'code',
)
/** Remove a common option */
export const removeWatermarkSelect = endpoint<unknown, string>(
  'POST',
  MOBILE_URL + '/engineerWatermarkSelect/remove/',
  'code',
  { tail: (id) => String(id) },
)
/** The last remark used with a template */
export const getLastLogInfo = endpoint<{ remark: string }, { templateId: string }>(
  'GET',
  SERVER_URL + '/mobile-phone-app/mobile/waterMarkPhoto/getLastLogInfo',
  'status',
)
