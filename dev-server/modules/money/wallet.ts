/** The wallet of engineers who work alone: income, bank account and withdrawals. */
import { UserRole } from '../../../src/lib/roles'
import {
  amountRecordWithdrawDetail,
  bindBank,
  getAmount,
  getAmountRecord,
  walletDetail,
  withdraw,
  withdrawRule,
} from '../../../src/api/money'
import {
  AMOUNT,
  WITHDRAWAL,
  type AmountKind,
  type AmountRecord,
  type WithdrawalState,
} from '../../../src/api/records/money'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse, whole } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { isArtisan, users, type Role, type User } from '../../who'
import { holdsAccount, whenClosed } from '../accounts/security'
import { tellOf } from '../notices/messages'
import { WITHDRAW_DAYS } from '../orders/lists'
import { isOpen, orders, type Order } from '../orders/model'
import { canMove, move } from '../orders/moves'
import { mustSign, signingAddress } from './agreement'
import { amounts, amountsOf, isEarned, sumOf, withdrawable, type Amount } from './amounts'
import { withheldFrom } from './withholding'

const step = makerSteps('钱包与积分')

/** A user can only see his own wallet, and only in the role of an engineer who works alone. */
export function ownerOf({ user, role }: { user: User; role: Role }): string {
  // The handlers below take the wallet's id from here and not from the request, so a call can't
  // name another user's wallet.
  if (role.roleDistribute !== UserRole.WT_ARTISAN) refuse('仅途匠可以使用')
  return user.id
}

/**
 * The id is the user's, so there is one account per user.
 */
const cards = collection<{ id: string; bank: string; bankCardNo: string }>('bankCards')

on(walletDetail, (call) => {
  const card = cards.get(ownerOf(call))
  return { bank: card?.bank ?? '', bankCardNo: card?.bankCardNo ?? '' }
})

/**
 * Also called by the seeds, so the checks are here and not in the handler. Blanks are removed
 * before the check: "6222 0211 0200 8351 007" is stored as 19 digits.
 */
export function bindCard(id: string, bank: string, bankCardNo: string): void {
  const number = bankCardNo.replaceAll(' ', '')
  if (!bank.trim()) refuse('请输入开户银行名称')
  if (!/^\d{12,19}$/.test(number)) refuse('请输入正确的银行卡号')
  cards.add({ id, bank: bank.trim(), bankCardNo: number })
}
on(bindBank, (call) => bindCard(ownerOf(call), call.data.bank, call.data.bankCardNo))

// An account with money can't be deleted, since nobody could withdraw it.
holdsAccount.push(({ id }) => {
  // Counts income that is still locked, unlike the available balance. Withdrawals and the amounts
  // they took are left out: 400 yuan locked and a fine of 80 leave 320.
  const left = sumOf(amountsOf(id).filter((one) => one.kind !== AMOUNT.withdrawal && !one.withdrawalId))
  // Amounts in a running withdrawal are missing from `left`, but could still come back from the
  // bank, so they need a check of their own.
  const underway = amountsOf(id).some(({ state }) => state === WITHDRAWAL.underway)
  if (left > 0) return `您的钱包里还有${yuan(left)}元，提现到账后才能注销账号`
  return underway ? '您的提现还在处理中，到账后才能注销账号' : undefined
})
holdsAccount.push((user) => {
  const open = isArtisan(user) ? orders.filter((one) => one.supplierId === user.supplierId && isDue(one)) : []
  return open.length ? `您还有${open.length}个服务单没有结束，验收并提现后才能注销账号` : undefined
})
/**
 * An order also holds the account while either acceptance is still possible, even if it is no
 * longer open.
 */
const isDue = (order: Order) =>
  isOpen(order) || canMove(order, 'branchAccept') || canMove(order, 'officeAccept')
whenClosed.push(({ id }) => cards.remove(id))

// ---- Balance ----

const yuan = (cents: number) => (cents / 100).toFixed(2)

/** A debt is a negative amount, and is deducted from the next income. */
const availableTo = (userId: string) => sumOf(withdrawable(userId))

