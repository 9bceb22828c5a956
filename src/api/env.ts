/**
 * The configuration of the build: its hosts, keys and options. An empty host means the one that served the app, as
 * for the development server and the tests.
 */
const setting = (name: string, fallback = ''): string =>
  (import.meta.env?.[name] as string | undefined) || fallback

/** The environment: "online" in production, "uat" on the test systems; any other name is a development build. */
export const NODE_ENV = setting('VITE_ENV_NAME', 'dev')

const MAIN_HOST = setting('VITE_MAIN_HOST')
const ATTACHMENT_HOST = setting('VITE_ATTACHMENT_HOST', MAIN_HOST)
/**
 * The host of the maker's web pages. It must be another one than the app's, so that they have an origin of their own.
 */
const PAGES_HOST = setting('VITE_PAGES_HOST', MAIN_HOST)

/**
 * A setting with a default for the development server. In a build for the maker's servers it stays empty if it isn't
 * set.
 */
const played = (name: string, value: string): string => setting(name, MAIN_HOST ? '' : value)

export const SERVER_URL = MAIN_HOST + '/api'
export const BASE_URL = SERVER_URL
export const MOBILE_URL = SERVER_URL + '/mobile-phone-app/mobile'
export const PHONE_URL = MOBILE_URL
export const EVENT_URL = SERVER_URL + '/mobile-phone-app'
export const person_url = SERVER_URL + '/mobile-phone-app/mobile/sm-person'
export const RENZHENG_URL = SERVER_URL + '/mobile-phone-app/cert'
export const OGM_BASE = SERVER_URL + '/proxy-ogm'
export const OGM_URL = OGM_BASE + '/ogm'
export const ONSITE_URL = OGM_URL
export const IMAGE_URL = ATTACHMENT_HOST + '/api'
export const WEB_SERVER_URL = MAIN_HOST + '/'
export const WEB_URL = PAGES_HOST
export const IMG_URL = MAIN_HOST + '/wx/static/imgs'
export const personImg = MAIN_HOST + '/api/common/noAuth/thumbnail/'
export const SERVICE_WECHAT = PAGES_HOST + '/zhixing/index.html#'
export const REPORT_URL = PAGES_HOST + '/annual/#/'
export const MATERIAL_URL = PAGES_HOST + '/appmall/index.html#/'
export const H5_FYSHOP_URL = setting('VITE_MALL_HOST', MAIN_HOST)
/** The hosts whose web pages may call functions of the app; further ones are separated by commas. */
export const WEB_HOSTS = [
  WEB_URL,
  SERVICE_WECHAT,
  REPORT_URL,
  MATERIAL_URL,
  ...setting('VITE_WEB_HOSTS').split(',').filter(Boolean),
]
export const REQUEST_URL = SERVER_URL
export const H5_SERVER_URL = MAIN_HOST
export const LOGO_URL = MAIN_HOST + '/wx/static/imgs/order'

/** The map's tiles (GCJ-02), by zoom, column and row. */
export const MAP_TILES = played('VITE_MAP_TILES', SERVER_URL + '/map/{z}/{x}/{y}')

/** The technical customer service, which answers outside the app. */
export const CONSULT_URL = played('VITE_CONSULT_URL', WEB_SERVER_URL)

/** The page where anybody can track a parcel by its number. */
export const PARCEL_SITE = played('VITE_PARCEL_SITE', WEB_SERVER_URL + 'partner/parcel')

/** The insurer's phone number for accidents, and the number of the policy that covers everybody. */
export const CLAIMS_HOTLINE = played('VITE_CLAIMS_HOTLINE', '400-000-0000')
export const GROUP_POLICY = played('VITE_GROUP_POLICY', 'TT202700000001')

/** The payroll partner's article about taxes, and his phone number. */
export const TAX_ARTICLE = played('VITE_TAX_ARTICLE', WEB_SERVER_URL + 'partner/tax')
export const PAYROLL_HOTLINE = played('VITE_PAYROLL_HOTLINE', '400-000-0001')

/** The buyer on invoices for products and sales: the maker's registered company. */
export const MAKER_COMPANY = played('VITE_MAKER_COMPANY', '澜图科技股份有限公司')
/** The template of the letter by which a provider authorises somebody to lead for him. */
export const AUTHORIZATION_LETTER = setting(
  'VITE_AUTHORIZATION_LETTER',
  WEB_SERVER_URL + 'wx/static/documents/Authorization.docx',
)
/** Where providers ask about invoices, outside the app, and the chat's duty desk for settlements. */
export const INVOICE_HELP_URL = setting('VITE_INVOICE_HELP_URL', CONSULT_URL)
export const SETTLEMENT_DESK = played('VITE_SETTLEMENT_DESK', 'qx900005')

/** The app's id in the App Store. */
export const APP_STORE_ID = setting('VITE_APP_STORE_ID')

/** A document for developers to test the document viewer. */
export const TEST_DOCUMENT = setting('VITE_TEST_DOCUMENT')
/** The download of the tool for setting up devices on a computer. */
export const DEBUG_TOOL = setting('VITE_DEBUG_TOOL')
/** The providers' web portal, by name and address, for what the phone can't do. */
export const PROVIDER_PORTAL = played('VITE_PROVIDER_PORTAL', '澜图云服务平台')

/** Sent with every token refresh, as agreed with the server. */
export const REFRESH_PASSWORD = setting('VITE_REFRESH_PASSWORD')

/** The server's public key for passwords: a 2048-bit RSA key as the Base64 text of its SubjectPublicKeyInfo. */
export const LOGIN_KEY = setting('VITE_LOGIN_KEY')

const online = NODE_ENV === 'online'
const uat = NODE_ENV === 'uat'

/**
 * Settings that follow from the environment's name. Whatever could reach or cost a customer is real only in "online";
 * where a test system has its own, only "uat" uses that.
 */
export const choices = {
  imPushCertificate: uat ? '澜图维途Uat推送证书' : '澜图维途生产推送证书',
  imCardIcon: uat ? 'uatIcon' : 'prodIcon',
  meetingSocket: online ? MAIN_HOST + '/appsocket' : setting('VITE_TEST_SOCKET_HOST') + '/ws',
  /** The version of the mini-program that a meeting's invitation opens. */
  meetingProgram: uat ? 'trial' : 'release',
  nativeMeetingEntry: uat,
  /** Where individual engineers sign with the payroll partner. */
  payrollSigningPage: setting(online ? 'VITE_PAYROLL_PAGE' : 'VITE_PAYROLL_TEST_PAGE'),
  /** Where the payroll partner answers questions about a payment. */
  payrollService: played(
    online ? 'VITE_PAYROLL_SERVICE' : 'VITE_PAYROLL_TEST_SERVICE',
    WEB_SERVER_URL + 'partner/payroll',
  ),
  /** The role in the registration's QR code. */
  registrationRole: uat ? 'PSOT-000005' : 'PSOT-000100',
}

/** The hosts of partners' signing pages, which may use the camera; further ones are separated by commas. */
export const SIGNING_HOSTS = [choices.payrollSigningPage, ...setting('VITE_SIGNING_HOSTS').split(',')].filter(
  Boolean,
)
