/*
 * Sets people against each other who report on the same order. In the first journey three phones
 * type before any of them submits, so the server meets reports that know nothing of one another.
 * In the second a colleague changes a product by direct request while the phone has its form open.
 * Both end by checking that the values of different people stand side by side.
 */
import { expect } from 'vitest'
import { getManualList, manualCreate, serviceTaskEdit } from '../src/api/goods'
import type { ManualProduct } from '../src/api/records/product'
import { arrive, asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'

const SITE = '澄湖湿地观鸟站'

journey(
  'three people report one order’s quantities: each his rows, one of them on a bad line',
  async ({ phone: first, another, server }) => {
    const codes = await server.order(SITE)
    await server.turn('step', { step: 'askQuantities', record: codes.orderCode })
    // The endings make up the accounts: 01 becomes 13900000001, the one that the first phone logs
    // in with.
    for (const who of ['01', '11', '09']) await arrive((await asker(server, `139000000${who}`)).ask, codes)
    const [second, third] = [await another(), await another()]
    await first.logIn('01')
    await second.logIn('11')
    await second.putOffPhoto()
    await third.logIn('09')
    for (const phone of [first, second, third])
      for (const way of ['工单', new RegExp(SITE), '任务清单', /^工量反馈/, '横屏输入']) await phone.tap(way)

    // Mapping gives a list of unknown length to TypeScript; the cast says that there are two.
    const [camera, cable] = ['枪式摄像机安装', '网线敷设'].map((name) => `${name}实际数量`) as [
      string,
      string,
    ]
    const type = async (phone: Phone, field: string, amount: string) => {
      await phone.type(field, amount)
      await phone.field(field).blur()
    }
    // The button is on the page beneath the sideways one, hence the step back.
    const submit = async (phone: Phone) => {
      await phone.back()
      await phone.tap('确认提交')
    }
    // Two report the same row, and two another one.
    await type(first, camera, '6.5')
    await type(second, camera, '7')
    await type(third, cable, '120')
    // The third report arrives first but its sender doesn't learn of it, and the first phone
    // submits once it was heard.
    await third.losesAnswer(serviceTaskEdit)
    await submit(third)
    await expect.poll(async () => (await server.heard('serviceTaskEdit')).length).toBe(1)
    await submit(first)
    await first.sees('保存成功')

    // The second typed 7 before 6.5 was saved, so he is told of it first. Confirming again after
    // that is a decision, and his 7 stands at the end.
    await submit(second)
    await second.sees('“枪式摄像机安装”的数量：同事填的是“6.5”')
    await second.tap('知道了')
    await second.seesNot('同事填的是')
    await second.tap('确认提交')
    await second.sees('保存成功')
    // A repeat of what has already arrived; it has to pass without a warning.
    await third.tap('确认提交')
    await third.sees('保存成功')

    await first.tap(/^工量反馈/)
    await first.tap('横屏输入')
    expect(await first.field(camera).inputValue()).toBe('7')
    expect(await first.field(cable).inputValue()).toBe('120')
  },
  180,
)

journey(
  'a product that two people put right keeps what each of them has entered',
  async ({ phone, server }) => {
    const codes = await server.order(SITE)
    await server.turn('step', { step: 'deliver', record: codes.orderCode, count: 1 })
    await arrive((await asker(server)).ask, codes)
    await phone.logIn('01')
    for (const way of ['工单', new RegExp(SITE), '任务清单', /^扫码收货/, '额外登记', '手动添加'])
      await phone.tap(way)
    await phone.type('产品名称', '交换机')
    await phone.tap('添加')
    await phone.tap('更新交换机')
    await phone.type('厂家', '华光')

    const { ask } = await asker(server, '13900000011')
    // What the phone sent when it added the product serves as the colleague's starting point, so
    // it lacks the maker typed since.
    const data = (await server.heard('manualCreate'))[0]!.data as unknown as ManualProduct
    const asked = { networkNo: data.networkNo, demandNo: '', keyword: '交换机' }
    // The number of the product isn't taken from the request, so it is looked up in the list.
    const [product] = (await ask(getManualList, asked)) ?? []
    await ask(manualCreate, { ...data, id: product!.id, productModel: 'S5-24' })
    await phone.tap('更新')
    await phone.sees('更新成功')
    // The model is the colleague's, the maker was typed on the phone before that change.
    await phone.sees('S5-24 · 华光')
  },
)
