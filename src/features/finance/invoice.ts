import type { InvoiceTitle, WaitingSettlement } from '@/api/records/finance'
import { sum } from '@/lib/decimal'

/** The sum of the typed amounts. Invalid ones count as 0, and only the sum is rounded. */
export const totalOf = (amounts: string[]): string =>
  (sum(amounts.map((amount) => Number(amount) || 0)) ?? 0).toFixed(2)

export interface InvoiceRow {
  invoiceCode: string
  invoiceSum: string
  /** The file has been uploaded if this isn't empty. */
  fileId: string
}

/** Why the invoices of a project can't be submitted yet; undefined if they can. */
export function refusalOf(
  rows: InvoiceRow[],
  { thisAmount, actualAmount }: Pick<WaitingSettlement, 'thisAmount' | 'actualAmount'>,
  courier: { number: string; company: string } | undefined,
): string | undefined {
  const whole = ({ invoiceCode, invoiceSum, fileId }: InvoiceRow) =>
    !!invoiceCode && !!invoiceSum && (!!courier || !!fileId)
  if (thisAmount && !rows.every(whole)) return '请填写完整发票信息'
  if (courier && !(courier.number && courier.company)) return '请填写快递信息'
  if (Number(totalOf(rows.map(({ invoiceSum }) => invoiceSum))) !== Number(actualAmount))
    return '开票金额需等于结算金额'
  return undefined
}

/** The payer's data as text to copy. The labels and their order differ from those on the page. */
export const titleText = (title: InvoiceTitle): string =>
  [
    `发票抬头：${title.gsmc ?? ''}`,
    `税号：${title.nsrsbh ?? ''}`,
    `单位地址：${title.gsdz ?? ''}`,
    `电话号码：${title.gsdh ?? ''}`,
    `开户银行：${title.khyh ?? ''}`,
    `银行账户：${title.yhzh ?? ''}`,
  ].join('\n')

export const mailingAddress = (one: WaitingSettlement): string =>
  [one.provinceName, one.cityName, one.districtName, one.detailedAddress].join('')

export const mailingText = (one: WaitingSettlement): string =>
  [
    `收件人姓名：${one.addressee ?? ''}`,
    `联系电话：${one.phone ?? ''}`,
    `寄件地址：${mailingAddress(one)}`,
  ].join('\n')
