import { endpoint } from './endpoint'
import * as engineerKeys from './registry/engineer'
import type { Signing } from './records/money'
import type { FaceCheck } from './records/attendance'
import type { AppVersion, EngineerStatus, LoginAnswer, SessionRecord, Tokens } from './records/account'
import type {
  AccessCount,
  AccessRecord,
  CollectedGroup,
  EarlierPolicy,
  NewPassword,
  PolicyNotice,
} from './records/settings'
import type {
  Application,
  CertificateType,
  Education,
  FacePhoto,
  NewCertificate,
  PersonDetail,
} from './records/person'
import * as userKeys from './registry/user'

/** Login by account and password (the password RSA-encrypted by the caller) */
export const newLogin = /* @__PURE__ */ endpoint<LoginAnswer>('POST', userKeys.newlogin, 'status')
/** Login by phone number and verification code */
export const codeLogin = /* @__PURE__ */ endpoint<LoginAnswer>('POST', userKeys.codeLogin, 'status')
/** First step of the code login: the phone number with its code (the login page calls it before every code login) */
export const newRegisterV3 = /* @__PURE__ */ endpoint('POST', userKeys.newRegisterV3, 'status')
/** New tokens for an expired login; whoever asks tells the user what comes of it */
export const appReflush = /* @__PURE__ */ endpoint<Tokens>('POST', userKeys.appReflush, 'status', {
  quiet: true,
  once: true,
})
/** Log out on the server */
export const loginout = /* @__PURE__ */ endpoint('GET', userKeys.loginout, 'status')
/** Close the account */
export const cancelAccount = /* @__PURE__ */ endpoint('GET', userKeys.cancelAccount, 'status')
/** One online or offline session record */
export const reportActiveLog = /* @__PURE__ */ endpoint<unknown, SessionRecord>(
  'POST',
  userKeys.reportActiveLog,
  'code',
  { quiet: true, survives: true },
)
/** Latest app version for a phone type */
export const getversion = /* @__PURE__ */ endpoint<AppVersion | null, { type: 0 | 1 }>(
  'GET',
  userKeys.getversion,
  'status',
)
/** All versions of a phone type with their notes */
export const getHistoryVersion = /* @__PURE__ */ endpoint<AppVersion[] | null, { type: 0 | 1 }>(
  'GET',
  userKeys.getHistoryVersion,
  'status',
)
/** Recruitment and audit state of an account (a key and a text) */
export const checkEngineerStatus = /* @__PURE__ */ endpoint<EngineerStatus | null, { userAccount: string }>(
  'GET',
  userKeys.checkEngineerStatus,
  'status',
)
/** Person record of the registering user */
export const personDetail = /* @__PURE__ */ endpoint<PersonDetail, { userAccount: string }>(
  'GET',
  userKeys.personDetail,
  'status',
)
/** Hand in the completed registration record */
export const perfectInformation = /* @__PURE__ */ endpoint<{ url: string } | null, Application>(
  'POST',
  userKeys.perfectInformation,
  'status',
)
/** Whether a service provider is an individual one */
export const isIndividualSupplier = /* @__PURE__ */ endpoint<boolean, { supplierId: string }>(
  'GET',
  userKeys.isIndividualSupplier,
  'code',
)
/** The education levels to choose from */
export const getEduList = /* @__PURE__ */ endpoint<CertificateType[], object>(
  'POST',
  userKeys.getEduList,
  'status',
)
/** Save the user's education level */
export const updEduSave = /* @__PURE__ */ endpoint<unknown, Education>('POST', userKeys.updEduSave, 'status')
/** Real-name check with name and identity-card number */
export const authSave = /* @__PURE__ */ endpoint<unknown, { name: string; idCard: string }>(
  'POST',
  userKeys.authSave,
  'status',
)
/** Change the nickname */
export const updateEngineerNickName = /* @__PURE__ */ endpoint<unknown, { nickName: string }>(
  'GET',
  userKeys.updateEngineerNickName,
  'code',
)
/** Change the name */
export const updateEngineerName = /* @__PURE__ */ endpoint<unknown, { name: string }>(
  'GET',
  userKeys.updateEngineerName,
  'code',
)
/** Change the self-description */
export const updateEngineerPersonnelDescription = /* @__PURE__ */ endpoint<
  unknown,
  { personnelDescription: string }
