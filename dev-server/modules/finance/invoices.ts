/** The invoices of providers. */
import { BUSINESS } from '../../../src/api/records/order'
import { getAddress, invoiceInfo, replyinvoice, submitBill } from '../../../src/api/finance'
import {
  INVOICE,
  type HandedInvoice,
  type InvoiceKind,
  type InvoiceTitle,
} from '../../../src/api/records/finance'
import { date } from '../../../src/lib/date'
import { plus, sum } from '../../../src/lib/decimal'
import { now } from '../../clock'
import { on, refuse } from '../../on'
import { users, type User } from '../../who'
import { downloadAddress, madeFile, storedFiles } from '../files'
import { orders, projectOf, siteOf } from '../orders/model'
import {
  amountsOf,
  bills,
  deskOf,
  handIn,
  mayHandIn,
  mayRead,
  PAYERS,
  settlementFor,
  settlements,
  waits,
  type Settlement,
} from './model'

/**
 * The names come from PAYERS, which also supplies companyName of a settlement, so a lookup by that
 * name matches exactly.
 */
const TITLES: InvoiceTitle[] = [
  {
    gsmc: PAYERS.main,
    nsrsbh: '91330100MA0LT00017',
    gsdz: '浙江省杭州市滨江区长河路1187号澜图科技园1号楼',
    gsdh: '0571-55550100',
    khyh: '中国工商银行杭州滨江支行',
    yhzh: '1202000009000002701',
  },
  {
    gsmc: PAYERS.works,
    nsrsbh: '91330108MA0LT00025',
    gsdz: '浙江省杭州市滨江区长河路1187号澜图科技园2号楼',
    gsdh: '0571-55550180',
    khyh: '招商银行股份有限公司杭州滨江科技支行',
    yhzh: '571900000010827',
  },
]

on(
  invoiceInfo,
  ({ data }) => TITLES.find(({ gsmc }) => gsmc === data.paymentBody) ?? refuse('没有该公司的开票信息'),
)

/** Another administrator may have sent an invoice meanwhile. */
function checkOpen(one: Settlement): void {
  // Past this line the settlement is at another desk. If it has a bill, the message names who sent
  // it and when; otherwise time stays 0 and the message names the desk. Bills entered for mailed
  // invoices have no user, hence the fallback name.
  if (waits(one)) return
  const { userId = '', time = 0 } = bills.get(one.billId) ?? {}
  const name = users.get(userId)?.name ?? '总部'
  refuse(
    time
      ? `结算单${one.settlementNo}已由${name}在${date(time, 'M月d日 hh:mm')}提交发票`
      : `结算单${one.settlementNo}${deskOf(one).name}中，暂不能开票`,
  )
}

/**
 * Sums of yuan can be off in the last binary digits: 0.1 + 0.2 isn't 0.3, but both give 30 here.
 */
const inCents = (amount: number) => Math.round(amount * 100)

/**
 * Refuses unless the invoices fit the settlements exactly, and changes nothing itself, so it has
 * to run before handIn. With free, for a settlement whose amount is 0, numbers, amounts and
 * attachments may be missing, but the remaining checks still apply.
 */
function checkBill(
  user: User,
  all: Settlement[],
  invoices: HandedInvoice[],
  kind: InvoiceKind,
  free = false,
): void {
  all.forEach(checkOpen)
  // Blank numbers are dropped, or two incomplete rows of a free settlement would count as
  // duplicates.
  const numbers = invoices.map(({ invoiceNo }) => invoiceNo).filter(Boolean)
  for (const { fileId, invoiceNo, invoiceAmount } of free ? [] : invoices) {
    if (!invoiceNo || !invoiceAmount) refuse('请填写完整发票信息')
    if (kind === INVOICE.electronic && !mayHandIn(user, fileId))
      refuse(`发票${invoiceNo}的附件不存在，请重新上传`)
  }
  // Negative amounts are refused because they could balance others: 150 and -50 would pass for
  // 100.
  if (invoices.some(({ invoiceAmount }) => Number.isNaN(Number(invoiceAmount)) || Number(invoiceAmount) < 0))
    refuse('发票金额有误')
  // For A1, A2, A1 the last has index 2 but is first found at 0, so A1 is reported.
  const twice = numbers.find((number, index) => numbers.indexOf(number) !== index)
  if (twice) refuse(`发票号${twice}重复`)
  // The settlements at hand are left out, so numbers from their own earlier bill can be handed in
  // again.
  const own = new Set(all.map(({ settlementNo }) => settlementNo))
  // Invoices that were returned don't count.
  const others = new Set(
    settlements
      .all()
      .filter(({ settlementNo, returned }) => !returned && !own.has(settlementNo))
      .flatMap(({ billId }) => bills.get(billId)?.invoices ?? [])
      .map(({ invoiceNo }) => invoiceNo),
  )
  const used = numbers.find((number) => others.has(number))
  if (used) refuse(`发票号${used}已用于其他结算单`)
  const wanted = all.map((one) => amountsOf(one).amount).reduce(plus, 0)
  const given = sum(invoices.map(({ invoiceAmount }) => invoiceAmount)) ?? 0
  if (inCents(given) !== inCents(wanted)) refuse(`开票金额需等于结算金额${wanted.toFixed(2)}元`)
}

