import { expect } from 'vitest'
import { orderProjectDetail } from '../src/api/orders'
import { subOrderModify } from '../src/api/workorders'
import { asker, atWork } from './atWork'
import { journey } from './journey'

interface Held {
  steps: { photos: { by: string }[] }[]
  logs: { feedbackInfoNew: string }[]
}

journey(
  'an order changes hands: who leaves hands in his photo and his log, who comes finds what is open',
  async ({ phone, another, server }) => {
    const site = '七里山塘会馆'
    const { orderCode, workOrderCode } = await atWork(server, site)
    await server.turn('step', { step: 'askCollection', record: orderCode })
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap(new RegExp(site))
    await expect
      .poll(async () => (await server.heard('getSopList')).length, { timeout: 30_000 })
      .toBeGreaterThan(1)

    await phone.tap('签退')
    await phone.tap('继续签退')
    await phone.type('今日施工内容', '完成顶层配电箱的安装')
    await phone.sees('已保存在手机')
    await phone.back()

    // A photo that he takes without a signal is on its way when the order goes to a colleague.
    await phone.offline()
    await phone.tap('任务清单')
    await phone.tap('进场前准备')
    await phone.tap('拍照')
    const shutter = phone.page.locator('[aria-label="拍照"]:enabled')
    await shutter.tap()
    await shutter.waitFor()
    await phone.tap('关闭')
    await phone.sees('待上传')

    const { ask } = await asker(server, '13900000000')
    const { workOrderList } = await ask(orderProjectDetail, { orderCode })
    const { id } = workOrderList[0]!
    const change = { id, orderCode, workDes: '继续施工', actualVisitTime: Date.now(), needVisitTime: null }
    const team = { operatorId: '100012', operatiorName: '', attendId: '', attendName: '', attendList: [] }
    await ask(subOrderModify, { ...change, ...team })

    await phone.offline(false)
    const held = async () => (await server.turn('work', { work: workOrderCode })) as Held
    const photos = async () => (await held()).steps.flatMap((step) => step.photos.map(({ by }) => by))
    await expect.poll(photos, { timeout: 60_000 }).toEqual(['13900000001'])

    // What he began to write he hands in, and he leaves; nothing else can be done here any more.
    await phone.back()
    await phone.sees(/您不是该工单的执行人或协助人/)
    await phone.seesNot('继续任务')
    await phone.tap('签退')
    await phone.tap('施工中')
    await phone.tap('请选择日期')
    await phone.tap('确定')
    await phone.tap('提交并签退')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('签退成功')
    expect((await held()).logs.map(({ feedbackInfoNew }) => feedbackInfoNew)).toEqual([
      expect.stringContaining('完成顶层配电箱的安装'),
    ])

    const next = await another()
    await next.logIn('12')
    await next.tap('工单')
    await next.tap(new RegExp(site))
    await next.sees('开始任务')
    await next.tap('任务清单')
    await next.sees('物资领用')
  },
)
