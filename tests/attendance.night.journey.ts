/*
 * Works one order from 20:00 to 06:00, with the clock set relative to the next midnight in China.
 * The log is stored before midnight but the sign-out fails, so the visit is closed only in the
 * morning. In between, an open page without a network has to rename its days by itself.
 */
import { expect } from 'vitest'
import { insurancePage } from '../src/api/insurance'
import { HOUR } from '../src/lib/time'
import { asker } from './atWork'
import { journey } from './journey'

interface Held {
  visits: { logId: string; in: { time: number }; out: { time: number } }[]
  logs: { id: string }[]
}

journey(
  'a night shift from 20:00 to 06:00 is one visit, one log and one insurance, and days change their names at midnight',
  async ({ phone, server }) => {
    const site = '娄江枢纽夜间抢修'
    // The next midnight in China, where the phones are.
    const midnight = Math.ceil((Date.now() + 8 * HOUR) / (24 * HOUR)) * 24 * HOUR - 8 * HOUR
    // Hours count from that midnight, so -4 is 20:00 and 6 is 06:00. The midnight is rounded up in
    // Chinese time: a start at 17:00 UTC, 01:00 there, gives 16:00 UTC on the next day.
    const at = (hours: number) => server.turn('clock', { to: midnight + hours * HOUR })
    await at(-4)
    const given = { briefing: null, height: '', checksPhotos: false, mustInsure: true }
    const { workOrderCode: work } = await server.order(site, given)
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.sees('今天 20:00')
    await phone.tap(new RegExp(site))
    await phone.tap('开始任务')
    await phone.tap('同意')
    await phone.tap('同意')
    await phone.sees('在签到范围内')
    await phone.tap('选择被保人')
    await phone.tap('同意并使用')
    await phone.tap(/^陆远航/)
    await phone.tap(/^保存/)
    await phone.tap('签到')
    await phone.tap('同意并确认购买')
    await phone.isAt('pages/page/suborder/sop2.0/sopWorkingReady')
    await phone.back()

    // He writes his log before midnight. It arrives, but no sign-out gets through.
    await at(-0.1)
    // It is 23:54, as a tenth of an hour is six minutes.
    await phone.tap('签退')
    await phone.tap('施工中')
    await phone.type('今日施工内容', '更换两台摄像机，等待供电恢复')
    // One signOut call fails, and the try in the morning goes through.
    await server.turn('fault', { key: 'signOut', as: '500', times: 1 })
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('日志已提交，还没有签退')
    // Until the answer is there, the back key waits.
    await phone.seesNot('签退中')

    // The order stays open past midnight, in a basement.
    await phone.back()
    await phone.sees('剩余3天')
    await phone.offline()
    // Only the phone's own clock is moved, by 12 minutes, from about 23:54 to about 00:06.
    await phone.page.evaluate((by) => void (window.desk!.clock += by), 0.2 * HOUR)
    await phone.sees('后天 18:00 前完成')
    await phone.sees('剩余2天')
    await phone.offline(false)

    await at(6)
    await phone.reload()
    // After the reload, the app must still know that the log is in and ask for nothing but the
    // sign-out.
    await phone.tap('签退')
    await phone.sees('日志已提交，还没有签退')
    await phone.tap('签退')
    await phone.tap(/^签退 6:0\d$/)
    await phone.sees('签退成功')

    const { visits, logs } = (await server.turn('work', { work })) as Held
    expect(logs).toHaveLength(1)
    const hours = visits.map((one) => [one.logId, Math.round((one.out.time - one.in.time) / HOUR)])
    // From 20:00 to 06:00 is 10 hours. The single pair also proves that there is one visit, tied
    // to the log written before midnight.
    expect(hours).toEqual([[logs[0]!.id, 10]])
    const { ask } = await asker(server)
    const { list } = await ask(insurancePage, { current: 1, pageSize: 50, policyState: '', roleCode: '' })
    // policyTime is read as Chinese time by adding its zone. Counting from 19:00, an hour before
    // the shift, leaves out older policies.
    const bought = list.filter(({ policyTime }) => Date.parse(`${policyTime}+08:00`) > midnight - 5 * HOUR)
    expect(bought.map(({ name }) => name)).toEqual(['陆远航'])
  },
  180,
)