>('GET', userKeys.updateEngineerPersonnelDescription, 'code')
/** Send a verification code to a phone number (the login page for the code login, the reset page for a password reset) */
export const phoneResetPasswordSendCode = /* @__PURE__ */ endpoint(
  'POST',
  userKeys.phoneResetPasswordSendCode,
  'status',
)
/** Reset the password with a phone code */
export const phoneResetPassword = /* @__PURE__ */ endpoint<
  unknown,
  NewPassword & { phone: string; verificationCode: string }
>('POST', userKeys.phoneResetPassword, 'status')
/** Change the password (current and new password RSA-encrypted by the caller) */
export const changePassword = /* @__PURE__ */ endpoint<unknown, NewPassword & { oldPassword: string }>(
  'POST',
  userKeys.changePassword,
  'status',
)
/** Send a code to a new phone number */
export const mobileBindSendCode = /* @__PURE__ */ endpoint<unknown, { phone: string }>(
  'POST',
  userKeys.mobileBindSendCode,
  'status',
)
/** Bind the new phone number with its code */
export const mobileBindCheckCode = /* @__PURE__ */ endpoint<
  unknown,
  { phone: string; verificationCode: string }
>('POST', userKeys.mobileBindCheckCode, 'status')
/** Certificate types to choose from */
export const getCerList = /* @__PURE__ */ endpoint<CertificateType[], { type: number }>(
  'GET',
  userKeys.getCerList,
  'status',
)
/** Add a certificate */
export const saveCertificate = /* @__PURE__ */ endpoint<unknown, NewCertificate & { userAccount: string }>(
  'POST',
  userKeys.saveCertificate,
  'status',
)
/** Change a certificate */
export const updateCertificate = /* @__PURE__ */ endpoint<
  unknown,
  NewCertificate & { userAccount: string; id: string; name: string }
>('POST', userKeys.updateCertificate, 'status')
/** Delete a certificate */
export const deleteCertificate = /* @__PURE__ */ endpoint<unknown, { certificateId: string }>(
  'GET',
  userKeys.deleteCertificate,
  'status',
)
/** Save the user's face photo (recent photo); own header */
export const userFaceInfoInput = /* @__PURE__ */ endpoint<unknown, FacePhoto>(
  'POST',
  userKeys.userFaceInfoInput,
  'code',
  {
    header: ({ token }) => ({ token }),
  },
)
/** Whether the face check applies to the user and whether a face photo is on record */
export const checkFaceSign = /* @__PURE__ */ endpoint<FaceCheck, object>(
  'GET',
  engineerKeys.checkFaceSign,
  'code',
)
/** Compare a new face picture with the one on record */
export const faceSign = /* @__PURE__ */ endpoint<unknown, { url: string; typeFile: '1' }>(
  'POST',
  userKeys.faceSign,
  'code',
)
/** Agreement or notice text by content type (a list; the first entry's content is HTML) */
export const getAgreementCon = /* @__PURE__ */ endpoint<
  { content: string }[] | null,
  { contentType: number | string }
