import { expect } from 'vitest'
import { getUploadInfo, submitOrderAccept } from '../src/api/order'
import type { AcceptanceData } from '../src/api/records/acceptance'
import { asker, atWork, prove } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

/** The acceptance of an order, from its page on the phone of its engineer. */
async function openAcceptance(phone: Phone, networkName: string) {
  await phone.tap('工单')
  await phone.tap(new RegExp(networkName))
  await phone.tap('任务清单')
  await phone.tap(/^验收资料/)
  await phone.isAt('pages/page/suborder/list/acceptanceData')
}

async function choosePhoto(phone: Phone, add: string) {
  const chooser = phone.page.waitForEvent('filechooser')
  await phone.tap(add)
  await phone.tap('从手机相册选择')
  const agree = phone.find('同意')
  await Promise.race([chooser, agree.waitFor().then(() => agree.tap())]).catch(() => {})
  await (await chooser).setFiles('tests/photo.jpg')
}

async function fillBill(phone: Phone) {
  await phone.field('序列号').waitFor()
  const { page } = phone
  for (const field of await page.getByLabel('序列号').all()) await field.fill('LT2740018')
  for (const [role, name] of [
    ['radio', '正常'],
    ['radio', '已清理'],
    ['checkbox', '设备操作方法'],
  ] as const)
    for (const choice of await page.getByRole(role, { name }).all()) await choice.tap()
  for (let left = await page.getByText('0/9', { exact: true }).count(); left; left--)
    await choosePhoto(phone, '0/9')
  await phone.seesNot('0/9')
}

async function sign(phone: Phone) {
  await phone.isAt('pages/page/suborder/serviceManagement/electronicsSign')
  const sheet = phone.page.getByLabel('签名区')
  await sheet.waitFor()
  const { x, y, width, height } = (await sheet.boundingBox())!
  const { mouse } = phone.page
  await mouse.move(x + width * 0.4, y + height * 0.3)
  await mouse.down()
  for (let step = 1; step <= 12; step++)
    await mouse.move(x + width * (0.4 + 0.02 * (step % 4)), y + height * (0.3 + 0.03 * step))
  await mouse.up()
  await phone.tap('完成')
}

const acceptanceOf = async (server: Server, orderCode: string) => {
  const { token } = await asker(server, '13900000011')
  const answer = await fetch(`${server.url}${getUploadInfo.address}?orderCode=${orderCode}`, {
    headers: { token },
  })
  return ((await answer.json()) as { data: AcceptanceData }).data.list
}

journey(
  'the bill is filled in and signed by both, through a killed app and a lost answer, and ends the order',
  async ({ phone, another, server }) => {
    const { orderCode, networkName } = await atWork(server, '松涛图书馆验收厅')
    await prove(orderCode, server)
    await phone.logIn('01')
    await openAcceptance(phone, networkName)
    await choosePhoto(phone, '0/50')
    await phone.sees('1/50')
    await phone.tap('发起电子验收单')
    await fillBill(phone)

    // The phone clears the app away; what was answered is still there.
    await phone.start()
    await openAcceptance(phone, networkName)
    await phone.sees('1/50')
    await phone.tap('发起电子验收单')
    await expect.poll(() => phone.field('序列号').inputValue()).toBe('LT2740018')
    await phone.tap('浏览验收单')
    await phone.tap('工程师签名确认')
    await sign(phone)
    await phone.tap('用户签名确认')

    // The network is gone when the customer has signed: he needn't do it again.
    await phone.offline()
    await sign(phone)
    await phone.sees('签名已保存在手机上，还没有上传')
    await phone.offline(false)
    await phone.tap('重新上传')
    await phone.tap('提交验收单')
    await phone.losesAnswer(submitOrderAccept)
    await phone.tap('确定')
    await expect.poll(() => server.heard('submitOrderAccept')).toHaveLength(1)
    await phone.tap('提交验收单')
    await phone.tap('确定')
    await phone.sees('提交成功')
    await phone.isAt('pages/page/suborder/list/acceptanceData')
    await phone.sees('修改电子验收单')

    await phone.tap('完成任务')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('请客户使用微信扫码评价')

    const office = await another()
    await office.logIn('00')
    await office.tap('服务单')
    await office.tap(new RegExp(networkName))
    await office.tap('任务清单')
    await office.sees(/共2项，已提交2项/)
    const [bill, photos] = await acceptanceOf(server, orderCode)
    expect([bill!.fileUrls!.length, photos!.fileUrls!.length]).toEqual([2, 1])
  },
  180,
)
