/*
 * Follows one job through two forms, a repair request for a broken device and a register of
 * replaced parts, with a lost answer, a failed upload and a reload on the way. Each form must take
 * effect once. `addPhoto` picks from the album that `fillAlbum` sets up, so the album has to be
 * filled first. At the end the server marks the device as repaired and the phone shows how it
 * comes back.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { createRepair } from '../src/api/repairs'
import { journey } from './journey'
import type { Phone } from './phone'

/**
 * The file is read in the test process and handed over as base64. The album belongs to the page,
 * so a reload empties it and it has to be filled again.
 */
const fillAlbum = (phone: Phone) =>
  phone.page.evaluate(async (photo) => {
    const bytes = await (await fetch(`data:image/jpeg;base64,${photo}`)).blob()
    window.desk!.album = [new File([bytes], '电源模块.jpg', { type: 'image/jpeg' })]
  }, readFileSync('tests/photo.jpg').toString('base64'))

/** Puts a photo into the first field that has none. */
async function addPhoto(phone: Phone, asks = false) {
  // A field without a photo reads 0/5, so the number of these labels falls by one when a photo
  // lands, from two to one for example. `count` doesn't wait, which is why one label must be
  // visible before the counting starts.
  const empty = phone.page.getByText('0/5').filter({ visible: true })
  await empty.first().waitFor()
  const before = await empty.count()
  await empty.first().tap()
  await phone.tap('从手机相册选择')
  if (asks) await phone.tap('同意')
  await expect.poll(() => empty.count()).toBe(before - 1)
}

journey(
  "a partner's repair: its parts are registered once, and the broken device is sent in once and comes back",
  async ({ phone, server }) => {
    const site = '渭塘珍珠市场监控室'
    const { workOrderCode: work } = await server.order(site, {
      taskType: '2300',
      taskName: '维护',
      forPartner: true,
      proven: true,
    })
    await phone.logIn('01')
    await fillAlbum(phone)
    await phone.tap('工单')
    await phone.tap(new RegExp(site))

    // The device first: its label is scanned, and the answer to the request gets lost.
    await phone.tap('常用工具')
    await phone.tap('设备返修')
    await phone.tap('同意并使用')
    await phone.isAt('pages/page/suborder/list/repair')
    await phone.holdUp('LT2631037')
    await phone.tap('扫码添加设备')
    await phone.tap('同意')
    await phone.sees('LT-N32 网络录像机 32路')
    await phone.type('故障现象描述', '每隔数小时重启一次')
    await phone.page.getByPlaceholder('请选择').filter({ visible: true }).last().tap()
    // The region is chosen from the province down to the district, so the order of the names
    // matters.
    for (const name of ['江苏省', '苏州市', '吴中区']) await phone.tap(name)
    await phone.type('详细地址', '金鸡湖大道99号')
    await phone.page.locator('.tick-box .mark').tap()
    await phone.losesAnswer(createRepair)
    await phone.tap('提交')
    await phone.sees('已保存在手机，有网络后自动提交')
    await phone.isAt('pages/page/suborder/list/serviceDetails')
    // Nothing is tapped after the submit: the phone must get from a saved request to a submitted
    // one by itself, though the first answer was lost.
    await phone.sees('设备返修：已提交')

    // Two groups of parts; one photo has to be sent again, and the phone is restarted in between.
    await phone.tap('完成任务')
    await phone.sees('请问现场是否更换备件')
    await phone.tap('是')
    await server.turn('fault', { key: 'fileUpload', as: '500', times: 1 })
    // The field counts the photo even though its upload fails, so `addPhoto` returns and the retry
    // mark can be tapped. Consent is asked for with this first photo, not with the later ones.
    await addPhoto(phone, true)
    await phone.tap(/点此重试/)
    await phone.seesNot(/点此重试/)
    await phone.type('备件名称', '录像机电源模块')
    await addPhoto(phone)
    await phone.tap('添加备件')
    await phone.reload()
    await phone.sees('第2组备件')
    await fillAlbum(phone)
    await phone.type('备件名称', '监控硬盘 4TB')
    // A group takes two photos, as the first one did. Both calls look for a field still at 0/5, so
    // the second call finds the one left over.
    await addPhoto(phone)
    await addPhoto(phone)
    await phone.tap('提交')
    await phone.sees('备件使用登记表提交成功')
    await phone.isAt('pages/page/suborder/list/serviceDetails')
    await phone.tap('完成任务')
    await phone.tap(/^签退/)
    await phone.sees('请客户使用微信扫码评价')
    await phone.tap('关闭')
    expect(await server.turn('work', { work })).toMatchObject({ workStatus: 10 })
    // `parts` is the first request and `more` holds any that followed. An empty `more` shows that
    // both groups went out together, once.
    const [parts, ...more] = await server.heard('saveReplace')
    expect([parts!.data.itemList, more]).toMatchObject([
      [{ itemRemark: '录像机电源模块' }, { itemRemark: '监控硬盘 4TB' }],
      [],
    ])

    await phone.tap('工作台')
    await phone.tap('返修记录')
    await phone.sees('LT2631037')
    // The serial number may show only once, or the lost answer would have led to a second repair
    // request.
    expect(await phone.page.getByText('LT2631037').filter({ visible: true }).count()).toBe(1)
    const number = await phone.page.getByText('申请单号').filter({ visible: true }).first().textContent()
    // Label and number stand in one text with a full-width colon between them, so the part after
    // it is the number.
    await server.turn('step', { step: 'repaired', record: number!.split('：')[1] })
    await phone.page.getByText('查看详情').first().tap()
    await phone.sees('已更换电源模块')
    await phone.tap('查看物流')
    await phone.sees('维修服务站已寄出')
  },
  180,
)
