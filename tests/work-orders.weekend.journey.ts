import { expect } from 'vitest'
import { subOrderDismiss } from '../src/api/orders'
import { HOUR } from '../src/lib/time'
import { arrive, asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

const helper = '13900000011'

/** Writes the day's log, but doesn't hand it in. */
async function beginLog(phone: Phone, words: string) {
  await phone.tap('施工中')
  await phone.type('今日施工内容', words)
  await phone.sees('已保存在手机')
  await phone.back()
}

const hasKept = (phone: Phone, words: string) =>
  expect.poll(() => phone.field('今日施工内容').inputValue()).toBe(words)

journey(
  'a Friday and a Monday: what two engineers wrote before their order ended reaches the provider',
  async ({ phone, another, server }) => {
    const site = '松涛图书馆新馆'
    const codes = await server.order(site, { proven: true })
    for (const who of ['13900000001', helper]) await arrive((await asker(server, who)).ask, codes)
    const held = () => server.turn('work', { work: codes.workOrderCode })

    // She is in the basement from noon on.
    const below = await another()
    await below.logIn('11')
    await below.putOffPhoto()
    await below.tap('工单')
    await below.tap(new RegExp(site))
    await below.tap('签退')
    await below.tap('继续签退')
    await beginLog(below, '二层支架已装好四个，东侧等物业放行')
    await below.tap('常用工具')
    await below.tap('服务问题反馈')
    await below.sees('产品类型')
    await below.tap('问题选项')
    await below.tap('无图像或图像异常')
    await below.offline()
    await below.tap('其他')
    await below.type('备注说明', '开机花屏，已换到 3 号位复现')
    await below.tap('提交')
    await below.sees('已保存在手机，有网络后自动提交')

    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('任务清单')
    await phone.tap(/^验收资料/)
    await phone.tap('今日收工')
    await beginLog(phone, '六个点位全部调试完成')
    await phone.tap('完成任务')
    await phone.sees('工作日志还没有提交')
    await phone.tap('先完成任务')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('请客户使用微信扫码评价')
    await phone.tap('关闭')
    await phone.tap(new RegExp(site))
    await phone.tap(/当天的工作日志还没有提交/)
    await hasKept(phone, '六个点位全部调试完成')
    await phone.tap('提交')
    await phone.sees('添加日志成功')
    await phone.seesNot('当天的工作日志还没有提交')

    // The provider returns the order, so that it goes on with another day.
    const office = await asker(server, '13900000000')
    await office.ask(subOrderDismiss, { id: codes.workOrderCode, reason: '线缆外露' })

    await server.turn('clock', { by: 63 * HOUR })
    await below.offline(false)
    await below.back()
    await below.sees('当天的工作日志还没有提交')
    await expect.poll(async () => (await server.heard('problemSubmit')).at(-1)?.answer?.status).toBe(0)
    await below.tap(/请提交当天的工作日志/)
    await hasKept(below, '二层支架已装好四个，东侧等物业放行')
    await below.tap('提交')
    await below.sees('添加日志成功')
    expect(await held()).toMatchObject({ workStatus: 20, logs: [{}, {}] })
  },
  180,
)
