/*
 * Follows a delivery on site: three devices are registered by camera, then quantities are reported
 * on the page for typing sideways. The server creates the order and its steps, and the serial
 * numbers it returns are what the camera is shown. A colleague reports another row by a direct
 * request, so the report from the phone has to leave that one alone. The office's phone sees both
 * outcomes at the end.
 */
import { expect } from 'vitest'
import { serviceTaskEdit } from '../src/api/goods'
import { asker } from './atWork'
import { journey } from './journey'

journey(
  'what was installed is scanned once each, and quantities typed sideways outlive a killed app and a lost answer',
  async ({ phone, another, server }) => {
    const site = '澄湖湿地观鸟站'
    const { orderCode } = await server.order(site, { proven: true })
    // Ties the steps to this order; what is passed as more joins the request.
    const step = (name: string, more = {}) => server.turn('step', { step: name, record: orderCode, ...more })
    const serials = (await step('deliver', { count: 3, required: ['end'] })) as string[]
    await step('askQuantities')
    const openTask = async (name: RegExp) => {
      await phone.tap('工单')
      await phone.tap(new RegExp(site))
      await phone.tap('任务清单')
      await phone.tap(name)
    }

    await phone.logIn('01')
    await openTask(/^扫码收货/)
    await phone.sees('到货 3 件，已登记 0 件')
    await phone.holdUp(serials[0]!)
    await phone.tap('扫码登记')
    await phone.sees('用于您拍摄产品序列号，进行网点下产品收货登记。')
    await phone.tap('同意')
    // The first stays before the camera and is read twice.
    await expect.poll(async () => (await server.heard('checkSerialNum')).length, { timeout: 30_000 }).toBe(2)
    // The first serial has been read already. The next is held up when the one before is on the
    // screen, so that none is swapped away unread.
    for (const serial of serials.slice(1)) {
      await phone.holdUp(serial)
      await phone.sees(serial)
    }
    await phone.back()
    await phone.sees('到货 3 件，已登记 3 件')
    // Sets leave out order and repeats: what counts is that the photos cover exactly the delivered
    // serials.
    await expect
      .poll(async () => new Set((await server.heard('bindPhotos')).map(({ data }) => data.productSerialNum)))
      .toEqual(new Set(serials))

    await phone.back()
    await phone.tap(/^工量反馈/)
    await phone.tap('横屏输入')
    await phone.type('枪式摄像机安装实际数量', '6.5')
    await phone.start()
    await openTask(/^工量反馈/)
    await phone.sees('有 1 项修改尚未提交')
    // Somebody else reports another row in the meantime.
    const { ask } = await asker(server, '13900000011')
    // This is the row ending in -2, while the phone still holds its unsent 6.5 for the camera row.
    const counted = { actualAmount: '4', supplierNote: '吊顶内', qvxNote: '', unitPrice: '' }
    await ask(serviceTaskEdit, [{ id: `${orderCode}-2`, ...counted }])
    await phone.losesAnswer(serviceTaskEdit)
    await phone.tap('确认提交')
    // The colleague's report was the first request, the one whose answer is lost is the second.
    await expect.poll(async () => (await server.heard('serviceTaskEdit')).length).toBe(2)
    await phone.tap('确认提交')
    await phone.sees('保存成功')
    await phone.isAt('pages/page/suborder/list/serviceDetails')

    const office = await another()
    await office.logIn('00')
    await office.tap('服务单')
    await office.tap(site)
    await office.tap('任务清单')
    await office.sees('到货3件，已登记3件')
    await office.tap(/^工量反馈/)
    await office.sees('¥1,302.50')
    await office.sees('吊顶内')
  },
  180,
)