const nameOf = (fileId: string) => storedFiles.get(fileId)?.name ?? ''

on(replyinvoice, ({ data, user, role }) => {
  const one = settlementFor(user, role, data.settlementNo)
  const kind = Number(data.invoiceType) === INVOICE.paper ? INVOICE.paper : INVOICE.electronic
  // Trimming comes before the checks, so that " A1" and "A1" are the same number. fileName is set
  // after the spread, so the stored file's name wins over one in the request.
  const invoices = data.submitDetails.map((given) => ({
    ...given,
    invoiceNo: given.invoiceNo.trim(),
    fileName: nameOf(given.fileId),
  }))
  const { trackingNumber, expressCompany } = data
  if (kind === INVOICE.paper && !(trackingNumber && expressCompany)) refuse('请填写快递信息')
  checkBill(user, [one], invoices, kind, !amountsOf(one).amount)
  handIn([one], { userId: user.id, invoiceType: kind, invoices, trackingNumber, expressCompany })
})

on(submitBill, ({ data, user, role }) => {
  // The Set removes repeated numbers, which would otherwise count an amount twice and move the
  // same orders twice.
  const all = [...new Set(data.settlementLists)].map((no) => settlementFor(user, role, no))
  if (!all.length) refuse('请选择要开票的结算单')
  if (all.some(({ firstBusCode }) => firstBusCode === BUSINESS.project)) refuse('项目结算单需单独开票')
  const invoices = data.invoiceLists.map(({ amount, invoiceCode, fileId }) => ({
    fileId,
    fileName: nameOf(fileId),
    invoiceNo: invoiceCode.trim(),
    invoiceAmount: amount,
  }))
  // free is left at false, so every listed invoice needs a number, an amount and an attachment.
  checkBill(user, all, invoices, INVOICE.electronic)
  handIn(all, {
    userId: user.id,
    invoiceType: INVOICE.electronic,
    invoices,
    trackingNumber: '',
    expressCompany: '',
  })
})

/** The list of sites for an invoice whose remarks field is too short for all of them. */
on(getAddress, ({ data, user, role }) => {
  const rows = Array.isArray(data) ? data : []
  // Rows for other providers' orders are dropped silently, and the export goes on with the rest.
  const own = rows.filter(({ taskNo }) => orders.get(taskNo)?.supplierId === user.supplierId)
  // mayRead also demands a supplierId. Without that, an unknown order and a user without provider
  // would match as undefined on both sides, and the lookup below would fail.
  if (!mayRead(user, role) || !own.length) refuse('没有可导出的服务单')
  const table = own.map(({ taskNo, invoiceCode }, index) => {
    const order = orders.get(taskNo)!
    const { area, address, networkName } = siteOf(order)
    return [
      index + 1,
      projectOf(order).projectName,
      `${area.join('')}${address} ${networkName}`,
      String(invoiceCode ?? ''),
    ]
  })
  const fileName = `地址清单${date(now(), 'yyyyMMdd')}.xlsx`
  const { attachCode } = madeFile(fileName, { excel: [['序号', '项目名称', '项目地址', '发票号'], ...table] })
  return { url: downloadAddress(attachCode), fileName, thumbnailUrl: '' }
})
