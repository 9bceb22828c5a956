import { endpoint } from './endpoint'
import { BASE_URL, EVENT_URL, MOBILE_URL, ONSITE_URL, PHONE_URL, person_url } from './env'
import type { EngineerStatus, Person } from './records/account'
import type { FaceCheck } from './records/attendance'
import type {
  Decision,
  DepartmentChoice,
  JobChoice,
  Jobs,
  Member,
  MemberApplication,
  MemberQuery,
  Organisation,
  RecentPhotoDetail,
  RecentPhotoRow,
  RoleChoice,
} from './records/member'
import type { Rows } from './records/page'
import type {
  Application,
  Area,
  CertificateType,
  Education,
  FacePhoto,
  NewCertificate,
  PersonDetail,
  Profile,
  TemporaryEngineer,
} from './records/person'
import type { CollectedGroup } from './records/settings'

/** The engineer's community profile (name, company, avatar, nickname, sex); may award points */
export const updateWikiEngineer = endpoint<number | string | null, Profile>(
  'POST',
  MOBILE_URL + '/wikiInformation/updateWikiEngineer',
  'code',
)
/** Record a tap on the recruitment entry */
export const recruitmentClick = endpoint<unknown, object>(
  'GET',
  ONSITE_URL + '/third/recruitmentClick',
  'any',
)
/** Members of the service provider (`flag` 1), or who applied to be one (2), by page */
export const getEngineerList = endpoint<Rows<Member | MemberApplication>, MemberQuery & { flag: 1 | 2 }>(
  'POST',
  MOBILE_URL + '/sm-person/person-list',
  'status',
)
/** One member */
export const getEngineerDetail = endpoint<PersonDetail, { userAccount: string }>(
  'GET',
  MOBILE_URL + '/sm-person/detail',
  'status',
)
/** Decide on a member's application */
export const engineerCheck = endpoint<unknown, Decision>('POST', MOBILE_URL + '/sm-person/check', 'status')
/** Number of members waiting for a decision */
export const getApproveNum = endpoint<number, { roleCode: string }>(
  'GET',
  MOBILE_URL + '/sm-person/get-wait',
  'status',
)
/** Roles that a member can be given */
export const getRole = endpoint<RoleChoice[], object>('GET', MOBILE_URL + '/sm-person/role', 'status')
/** Organisation tree */
export const getTree = endpoint<DepartmentChoice, object>('POST', MOBILE_URL + '/sm-person/tree', 'status')
/** Positions that a member can be given */
export const getOption = endpoint<JobChoice[], object>('GET', MOBILE_URL + '/sm-person/option', 'status')
/** All districts */
export const getAllDistrict = endpoint('GET', MOBILE_URL + '/basic-info/all-district', 'status')
/** The engineer's service area */
export const getEngineeerServiceArea = endpoint<{ areaInfoVOList: Area[] }, { userAccount: string }>(
  'GET',
  MOBILE_URL + '/sm-person/service-area/engineer',
  'status',
)
/** Set the engineer's service area */
export const modifyServiceArea = endpoint<unknown, { userAccount: string; areaIdList: string[] }>(
  'POST',
  MOBILE_URL + '/sm-person/service-area',
  'status',
)
/** Members' recent face photos waiting for approval, by page */
export const getPersonRecentPhotos = endpoint<Rows<RecentPhotoRow>, MemberQuery>(
  'POST',
  EVENT_URL + '/mobile-facial/supplier/skylens/image/list',
  'code',
)
/** One recent-photo approval */
export const getRecentApprovalDetail = endpoint<RecentPhotoDetail, { id: string; recordId?: string }>(
  'POST',
  EVENT_URL + '/mobile-facial/supplier/skylens/image/queryOne',
  'code',
)
/** Approve or refuse a recent photo */
export const personRecenPhotoApproval = endpoint<
  unknown,
  { funType: '2'; status: 0 | 1; userAccount: string }
>('POST', EVENT_URL + '/mobile-facial/supplier/skylens/image/approval', 'code')
/** The user's person record (profile fields, certificates, the sole-proprietorship answer) */
export const getzrPersonalInfo = endpoint<Person | null, object>('GET', person_url + '/user', 'status')
/** Change the avatar (an attachment code) */
export const updateEngineerAvatar = endpoint<unknown, { avatar: string }>(
  'GET',
  MOBILE_URL + '/sm-person/updateEngineerAvatar',
  'code',
)
/** Change the company */
export const updateEngineerCompany = endpoint<unknown, { company: string }>(
  'GET',
  person_url + '/updateEngineerCompany',
  'code',
)
/** Change the birthday */
export const updateEngineerBirthday = endpoint<unknown, { birthday: string }>(
  'GET',
  person_url + '/updateEngineerBirthday',
  'code',
)
/** Change the certificate files (attachment codes joined by commas) */
export const updateEngineerCertFile = endpoint('GET', person_url + '/updateEngineerCertFile', 'code')
/** Add a temporary engineer account */
export const addTempAttend = endpoint<
  string,
  TemporaryEngineer & { orderCode: string; workOrderCode?: string; addType?: string }
>('POST', MOBILE_URL + '/supplier-temp/addTempAccount', 'code')
/** Send a verification code to a temporary engineer's phone */
export const addTempAttendverification = endpoint(
  'GET',
  MOBILE_URL + '/supplier-temp/sms-verification',
  'status',
)
/** Change a temporary engineer account */
export const updateTemp = endpoint<unknown, TemporaryEngineer & { id: string; engineerId: string }>(
  'POST',
  MOBILE_URL + '/supplier-temp/editTempAccount',
  'code',
)
/** Remove an engineer from the work */
export const deleteTemp = endpoint<
  unknown,
  { engineerId: string; delType: number; workOrderCode?: string; orderCode?: string }
