import { choices, PAYROLL_HOTLINE, TAX_ARTICLE } from '@/api/env'
import { dial } from '@/platform/device'
import { open } from '@/platform/pages'

/** The payroll partner, with his web pages and his hotline. */
export const PARTNER = '云账户（天津）共享经济信息咨询有限公司'

const openPartner = (url: string) => open('pages/page/webView/webView', { type: '途匠', url })
export const openArticle = () => openPartner(TAX_ARTICLE)
export const openService = () => openPartner(choices.payrollService)
export const callHotline = () => dial(PAYROLL_HOTLINE)