// Uses the same sum and tax rule as withdrawAll, so the wallet shows what a withdrawal now would
// give. A debt appears as "-80.00" with a tax of "0.00".
on(getAmount, (call) => {
  const id = ownerOf(call)
  const cents = availableTo(id)
  const tax = withheldFrom(id, cents)
  return { availableAmount: yuan(cents), tax: yuan(tax), afterTaxAmount: yuan(cents - tax) }
})

on(withdrawRule, () => ({ withdrawDays: WITHDRAW_DAYS }))

const KINDS: Record<AmountKind, string> = {
  [AMOUNT.withdrawal]: '提现',
  [AMOUNT.income]: '工单收入',
  [AMOUNT.change]: '变更',
  [AMOUNT.deduction]: '扣款',
  [AMOUNT.insurance]: '保险费',
  [AMOUNT.penalty]: '处罚扣款',
}
const STATES: Record<WithdrawalState, string> = {
  [WITHDRAWAL.underway]: '提现中',
  [WITHDRAWAL.paid]: '已到账',
  [WITHDRAWAL.failed]: '提现失败',
}

/**
 * The sign is written apart from the number, so income gets a plus: 40000 becomes "+400.00", -8000
 * becomes "-80.00".
 */
const written = (cents: number) => `${cents < 0 ? '-' : '+'}${(Math.abs(cents) / 100).toFixed(2)}`

/**
 * A withdrawal has an empty order code, which the filter drops so that the remark doesn't begin
 * with a blank.
 */
const changeOf = (one: Amount) => ({
  specificTypeName: KINDS[one.kind],
  createTime: date(one.time),
  reason: one.reason ?? '',
  amountStr: written(one.cents),
  remark: [one.orderCode, one.remark].filter(Boolean).join(' '),
})

/**
 * `freeFrom` is there only while an amount is locked and not withdrawn, the state only for
 * withdrawals.
 */
const recordOf = (one: Amount): AmountRecord => ({
  ...changeOf(one),
  recordId: one.id,
  ...(one.free > now() && !one.withdrawalId && { freeFrom: date(one.free, 'yyyy-MM-dd') }),
  ...(one.state && { withdrawState: one.state, withdrawStateName: STATES[one.state] }),
})

/** The start or end of a day, which is written with "/" or "-". */
function moment(day: string | undefined, last: boolean): number {
  // The time makes the day local; a date alone would be read as UTC.
  const start = day ? new Date(`${day.replaceAll('/', '-').slice(0, 10)}T00:00:00`) : undefined
  // A missing or unreadable day sets no limit on its side.
  if (!start || Number.isNaN(+start)) return last ? Infinity : -Infinity
  // The last millisecond of the day. setDate rolls over at the end of a month: the 31st plus one
  // is the 1st.
  return last ? start.setDate(start.getDate() + 1) - 1 : +start
}

on(getAmountRecord, (call) => {
  const { taskNo = '', amountSearchType = '', searchTimeStart, searchTimeEnd } = call.data
  // Splitting an empty string gives one empty entry; without the filter it would match no kind and
  // hide all records.
  const [number, kinds] = [taskNo.trim().toUpperCase(), amountSearchType.split(',').filter(Boolean)]
  const [from, to] = [moment(searchTimeStart, false), moment(searchTimeEnd, true)]
  const found = amountsOf(ownerOf(call))
    .filter((one) => one.time >= from && one.time <= to)
    .filter((one) => !kinds.length || kinds.includes(String(one.kind)))
    .filter((one) => !number || one.orderCode.includes(number))
    .sort((a, b) => b.time - a.time)
  const { list, total } = page(found, call.data)
  return { list: list.map(recordOf), total }
})

on(amountRecordWithdrawDetail, (call) => {
  const id = ownerOf(call)
  const one = amounts.get(call.data.recordId)
  // Only withdrawals have a state, so the id of an income is refused just like another user's
  // withdrawal.
  if (!one?.state || one.userId !== id) refuse('提现记录不存在')
  const tax = one.tax ?? 0
  return {
    withdrawAmount: yuan(one.cents),
    withdrawState: one.state,
    withdrawStateName: STATES[one.state],
    withdrawTime: date(one.time),
    tax: yuan(tax),
    afterTaxAmount: yuan(-one.cents - tax),
    details: takenBy(one).map(changeOf),
  }
})