>('POST', MOBILE_URL + '/supplier-temp/delEngineerWork', 'code')
/** Recruitment and audit state of an account (a key and a text) */
export const checkEngineerStatus = endpoint<EngineerStatus | null, { userAccount: string }>(
  'GET',
  person_url + '/check-engineer-status',
  'status',
)
/** Person record of the registering user; with an invitation, `supplierName` says whose that is */
export const personDetail = endpoint<PersonDetail, { userAccount: string; code?: string }>(
  'GET',
  person_url + '/detail',
  'status',
)
/** Hand in the completed registration record */
export const perfectInformation = endpoint<{ url: string } | null, Application>(
  'POST',
  person_url + '/perfect-information-token',
  'status',
)
/** Whether a service provider is an individual one */
export const isIndividualSupplier = endpoint<boolean, { supplierId: string }>(
  'GET',
  person_url + '/isIndividualSupplier',
  'code',
)
/** The education levels to choose from */
export const getEduList = endpoint<CertificateType[], object>('POST', person_url + '/getEduList', 'status')
/** Save the user's education level */
export const updEduSave = endpoint<unknown, Education>('POST', person_url + '/updEduSave', 'status')
/** Real-name check with name and identity-card number */
export const authSave = endpoint<unknown, { name: string; idCard: string }>(
  'POST',
  person_url + '/authSave',
  'status',
)
/** Change the nickname */
export const updateEngineerNickName = endpoint<unknown, { nickName: string }>(
  'GET',
  MOBILE_URL + '/sm-person/updateEngineerNickName',
  'code',
)
/** Change the name */
export const updateEngineerName = endpoint<unknown, { name: string }>(
  'GET',
  MOBILE_URL + '/sm-person/updateEngineerName',
  'code',
)
/** Change the self-description */
export const updateEngineerPersonnelDescription = endpoint<unknown, { personnelDescription: string }>(
  'GET',
  MOBILE_URL + '/sm-person/updateEngineerPersonnelDescription',
  'code',
)
/** Certificate types to choose from */
export const getCerList = endpoint<CertificateType[], { type: number }>(
  'GET',
  PHONE_URL + '/sm-person/querybytype',
  'status',
)
/** Add a certificate */
export const saveCertificate = endpoint<unknown, NewCertificate & { userAccount: string }>(
  'POST',
  PHONE_URL + '/sm-person/add-certificate',
  'status',
)
/** Change a certificate */
export const updateCertificate = endpoint<
  unknown,
  NewCertificate & { userAccount: string; id: string; name: string }
>('POST', PHONE_URL + '/sm-person/update-certificate', 'status')
/** Delete a certificate */
export const deleteCertificate = endpoint<unknown, { certificateId: string }>(
  'GET',
  PHONE_URL + '/sm-person/delete-certificate',
  'status',
)
/** Save the user's face photo (recent photo); own header */
export const userFaceInfoInput = endpoint<unknown, FacePhoto>(
  'POST',
  EVENT_URL + '/mobile-facial/supplier/skylens/image/save',
  'code',
  {
    header: ({ token }) => ({ token }),
  },
)
/** Whether the face check applies to the user and whether a face photo is on record */
export const checkFaceSign = endpoint<FaceCheck, object>(
  'GET',
  EVENT_URL + '/mobile-facial/supplier/skylens/image/check',
  'code',
)
/** Compare a new face picture with the one on record */
export const faceSign = endpoint<unknown, { url: string; typeFile: '1' }>(
  'POST',
  EVENT_URL + '/mobile-facial/supplier/skylens/image',
  'code',
)
/** List of the personal information collected */
export const getUserInfoCollectionList = endpoint<CollectedGroup[], object>(
  'GET',
  MOBILE_URL + '/basic-info/userInfoCollection/getInfoCollectionList',
  'status',
)
/** Export of the personal information (a download address) */
export const downLoadUserInfo = endpoint<{ url: string; fileName: string }, object>(
  'GET',
  PHONE_URL + '/phone-app/downLoad/userInfo',
  'status',
)
/** Department tree */
export const getOrgainTree = endpoint<Organisation, object>(
  'POST',
  BASE_URL + '/user/sm-dept/app/tree',
  'status',
)
/** Add a department */
export const addOrgainTree = endpoint<unknown, { parentId: string; isValid: string; name: string }>(
  'POST',
  person_url + '/sm-dept',
  'status',
)
/** Change a department */
export const updateOrgainTree = endpoint<unknown, { id: string; isValid: string; name: string }>(
  'PUT',
  person_url + '/sm-dept',
  'status',
)
/** Positions */
export const getJobList = endpoint<Jobs, object>('POST', person_url + '/app/list', 'status')
/** Add a position */
export const adjob = endpoint<unknown, { name: string; type: 20 }>('POST', person_url + '/sm-job', 'status')
/** Rename a position */
export const updateJob = endpoint<unknown, { id: string; name: string }>(
  'PUT',
  person_url + '/sm-job',
  'status',
)
/** Delete a position */
export const deleteJob = endpoint<unknown, { id: string }>('DELETE', person_url + '/sm-job/', 'status', {
  tail: ({ id }) => id,
})
/** Order-taking switch (10 on, 20 off) */
export const changeOrderStatus = endpoint<unknown, { orderStatus: '10' | '20' }>(
  'GET',
  PHONE_URL + '/sm-person/changeOrderStatus',
  'status',
)
/** Order-taking state ("1" on, "0" off) */
export const changeOrderState = endpoint<unknown, { orderState: '1' | '0' }>(
  'GET',
  PHONE_URL + '/sm-person/updateEngineerOrderState',
  'code',
)
