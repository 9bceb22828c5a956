/*
 * Replays the money history of one engineer at past moments of the clock, through functions of the
 * money, order and insurance modules. The wallet seed binds a bank card first, since withdrawAll
 * refuses without one, and then makes orders, policies and withdrawals, each group from the oldest
 * to the newest. The deposit seed is a separate chain, in which every judgement follows the
 * payment or request that it answers.
 */
import { DAY, HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { insure } from '../insurance/policies'
import { changeCost } from '../orders/costs'
import { fine } from '../orders/fines'
import { move } from '../orders/moves'
import { pastOrder } from '../workorders/past'
import { atShop } from '../workorders/seed'
import { judgeDeposit, askRefund, payDeposit, receipt } from './deposit'
import { bindCard, failToPay, payOut, withdrawAll } from './wallet'

/** Ten months of an engineer who works alone: orders, income and withdrawals. */
seed('wallet', ['pool'], () => {
  const alone = who('13900000005')!
  bindCard(alone.id, '中国工商银行', '6222021102008351007')
  const daysAgo = (days: number, hours = 0) => now() - days * DAY + hours * HOUR

  // Thirty orders, ten days apart: index 29 starts about 304 days ago, index 0 starts 14 days ago.
  for (let index = 29; index >= 0; index--) {
    const start = daysAgo(14 + 10 * index, index % 7)
    const order = pastOrder(
      { ...atShop(alone, index), priceMode: '20', individualPrice: 260 + 55 * ((index * 7) % 17) },
      alone,
      start,
    )
    at(start + 2 * DAY, () => move(order, 'branchAccept'))
    at(start + 3 * DAY, () => move(order, 'officeAccept'))
    // Changes the cost of orders 3, 11, 19 and 27: 3 and 19 gain 120, 11 and 27 lose 80.
    if (index % 8 === 3)
      at(start + 3.5 * DAY, () =>
        changeCost(order, index % 16 === 3 ? 120 : -80, '现场实际点位数与派单时不同，按实际点位结算。'),
      )
    if (index % 10 === 4) at(start + 4 * DAY, () => fine(order, 'order', 30, '验收照片补拍超时'))
    if (index % 10 === 7)
      at(start + 4 * DAY, () =>
        fine(order, 'rules', 100, '登高作业未佩戴安全帽，按《现场安全作业规范》第七条处罚'),
      )
  }

  for (const days of [280, 235, 190, 145, 100, 55, 12]) {
    const policyStartTime = new Date(daysAgo(days)).setHours(0, 0, 0, 0)
    const policy = { engineerId: alone.id, policyType: 1 as const, policyStartTime }
    at(policyStartTime - 3 * HOUR, () =>
      insure(alone, [{ ...policy, policyEndTime: policyStartTime + 7 * DAY - 1000 }], {}),
    )
  }

  // Each is settled 21 hours later. The one of 120 days ago fails, which frees its amounts for the
  // next withdrawal.
  for (const days of [270, 240, 210, 180, 150, 120, 90, 58, 34, 20]) {
    const withdrawal = at(daysAgo(days), () => withdrawAll(alone.id))
    at(daysAgo(days - 1, -3), () =>
      days === 120 ? failToPay(withdrawal, '收款账号与户名不一致，银行已退回') : payOut(withdrawal),
    )
  }
})

/** One deposit was paid and refunded; a second payment was refused. */
seed('deposit', ['accounts', 'files'], () => {
  const { id } = who('13900000005')!
  const pay = (days: number) => at(now() - days * DAY, () => payDeposit(id, receipt(id, '转账回单')))
  pay(200)
  at(now() - 199 * DAY, () => judgeDeposit(id))
  at(now() - 60 * DAY, () => askRefund(id))
  at(now() - 57 * DAY, () => judgeDeposit(id))
  pay(5)
  at(now() - 4 * DAY, () => judgeDeposit(id, '打款金额与应缴金额不一致，请核对后重新上传完整的银行回单。'))
})
