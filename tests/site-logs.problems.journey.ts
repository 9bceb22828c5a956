/*
 * Takes an engineer from a request for more time, written offline and corrected while it waits, to
 * a sign-out that leads into a video call. The test process plays the other side: a second account
 * reads the request, and turns of the server accept it and answer the call. The request must exist
 * once, with the corrected wording.
 */
import { expect } from 'vitest'
import { getFeedbackList, projectOrderFeedback } from '../src/api/changes'
import { asker, atWork } from './atWork'
import { journey } from './journey'

const detail = 'pages/page/suborder/list/serviceDetails'

journey(
  'an engineer asks for more time once, and leaves only after somebody has seen the site by video',
  async ({ phone, server }) => {
    const site = '青禾书局木渎影视城店'
    const { orderCode } = await atWork(server, site, { projectCode: 'XM260041', leaveVideo: true })
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await phone.tap('常用工具')
    await phone.tap('服务问题反馈')
    await phone.tap('延期完成')
    await phone.tap('完成时间')
    await phone.tap('确定')
    await phone.tap('货不齐全')
    await phone.type('问题说明', '吸顶摄像机缺 2 台')
    await phone.offline()
    await phone.tap('提交')
    await phone.sees('已保存在手机，有网络后自动提交')
    await phone.isAt(detail)
    // While it waits, he corrects it.
    await phone.tap('服务问题反馈')
    await phone.tap('取回修改')
    await phone.tap('修改')
    await phone.type('问题说明', '吸顶摄像机缺 3 台')
    await phone.tap('提交')
    await phone.isAt(detail)
    // Has to be set before the line returns, because the waiting request then goes out without
    // another tap.
    await phone.losesAnswer(projectOrderFeedback)
    await phone.offline(false)
    await phone.sees('延期完成-货不齐全：已提交')

    const { ask } = await asker(server, '13900000011')
    const problems = await ask(getFeedbackList, { orderCode })
    // One entry shows that the lost answer caused no second request, and 3 cameras instead of 2
    // that the correction replaced the waiting text.
    expect(problems).toMatchObject([
      { problemType: '延期完成-货不齐全', problemDetails: '吸顶摄像机缺 3 台', effecrive: 10 },
    ])
    await server.turn('step', { step: 'decideProblem', record: problems![0]!.id, accept: true })
    await phone.tap('服务问题反馈')
    await phone.tap('问题反馈记录')
    await phone.sees('已生效')
    await phone.back()
    await phone.sees('反馈类型')
    await phone.back()
    await phone.isAt(detail)

    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.tap('施工中')
    await phone.type('今日施工内容', '布线完成，等待补发摄像机')
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('即将呼叫澜图处理人，请稍等')
    await phone.tap('同意并使用')
    await phone.sees('等待对方接受邀请')
    // Accepting can fail until the call has come in. The rejection becomes false, so the poll
    // tries again and the test goes on; hanging up has to wait for this.
    const answers = () => server.turn('call', { do: 'accept' }).then(Boolean, () => false)
    await expect.poll(answers).toBe(true)
    await server.turn('call', { do: 'hangup' })
    await phone.sees('视频通话已完成，可以离场')
    await phone.tap('返回工单')
    await phone.isAt(detail)
  },
  180,
)
