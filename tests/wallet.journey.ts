/*
 * Follows one order's money from its acceptance to the payout. The server plays the office, the
 * clock and the paying side through `turn`, while the phone adds a bank card, signs anew and
 * withdraws. The withdrawal is sent twice because its first answer gets lost, and the records must
 * still show it once.
 */
import { expect } from 'vitest'
import { withdraw } from '../src/api/money'
import { adminList } from '../src/api/orders'
import type { AmountRecord } from '../src/api/records/money'
import { LISTED } from '../src/api/records/states'
import { DAY } from '../src/lib/time'
import { asker } from './atWork'
import { journey } from './journey'

const wallet = 'pages/page/personal/wallet/wallet'

journey(
  'an engineer withdraws what he has earned: once, though the answer got lost',
  async ({ phone, server }) => {
    const { ask } = await asker(server, '13900000005')
    const { list } = await ask(adminList, {
      orderQueryStateList: [LISTED.toAccept],
      current: 1,
      pageSize: 10,
    })
    const { orderCode } = list[0]!
    // The record is the order unless another is given, as for the signing and the payout further
    // down.
    const step = (name: string, record = orderCode) => server.turn('step', { step: name, record })
    // This step may fail without ending the journey; `officeAccept` after it may not.
    await step('branchAccept').catch(() => {})
    await step('officeAccept')
    await server.turn('clock', { by: 8 * DAY })

    await phone.logIn('05')
    await phone.tap('我的')
    await phone.tap('我的钱包')
    await phone.tap(/^收款账号 尾号/)
    await phone.tap('同意')
    await phone.type('请输入银行卡号', '6217 0012 1002 4455 667')
    await phone.tap('保存')
    await phone.isAt(wallet)

    // Without `exact`, each button with 提现 somewhere in its name would match.
    await phone.page.getByRole('button', { name: '提现', exact: true }).tap()
    await phone.tap('同意')
    await phone.sees('6217001210024455667')
    // What the partner wants signed anew comes to light with the withdrawal.
    await step('signAgain', '100005')
    await phone.tap(/^确认提现/)
    await phone.tap('去签署')
    await phone.isAt('pages/page/webView/webView')
    const page = phone.page.frameLocator('iframe')
    await page.getByText('唐小满').waitFor()
    await page.getByText('同意并签署').tap()
    await page.getByText('签署完成').waitFor()
    await phone.back()
    await phone.seesNot('注意事项')

    await phone.losesAnswer(withdraw)
    await phone.tap(/^确认提现/)
    await phone.sees(/访问失败/)
    // The same withdrawal is confirmed again, as the phone can't know whether the first one
    // arrived.
    await phone.tap(/^确认提现/)
    await phone.sees('提现申请已提交')
    await phone.sees('提现中')

    // The last list the phone was given is the one that counts. A second withdrawal would show
    // there as a second record in 提现中.
    const newest = (await server.heard('getAmountRecord')).at(-1)!.answer as {
      data: { list: AmountRecord[] }
    }
    const { list: records } = newest.data
    expect(records.filter((one) => one.withdrawStateName === '提现中')).toHaveLength(1)
    await step('payOut', records[0]!.recordId)
    // The open page hears of it.
    await phone.seesNot('提现中')
    await phone.back()
    await phone.tap('服务单')
    await phone.tap('我的服务单')
    await phone.tap('所有状态')
    await phone.tap('已提现')
    await phone.tap('确定')
    await phone.sees(/实际金额/)
    await phone.page.locator('.order').first().tap()
    await phone.sees(orderCode)
    await phone.back()
    await phone.tap('我的')
    await phone.tap('我的钱包')
    // Characters 11 to 15 of the time are hour and minute: a time ending in " 09:30:00" after a
    // ten-character day gives "09:30". This picks the entry of this withdrawal.
    await phone.tap(new RegExp(`提现.*${records[0]!.createTime.slice(11, 16)}`))
    await phone.sees('个人所得税（代扣代缴）')
    await phone.sees('+')
  },
)