/**
 * The link is stored on the amounts taken. After a failure it is deleted, so the details of a
 * failed withdrawal are empty.
 */
const takenBy = ({ id }: Amount) =>
  amounts.filter((one) => one.withdrawalId === id).sort((a, b) => b.time - a.time)

// ---- Withdrawals ----

/** Withdraws the whole balance. */
export function withdrawAll(userId: string): Amount {
  const taken = withdrawable(userId)
  const cents = sumOf(taken)
  if (!cards.get(userId)) refuse('请先绑定收款账号')
  // A debt isn't linked to anything here and stays in the next sum: -80 and a later 400 give 320.
  if (cents <= 0) refuse('暂无可提现金额')
  const time = now()
  // The tax is computed before the record is added, otherwise the withdrawal would count as an
  // earlier payment of its own.
  const one = amounts.add({
    userId,
    time,
    kind: AMOUNT.withdrawal,
    cents: -cents,
    tax: withheldFrom(userId, cents),
    orderCode: '',
    remark: '',
    free: time,
    state: WITHDRAWAL.underway,
  } as Amount)
  // From here on the amounts count as taken, so a second withdrawal doesn't find them again.
  for (const amount of taken) amount.withdrawalId = one.id
  return one
}

on(withdraw, (call) => {
  const id = ownerOf(call)
  // Not an error: that would undo the transaction, and with it the ticket in the URL.
  if (mustSign(id))
    return whole({ status: 995, message: '服务协议需要重新签署，签署后即可提现', data: signingAddress(call) })
  withdrawAll(id)
  return whole({ status: 0, message: '提现申请已提交，一般一个工作日内到账', data: null })
})

/** Marks a withdrawal as paid, and ends the orders whose income it contains. */
export function payOut(withdrawal: Amount): void {
  withdrawal.state = WITHDRAWAL.paid
  for (const one of takenBy(withdrawal)) {
    // Several amounts can belong to one order, so canMove is asked anew for each.
    const order = isEarned(one) && orders.get(one.orderCode)
    if (order && canMove(order, 'payOut')) move(order, 'payOut')
  }
  const { userId, cents, tax = 0 } = withdrawal
  const paid = tax ? `扣税${yuan(tax)}元后，${yuan(-cents - tax)}元已支付` : '已支付'
  tellOf(
    userId,
    'wallet',
    '',
    '提现已到账',
    `您提现的${yuan(-cents)}元${tax ? '，' : ''}${paid}，请留意银行通知。`,
  )
}

/** The bank has returned the money, so it can be withdrawn again. */
export function failToPay(withdrawal: Amount, reason: string): void {
  // The record keeps its amount and tax, but the failed state excludes it from the tax on later
  // withdrawals.
  Object.assign(withdrawal, { state: WITHDRAWAL.failed, reason })
  for (const one of takenBy(withdrawal)) delete one.withdrawalId
  const amount = yuan(-withdrawal.cents)
  tellOf(
    withdrawal.userId,
    'wallet',
    '',
    '提现失败',
    `${reason}，${amount}元已退回钱包，请核对收款账号后重新提现。`,
  )
}

step('payOut', {
  title: '处理提现',
  // Offers only withdrawals underway, so a settled one is no longer listed.
  records: () =>
    amounts
      .filter((one) => one.state === WITHDRAWAL.underway)
      .map((one) => ({ id: one.id, title: `${users.get(one.userId)?.name} ${yuan(-one.cents)} 元` })),
  ways: [
    { title: '打款到账', more: {} },
    { title: '银行退回', more: { refused: '收款账号与户名不一致，银行已退回' } },
  ],
  run: (id, { refused }: { refused?: string }) =>
    refused ? failToPay(amounts.get(id)!, refused) : payOut(amounts.get(id)!),
})
