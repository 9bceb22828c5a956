/*
 * Reports two problems with one order while that call is blocked, reloads the app in between, and
 * then lets the calls through with the server set to refuse one. Both reports must have been kept
 * on the phone, and the refused one must not hold up the other. It opens again with its words, is
 * corrected and arrives last.
 */
import { expect } from 'vitest'
import { projectOrderFeedback } from '../src/api/changes'
import { atWork } from './atWork'
import { journey } from './journey'

const detail = 'pages/page/suborder/list/serviceDetails'

journey(
  'what was reported without a network outlives a restart on the order’s page, and can be corrected if it is refused',
  async ({ phone, server }) => {
    const site = '青禾书局木渎影视城店'
    await atWork(server, site, { projectCode: 'XM260041' })
    const report = async (words: string) => {
      await phone.tap('服务问题反馈')
      await phone.tap('延期完成')
      await phone.tap('完成时间')
      await phone.tap('确定')
      await phone.tap('货不齐全')
      await phone.type('问题说明', words)
      await phone.tap('提交')
      await phone.sees('已保存在手机，有网络后自动提交')
      await phone.isAt(detail)
    }
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('常用工具')
    // Where he stands, only this call doesn't come through.
    server.troubled = true
    // Only this address is aborted, so the phone stays online and the app's other calls get
    // through.
    await phone.page.route(`**${projectOrderFeedback.address}`, (route) => route.abort())
    await report('吸顶摄像机缺 2 台')

    await phone.opensSlowly()
    await phone.reload()
    await phone.isAt(detail)
    // The order's tasks open, too.
    await phone.tap('任务清单')
    await phone.tap(/^验收资料/)
    await phone.sees('现场效果照片')
    await phone.back()
    await phone.tap('常用工具')
    await report('少一箱网线')
    // The server refuses the first; he corrects it where he reads that.
    await server.turn('fault', { key: 'projectOrderFeedback', as: 'refuse', text: '请写明型号', times: 1 })
    // The refusal is arranged before the block is lifted, so the first report to get through meets
    // it. It counts once, and the next report is accepted.
    await phone.page.unrouteAll()
    await phone.reload()
    await phone.sees(/请写明型号/)
    await phone.tap('去修改')
    // The form has to open with the words of the refused report, not empty and not with those of
    // the second.
    await expect.poll(() => phone.field('问题说明').inputValue()).toBe('吸顶摄像机缺 2 台')
    await phone.type('问题说明', '吸顶摄像机缺 2 台，LT-C422')
    await phone.tap('提交')
    // Only calls answered with status 0 count. The refused attempt is therefore missing, and the
    // second report stands before the corrected first.
    const heard = async () =>
      (await server.heard('projectOrderFeedback'))
        .filter(({ answer }) => answer?.status === 0)
        .map(({ data }) => data.problemDetails)
    await expect.poll(heard).toEqual(['少一箱网线', '吸顶摄像机缺 2 台，LT-C422'])
  },
)