>('GET', userKeys.getAgreementCon, 'status')
/** One earlier version of an agreement */
export const getHistoryDetail = /* @__PURE__ */ endpoint<{ content: string } | null, { id: string }>(
  'GET',
  userKeys.getHistoryDetail,
  'any',
)
/** Earlier versions of the privacy policy */
export const privacyGetHistoryList = /* @__PURE__ */ endpoint<EarlierPolicy[]>(
  'GET',
  userKeys.privacyGetHistoryList,
  'status',
)
/** Privacy-policy notices for the about page */
export const privacyPolicyNotice = /* @__PURE__ */ endpoint<PolicyNotice[]>(
  'GET',
  userKeys.privacyPolicyNotice,
  'status',
)
/** List of the personal information collected */
export const getUserInfoCollectionList = /* @__PURE__ */ endpoint<CollectedGroup[]>(
  'GET',
  userKeys.getUserInfoCollectionList,
  'status',
)
/** Export of the personal information (a download address) */
export const downLoadUserInfo = /* @__PURE__ */ endpoint<{ url: string; fileName: string }>(
  'GET',
  userKeys.downLoadUserInfo,
  'status',
)
/** Counts of the permission-access records of this phone */
export const getLimitCount = /* @__PURE__ */ endpoint<AccessCount[], { deviceId: string }>(
  'GET',
  userKeys.getLimitCount,
  'status',
)
/** Add one permission-access record */
export const addLimitRecord = /* @__PURE__ */ endpoint('POST', userKeys.addLimitRecord, 'any')
/** Permission-access records of one permission */
export const getRecordList = /* @__PURE__ */ endpoint<
  { list: AccessRecord[]; total: number },
  { deviceId: string; powerAccessType: string; pageNum: number; pageSize: number }
>('GET', userKeys.getRecordList, 'status')
/** State of the notification switch */
export const getToggleMessage = /* @__PURE__ */ endpoint<number>('GET', userKeys.getToggleMessage, 'status')
/** Set the notification switch */
export const setToggleMessage = /* @__PURE__ */ endpoint<unknown, { toggleState: 0 | 1 }>(
  'POST',
  userKeys.setToggleMessage,
  'status',
)
/** Department tree */
export const getOrgainTree = /* @__PURE__ */ endpoint('POST', userKeys.getOrgainTree, 'status')
/** Add a department */
export const addOrgainTree = /* @__PURE__ */ endpoint('POST', userKeys.updateOrgainTree, 'status')
/** Change a department */
export const updateOrgainTree = /* @__PURE__ */ endpoint('PUT', userKeys.updateOrgainTree, 'status')
/** Positions */
export const getJobList = /* @__PURE__ */ endpoint('POST', userKeys.getJobList, 'status')
/** Add a position */
export const adjob = /* @__PURE__ */ endpoint('POST', userKeys.updateJob, 'status')
/** Rename a position */
export const updateJob = /* @__PURE__ */ endpoint('PUT', userKeys.updateJob, 'status')
/** The user's business lines (filter drawers of order and project lists) */
export const queryUserBus = /* @__PURE__ */ endpoint('GET', userKeys.queryUserBus, 'any')
/** Order-taking switch (10 on, 20 off) */
export const changeOrderStatus = /* @__PURE__ */ endpoint<unknown, { orderStatus: '10' | '20' }>(
  'GET',
  userKeys.changeOrderStatus,
  'status',
)
/** Order-taking state ("1" on, "0" off) */
export const changeOrderState = /* @__PURE__ */ endpoint<unknown, { orderState: '1' | '0' }>(
  'GET',
  userKeys.changeOrderState,
  'code',
)
/** Whether the payroll agreement must be signed again (and the signing address) */
export const checkNeedReSign = /* @__PURE__ */ endpoint<Signing, object>(
  'POST',
  userKeys.checkNeedReSign,
  'status',
)
/** The same check in its once-only form */
export const checkOnceNeedReSign = /* @__PURE__ */ endpoint<Signing, { checkOnce?: boolean }>(
  'POST',
  userKeys.checkOnceNeedReSign,
  'status',
)
/** Whether the sole-proprietorship (tax) pop-up is due */
export const checkInfo = /* @__PURE__ */ endpoint<
  { showSoleProprietorshipModal: boolean },
  { userAccount: string }
>('POST', userKeys.checkInfo, 'status')
/** The user's answer to that pop-up */
export const updateIsSoleProprietorship = /* @__PURE__ */ endpoint<
  unknown,
  { userAccount: string; isSoleProprietorship: boolean }
>('POST', userKeys.updateIsSoleProprietorship, 'status')
