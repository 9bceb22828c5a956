import { MATERIAL_URL, REPORT_URL, SERVICE_WECHAT, WEB_URL } from '@/api/env'
import { device } from '@/platform/device'
import { takesNoOrders } from '@/session'
import type { AiQuery, MallQuery, WebQuery } from './declarations'

/** The user's data, as the maker's pages expect them. */
export interface Visitor {
  token: string
  id: string
  supplierId: string
  domainAccount: string
  name: string
  deptName: string
}

type Named = Record<string, string | undefined>

/** The maker's own pages, which open with the user logged in. */
const OWN: Record<string, (who: Visitor, asked: WebQuery) => [page: string, query: Named]> = {
  等级权益: ({ token, supplierId }) => [`${WEB_URL}/h5-wtp/#/geren/rightsCenter`, { token, supplierId }],
  内部任务: ({ token, domainAccount: account, name, deptName }) => [
    `${WEB_URL}/h5-wtp/#/module/neibu`,
    { token, account, name, deptName },
  ],
  内部任务详情: ({ token }, { id }) => [`${WEB_URL}/h5-wtp/#/module/serviceOrder`, { token, id }],
  服务评价: ({ token }) => [`${WEB_URL}/h5-wtp/#/worker/serviceEvaluation`, { token }],
  知行阁: ({ token, domainAccount: account }) => [SERVICE_WECHAT, { token, account, source: 'APP' }],
  年度报告: ({ token, id: userId }) => [REPORT_URL, { token, userId }],
  积分商城: ({ token, domainAccount: user }) => [
    `${WEB_URL}/appraisal/#/myIntegral`,
    { token, integralType: '2', user },
  ],
}

/** Builds a URL with its query, whose values are encoded. */
function formatParams(page: string, query: Named): string {
  const pairs = Object.entries(query).map(([key, value = '']) => `${key}=${encodeURIComponent(value)}`)
  return `${page}?${pairs.join('&')}`
}

/**
 * The URL of the assistant, or of one answer that was forwarded. These pages fill the screen, so they leave room for
 * the phone's status bar themselves.
 */
export function aiAddress(asked: AiQuery, who: Visitor, roleKind: string): string {
  const { token, domainAccount: userId } = who
  const source = 'WTP_APP'
  const statusBarHeight = String(device.statusBarHeight)
  const {
    jumpUrl,
    type,
    url = '',
    messageId,
    projectNo,
    title,
    fromType,
    extDic,
    recordParams,
    content,
  } = asked
  if (jumpUrl === 'aiMessageDetail')
    return formatParams(`${WEB_URL}/appraisal/#/aiMessageDetail`, {
      token,
      messageId,
      source,
      statusBarHeight,
    })
  if (type !== 'AI问答') return url
  return formatParams(`${WEB_URL}/appraisal/#/ai`, {
    token,
    userId,
    source,
    projectNo,
    navbarTitle: title,
    statusBarHeight,
    fromType,
    extDic: extDic && JSON.stringify(extDic),
    userType: takesNoOrders(roleKind) ? 'sass' : '晴川',
    recordParams: textOf(recordParams),
    content,
  })
}
const textOf = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : (value as string))

/** The URL of the maker's mall, or of an order in it; `paid`: the user comes back from the payment. */
export function mallAddress(
  { orderCode }: MallQuery,
  { token, domainAccount: createUser }: Visitor,
  { system = 'android', paid = false } = {},
): string {
  const query = { token, createUser, phoneType: system === 'android' ? '3' : '4' }
  if (!orderCode) return formatParams(MATERIAL_URL, query)
  return formatParams(`${MATERIAL_URL}orderDetail`, {
    orderCode,
    ...(paid && { callbackFlag: 'true' }),
    ...query,
  })
}

/** The URL for the query of the web page. */
export function webAddress(asked: WebQuery, who: Visitor): string {
  const { type = '', url = '', logisticUrl = '' } = asked
  if (Object.hasOwn(OWN, type)) return formatParams(...OWN[type]!(who, asked))
  return type === '物流详情' ? logisticUrl : url
}
