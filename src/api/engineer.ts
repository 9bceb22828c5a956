import { endpoint } from './endpoint'
import type { Area, PersonDetail } from './records/person'
import * as engineerKeys from './registry/engineer'

/** Members of the service provider, by page */
export const getEngineerList = /* @__PURE__ */ endpoint('POST', engineerKeys.getEngineerList, 'status')
/** One member */
export const getEngineerDetail = /* @__PURE__ */ endpoint<PersonDetail, { userAccount: string }>(
  'GET',
  engineerKeys.getEngineerDetail,
  'status',
)
/** Decide on a member's application (return or void, with a reason) */
export const engineerCheck = /* @__PURE__ */ endpoint('POST', engineerKeys.engineerCheck, 'status')
/** Number of members waiting for a decision */
export const getApproveNum = /* @__PURE__ */ endpoint('GET', engineerKeys.getApproveNum, 'status')
/** Roles that a member can be given */
export const getRole = /* @__PURE__ */ endpoint('GET', engineerKeys.getRole, 'status')
/** Organisation tree */
export const getTree = /* @__PURE__ */ endpoint('POST', engineerKeys.getTree, 'status')
/** Positions that a member can be given */
export const getOption = /* @__PURE__ */ endpoint('GET', engineerKeys.getOption, 'status')
/** All districts */
export const getAllDistrict = /* @__PURE__ */ endpoint('GET', engineerKeys.getAllDistrict, 'status')
/** The engineer's service area */
export const getEngineeerServiceArea = /* @__PURE__ */ endpoint<
  { areaInfoVOList: Area[] },
  { userAccount: string }
>('GET', engineerKeys.getEngineeerServiceArea, 'status')
/** Set the engineer's service area */
export const modifyServiceArea = /* @__PURE__ */ endpoint<
  unknown,
  { userAccount: string; areaIdList: string[] }
>('POST', engineerKeys.modifyServiceArea, 'status')
/** Members' recent face photos waiting for approval, by page */
export const getPersonRecentPhotos = /* @__PURE__ */ endpoint(
  'POST',
  engineerKeys.getPersonRecentPhotos,
  'code',
)
/** One recent-photo approval */
export const getRecentApprovalDetail = /* @__PURE__ */ endpoint(
  'POST',
  engineerKeys.getRecentApprovalDetail,
  'code',
)
/** Approve or refuse a recent photo */
export const personRecenPhotoApproval = /* @__PURE__ */ endpoint(
  'POST',
  engineerKeys.personRecenPhotoApproval,
  'code',
)
/** Project managers to choose from */
export const searchFpmList = /* @__PURE__ */ endpoint('POST', engineerKeys.searchFpmList, 'code')
