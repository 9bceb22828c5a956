import { endpoint } from './endpoint'
import { BASE_URL, EVENT_URL, MOBILE_URL, PHONE_URL, SERVER_URL, person_url } from './env'
import type { AppVersion, LoginAnswer, PhoneCode, SessionRecord, Tokens } from './records/account'
import type { AccessCount, AccessRecord, EarlierPolicy, NewPassword, PolicyNotice } from './records/settings'

/** A page view */
export const setAppPv = endpoint<unknown, { page: string }>('POST', SERVER_URL + '/pv/wtpApp ', 'any', {
  quiet: true,
})
/** Read one of the user's switches (`userAccount`, `powerCode`) */
export const getPowerState = endpoint<unknown, { userAccount: string; powerCode: number }>(
  'GET',
  MOBILE_URL + '/basic-info/getPowerState',
  'status',
)
/** Set one of the user's switches (`userAccount`, `powerCode`, `powerState`) */
export const setPowerState = endpoint<
  unknown,
  { userAccount: string; powerCode: number; powerState: number }
>('POST', MOBILE_URL + '/basic-info/setPowerState', 'status')
/** Send a code for a password reset */
export const personalsendcode = endpoint<unknown, object>('POST', person_url + '/send-code', 'status')
/** Reset the password with that code */
export const personalResetPsd = endpoint<unknown, NewPassword & { verificationCode: string }>(
  'POST',
  person_url + '/check-code',
  'status',
)
/** Login by account and password (the password RSA-encrypted by the caller) */
export const newLogin = endpoint<LoginAnswer, { userAccount: string; userPassword: string; pushId?: string }>(
  'POST',
  BASE_URL + '/wtp/app/login',
  'status',
)
/** Login by phone number and verification code */
export const codeLogin = endpoint<LoginAnswer, PhoneCode>(
  'POST',
  BASE_URL + '/wtp/app/verification/login',
  'status',
)
/** First step of the code login: the phone number with its code (the login page calls it before every code login) */
export const newRegisterV3 = endpoint<unknown, PhoneCode & { /** Of an invitation. */ code?: string }>(
  'POST',
  person_url + '/register-v3',
  'status',
)
/** New tokens for an expired login; whoever asks tells the user what comes of it */
export const appReflush = endpoint<
  Tokens,
  { reflushToken: string; userAccount?: string; userPassword?: string; token?: string }
>('POST', BASE_URL + '/wtp/app/reflush', 'status', {
  quiet: true,
  once: true,
})
/** Log out on the server */
export const loginout = endpoint<unknown, object>('GET', BASE_URL + '/wtp/app/logout', 'status')
/** Close the account */
export const cancelAccount = endpoint<unknown, object>('GET', BASE_URL + '/wtp/app/cancel-account', 'status')
/** One online or offline session record */
export const reportActiveLog = endpoint<unknown, SessionRecord>(
  'POST',
  EVENT_URL + '/mobile-im/tWikiCircle/engineer/active/log',
  'code',
  { quiet: true, survives: true },
)
/** Latest app version for a phone type */
export const getversion = endpoint<AppVersion | null, { type: 0 | 1 }>(
  'GET',
  BASE_URL + '/basicinfo/version/getOne',
  'status',
)
/** All versions of a phone type with their notes */
export const getHistoryVersion = endpoint<AppVersion[] | null, { type: 0 | 1 }>(
  'GET',
  BASE_URL + '/basicinfo/version/getAll',
  'status',
)
/** Send a verification code to a phone number (the login page for the code login, the reset page for a password reset) */
export const phoneResetPasswordSendCode = endpoint<unknown, { phone: string; sendCodeType?: string }>(
  'POST',
  BASE_URL + '/wtp/app/send-code',
  'status',
)
/** Reset the password with a phone code */
export const phoneResetPassword = endpoint<
  unknown,
  NewPassword & { phone: string; verificationCode: string }
>('POST', BASE_URL + '/wtp/app/phone-reset-password', 'status')
/** Change the password (current and new password RSA-encrypted by the caller) */
export const changePassword = endpoint<unknown, NewPassword & { oldPassword: string }>(
  'POST',
  MOBILE_URL + '/version/reset-password',
  'status',
)
/** Send a code to a new phone number */
export const mobileBindSendCode = endpoint<unknown, { phone: string }>(
  'POST',
  MOBILE_URL + '/sm-person/send-code',
  'status',
)
/** Bind the new phone number with its code */
export const mobileBindCheckCode = endpoint<unknown, { phone: string; verificationCode: string }>(
  'POST',
  MOBILE_URL + '/sm-person/check-code',
  'status',
)
/** Agreement or notice text by content type (a list; the first entry's content is HTML) */
export const getAgreementCon = endpoint<{ content: string }[] | null, { contentType: number | string }>(
  'GET',
  BASE_URL + '/thirdparty/thirdPartPrivacyPolicy/getList',
  'status',
)
/** One earlier version of an agreement */
export const getHistoryDetail = endpoint<{ content: string } | null, { id: string }>(
  'GET',
  BASE_URL + '/thirdparty/thirdPartPrivacyPolicy/privacy/getHistoryDetail',
  'any',
)
/** Earlier versions of the privacy policy */
export const privacyGetHistoryList = endpoint<EarlierPolicy[], object>(
  'GET',
  MOBILE_URL + '/basic-info/privacy/getHistoryList',
  'status',
)
/** Privacy-policy notices for the about page */
export const privacyPolicyNotice = endpoint<PolicyNotice[], object>(
  'GET',
  MOBILE_URL + '/phone-app/search/privacyPolicyNotice',
  'status',
)
/** Counts of the permission-access records of this phone */
export const getLimitCount = endpoint<AccessCount[], { deviceId: string }>(
  'GET',
  PHONE_URL + '/basic-info/powerAccess/record/count',
  'status',
)
/** Add one permission-access record */
export const addLimitRecord = endpoint<
  unknown,
  { powerAccessType?: string; callResult: string; callerName: string; deviceId: string }
>('POST', PHONE_URL + '/basic-info/powerAccess/record/add', 'any')
/** Permission-access records of one permission */
export const getRecordList = endpoint<
  { list: AccessRecord[]; total: number },
  { deviceId: string; powerAccessType: string; pageNum: number; pageSize: number }
>('GET', PHONE_URL + '/basic-info/powerAccess/getRecordList', 'status')
/** State of the notification switch */
export const getToggleMessage = endpoint<number, object>(
  'GET',
  BASE_URL + '/mobile-phone-app/mobile/toggle/get-switch-toggle',
  'status',
)
/** Set the notification switch */
export const setToggleMessage = endpoint<unknown, { toggleState: 0 | 1 }>(
  'POST',
  BASE_URL + '/mobile-phone-app/mobile/toggle/switch-toggle',
  'status',
)
