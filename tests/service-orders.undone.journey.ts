/*
 * Assigns an engineer, loses the answer, voids the work order that had arrived after all, and
 * submits the same content again. The phone has to notice the repetition and send it once more
 * only when told to. Each step builds on the state the one before it left on the server.
 */
import { expect } from 'vitest'
import { subOrderCreate } from '../src/api/workorders'
import { journey } from './journey'

const site = /震泽古镇游客中心/

journey(
  'who was sent without an answer, and taken off since, can be sent again by the same form',
  async ({ phone, server }) => {
    const step = (name: string, record: string, more = {}) =>
      server.turn('step', { step: name, record, ...more })
    const orderCode = (await step('newOrder', 'WD0004', { taskType: '2300' })) as string
    await step('assign', orderCode, { supplierId: '80010001' })
    await phone.logIn('00')
    await phone.tap('服务单')
    await phone.tap(site)
    await phone.tap('签收')
    await phone.sees('签收成功')
    await phone.tap('派工')
    await phone.tap('+ 添加执行人')
    await phone.type('工程师名称', '陆远航')
    await phone.page.keyboard.press('Enter')
    // Waits for the search to take effect, or the next tap could act on the unfiltered list.
    await phone.seesNot('13900000011')
    await phone.tap('指派执行人')
    await phone.losesAnswer(subOrderCreate)
    await phone.tap('提交工单')
    await phone.sees('访问失败')

    // It had arrived. After a restart he sees that, and voids it, since the customer has another wish.
    await phone.start()
    await phone.tap('服务单')
    await phone.tap(site)
    await phone.tap('服务工单')
    await phone.tap('更多操作')
    await phone.tap('作废')
    await phone.tap('确认')
    await phone.sees('作废成功')
    await phone.tap('派工')
    await phone.sees('陆远航')
    await phone.tap('提交工单')
    await phone.sees(/同样的内容在.*已经送达/)
    await phone.tap('再提交一次')
    await phone.tap('服务工单')
    await phone.sees(/工单0\/1/)
    // Counts over the whole journey, so a silent extra request fails here just as a missing repeat
    // does.
    expect(await server.heard('subOrderCreate')).toHaveLength(3)
  },
)
