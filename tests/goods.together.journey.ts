import { expect } from 'vitest'
import { serviceTaskEdit } from '../src/api/goods'
import { arrive, asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

const SITE = '澄湖湿地观鸟站'

journey(
  'three people report one order’s quantities: each his rows, one of them on a bad line',
  async ({ phone: first, another, server }) => {
    const codes = await server.order(SITE)
    await server.turn('step', { step: 'askQuantities', record: codes.orderCode })
    for (const who of ['01', '11', '09']) await arrive((await asker(server, `139000000${who}`)).ask, codes)
    const [second, third] = [await another(), await another()]
    await first.logIn('01')
    await second.logIn('11')
    await second.putOffPhoto()
    await third.logIn('09')
    for (const phone of [first, second, third])
      for (const way of ['工单', new RegExp(SITE), '任务清单', /^工量反馈/, '横屏输入']) await phone.tap(way)

    const [camera, cable] = ['枪式摄像机安装', '网线敷设'].map((name) => `${name}实际数量`) as [
      string,
      string,
    ]
    const type = async (phone: Phone, field: string, amount: string) => {
      await phone.type(field, amount)
      await phone.field(field).blur()
    }
    const submit = async (phone: Phone) => {
      await phone.back()
      await phone.tap('确认提交')
    }
    // Two report the same row, and two another one.
    await type(first, camera, '6.5')
    await type(second, camera, '7')
    await type(third, cable, '120')
    await third.losesAnswer(serviceTaskEdit)
    await submit(third)
    await expect.poll(async () => (await server.heard('serviceTaskEdit')).length).toBe(1)
    await submit(first)
    await first.sees('保存成功')

    await submit(second)
    await second.sees('“枪式摄像机安装”的数量：同事填的是“6.5”')
    await second.tap('知道了')
    await second.seesNot('同事填的是')
    await second.tap('确认提交')
    await second.sees('保存成功')
    await third.tap('确认提交')
    await third.sees('保存成功')

    await first.tap(/^工量反馈/)
    await first.tap('横屏输入')
    expect(await first.field(camera).inputValue()).toBe('7')
    expect(await first.field(cable).inputValue()).toBe('120')
  },
  180,
)
