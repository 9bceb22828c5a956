/**
 * Where the build's servers are. A host left out of the build means "the one that served the app",
 * which is how the development server and the tests run it.
 */
const setting = (name: string, fallback = ''): string =>
  (import.meta.env?.[name] as string | undefined) || fallback

/** "online" in production, "uat" on the test systems; any other name is somebody's own build. */
export const NODE_ENV = setting('VITE_ENV_NAME', 'dev')

const MAIN_HOST = setting('VITE_MAIN_HOST')
const ATTACHMENT_HOST = setting('VITE_ATTACHMENT_HOST', MAIN_HOST)
/** The maker's web pages, which must not stand where the app does. */
const PAGES_HOST = setting('VITE_PAGES_HOST', MAIN_HOST)

/** What the development server plays. In a build for the maker's servers, what isn't set is done without. */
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
/** What web pages of these ask of the app is done; with a comma between further ones. */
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

/** The maps' ground in GCJ-02, by zoom, column and row. */
export const MAP_TILES = played('VITE_MAP_TILES', SERVER_URL + '/map/{z}/{x}/{y}')

/** Where the technical customer service answers, outside the app. */
export const CONSULT_URL = played('VITE_CONSULT_URL', WEB_SERVER_URL)

/** Where anybody can look a parcel up by its number. */
export const PARCEL_SITE = played('VITE_PARCEL_SITE', WEB_SERVER_URL + 'partner/parcel')

/** Where accidents are reported to the insurer, and the number of the policy that covers everybody. */
export const CLAIMS_HOTLINE = played('VITE_CLAIMS_HOTLINE', '400-000-0000')
export const GROUP_POLICY = played('VITE_GROUP_POLICY', 'TT202700000001')

/** What the payroll partner tells engineers of their taxes, and the number under which he answers. */
export const TAX_ARTICLE = played('VITE_TAX_ARTICLE', WEB_SERVER_URL + 'partner/tax')
export const PAYROLL_HOTLINE = played('VITE_PAYROLL_HOTLINE', '400-000-0001')

/** Who pays for products and sales: the maker's registered company, whose title their invoices carry. */
export const MAKER_COMPANY = played('VITE_MAKER_COMPANY', '澜图科技股份有限公司')
/** What a provider signs so that somebody may lead for him. */
export const AUTHORIZATION_LETTER = setting(
  'VITE_AUTHORIZATION_LETTER',
  WEB_SERVER_URL + 'wx/static/documents/Authorization.docx',
)
/** Where providers ask about invoices, outside the app, and the duty desk for settlements in the chat. */
export const INVOICE_HELP_URL = setting('VITE_INVOICE_HELP_URL', CONSULT_URL)
export const SETTLEMENT_DESK = played('VITE_SETTLEMENT_DESK', 'qx900005')

/** The app in the store of iPhones. */
export const APP_STORE_ID = setting('VITE_APP_STORE_ID')

/** What developers try the document view on. */
export const TEST_DOCUMENT = setting('VITE_TEST_DOCUMENT')
/** Where the tool for setting devices up on a computer is to be had. */
export const DEBUG_TOOL = setting('VITE_DEBUG_TOOL')
/** Where providers do on a computer what the phone can't, by name and address. */
export const PROVIDER_PORTAL = played('VITE_PROVIDER_PORTAL', '澜图云服务平台')

/** Goes with every renewal of a login, as the server agreed with the app. */
export const REFRESH_PASSWORD = setting('VITE_REFRESH_PASSWORD')

/** The server's public key for passwords: a 2048-bit RSA key as the Base64 text of its SubjectPublicKeyInfo. */
export const LOGIN_KEY = setting('VITE_LOGIN_KEY')

const online = NODE_ENV === 'online'
const uat = NODE_ENV === 'uat'

/**
 * What else the environment's name chooses. Where something could reach or cost a customer, only "online" gets
 * the real thing; where a test system has its own, only "uat" gets that.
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

/** Where partners let people sign, which takes the camera; with a comma between further ones. */
export const SIGNING_HOSTS = [choices.payrollSigningPage, ...setting('VITE_SIGNING_HOSTS').split(',')].filter(
  Boolean,
)
