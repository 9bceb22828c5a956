/*
 * Plays the acceptance of an order through the app's pages, from an empty bill to signatures,
 * submission and the end of the order. Each journey gets an order of its own from `atWork` and
 * opens its acceptance by taps. Changes from elsewhere come from a second phone, or straight to
 * the server through `asker` and `server.turn`, while the first page stays open and has to cope
 * with them. The steps build on one another: the bill is filled in before it is viewed, and the
 * engineer signs before the customer.
 */
import { expect } from 'vitest'
import { getSubmitBefore, getUploadInfo, submitOrderAccept, updatePdf } from '../src/api/acceptance'
import { projectOrderFeedback } from '../src/api/changes'
import type { AcceptanceData, BillSection } from '../src/api/records/acceptance'
import { serviceTaskEdit } from '../src/api/goods'
import { asker, atWork, prove } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

/** The acceptance of an order, from its page on the phone of its engineer. */
async function openAcceptance(phone: Phone, networkName: string) {
  await phone.tap('工单')
  // As a pattern, the name also matches within a longer text; characters with a meaning in
  // patterns would need escaping.
  await phone.tap(new RegExp(networkName))
  await phone.tap('任务清单')
  await phone.tap(/^验收资料/)
  await phone.isAt('pages/page/suborder/list/acceptanceData')
}

async function choosePhoto(phone: Phone, add: string, files = ['tests/photo.jpg']) {
  // The wait begins before the taps, since a chooser that opens before anyone listens would be
  // missed.
  const chooser = phone.page.waitForEvent('filechooser')
  await phone.tap(add)
  await phone.tap('从手机相册选择')
  const agree = phone.find('同意')
  // The consent may or may not be asked for, so whichever comes first decides: the chooser itself,
  // or the button that leads to it. A failure here is swallowed, because the next line waits for
  // the chooser anyway and reports it if none came.
  await Promise.race([chooser, agree.waitFor().then(() => agree.tap())]).catch(() => {})
  await (await chooser).setFiles(files)
}

/**
 * Answers every question of the kinds named below, however many products the bill has, and adds a
 * photo wherever one is missing.
 */
async function fillBill(phone: Phone) {
  // `all()` takes what is there at once and doesn't wait; without this line the loops could run
  // over an empty form and fill in nothing.
  await phone.field('序列号').waitFor()
  const { page } = phone
  for (const field of await page.getByLabel('序列号').all()) await field.fill('LT2740018')
  for (const [role, name] of [
    ['radio', '正常'],
    ['radio', '已清理'],
    ['checkbox', '设备操作方法'],
  ] as const)
    for (const choice of await page.getByRole(role, { name }).all()) await choice.tap()
  // The places are counted once, beforehand. One that has got its photo no longer reads "0/9", so
  // each round is left with one place fewer.
  for (let left = await page.getByText('0/9', { exact: true }).count(); left; left--)
    await choosePhoto(phone, '0/9')
  await phone.seesNot('0/9')
}

/**
 * Asks the server itself, with a login of its own, so that the tests compare what is stored and
 * not what a page shows.
 */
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
    // Chromium can't open the first one, as Chrome on Android phones.
    await choosePhoto(phone, '0/50', ['tests/photo.heic', 'tests/photo.jpg'])
    await phone.sees('photo.heic打不开')
    await phone.sees('1/50')
    await phone.tap('发起电子验收单')
    await fillBill(phone)

    // The phone clears the app away; what was answered is still there.
    await phone.start()
    await openAcceptance(phone, networkName)
    await phone.sees('1/50')
    await phone.tap('发起电子验收单')
    // The serial number typed in `fillBill`. `inputValue` reads just once, so it is polled until
    // the restored value is in the field.
    await expect.poll(() => phone.field('序列号').inputValue()).toBe('LT2740018')
    await phone.tap('浏览验收单')
    await phone.tap('工程师签名确认')
    await phone.isAt('pages/page/suborder/serviceManagement/electronicsSign')
    // The notice is pushed while the signature is being given, and its title is looked for only
    // after signing.
    await phone.holdsNotices(() =>
      server.turn('push', { account: '13900000001', noticeType: 9, title: '签名时来的通知' }),
    )
    await phone.sign()
    await phone.sees('签名时来的通知')
    await phone.tap('用户签名确认')

    // The network is gone when the customer has signed: he needn't do it again. The page turns with the phone.
    await phone.offline()
    await phone.isAt('pages/page/suborder/serviceManagement/electronicsSign')
    await phone.page.setViewportSize({ width: 780, height: 360 })
    await phone.sign()
    await phone.sees('签名已保存在手机上，还没有上传')
    const signature = phone.page.locator('.signed img')
    // The natural size belongs to the picture and not to its place on the page, so it tells how
    // the signature was drawn. It is 0 by 0 until the picture has loaded, hence the polling.
    const isWide = () => signature.evaluate((one: HTMLImageElement) => one.naturalWidth > one.naturalHeight)
    await expect.poll(isWide).toBe(true)
    // Turned back only after the check above: the signature drawn on the wide screen has to
    // survive this too.
    await phone.page.setViewportSize({ width: 360, height: 780 })
    await phone.offline(false)
    await phone.tap('重新上传')
    await phone.tap('提交验收单')
    await phone.losesAnswer(submitOrderAccept)
    await phone.tap('确定')
    // The request did arrive, though the phone got no answer. The user can't know that and submits
    // again, which must end in success and not in a complaint.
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
    await office.tap(networkName)
    await office.tap('任务清单')
    await office.sees(/共2项，已提交2项/)
    // Relies on the order of the list: the bill first, then the photos. One photo is right, since
    // the HEIC file was turned down.
    const [bill, photos] = await acceptanceOf(server, orderCode)
    expect([bill!.fileUrls!.length, photos!.fileUrls!.length]).toEqual([3, 1])
  },
  180,
)

journey(
  'the customer signs the newest bill, and sees what was corrected since he read it',
  async ({ phone, server }) => {
    const { orderCode, networkName } = await atWork(server, '松涛图书馆更正厅')
    await prove(orderCode, server)
    await phone.logIn('01')
    await openAcceptance(phone, networkName)
    await phone.tap('发起电子验收单')
    await fillBill(phone)
    await phone.tap('浏览验收单')
    await phone.tap('工程师签名确认')
    await phone.isAt('pages/page/suborder/serviceManagement/electronicsSign')
    await phone.sign()
    // Reading the bill before the engineer's signature is in could yield null for it, and the
    // correction below would then write it back empty.
    await phone.find('用户签名确认').waitFor()

    const { ask } = await asker(server, '13900000011')
    const read = () => ask(getSubmitBefore, { orderCode })
    const { content, endUserContact, endUserPhone, engineerSign } = await read()
    const signs = { engineerSign: engineerSign ?? '', userSign: '' }
    // The content is read as a record with `itemList`, but written back below as the bare list.
    const { itemList } = JSON.parse(content) as { itemList: BillSection[] }
    itemList[0]!.values[0]!.serial = 'LT2740019'
    const corrected = { orderCode, endUserContact, endUserPhone, ...signs }
    // The correction goes past the phone, which still shows the bill with the old serial number.
    await ask(updatePdf, { ...corrected, content: JSON.stringify(itemList) })

    await phone.tap('用户签名确认')
    await phone.sees('“LT2740018”改为“LT2740019”')
    await phone.tap('知道了')
    await phone.seesNot('改为')
    await phone.sign()
    await phone.tap('提交验收单')
    await phone.tap('确定')
    await phone.sees('提交成功')
    // Read anew after the submission: the phone's older copy must not have replaced the
    // correction.
    expect((await read()).content).toContain('LT2740019')
  },
)

journey(
  'two people add photos while the template changes: each photo is there once, under its item',
  async ({ phone, another, server }) => {
    const { orderCode, networkName } = await atWork(server, '松涛图书馆双人厅')
    // Both have the acceptance open before either adds a photo, so neither page starts with the
    // other's.
    const office = await another()
    await phone.logIn('01')
    await openAcceptance(phone, networkName)
    await office.logIn('00')
    await office.tap('服务单')
    await office.tap(networkName)
    await office.tap('任务清单')
    await office.tap(/^验收资料/)
    await office.isAt('pages/page/suborder/serviceManagement/acceptance')

    await choosePhoto(phone, '0/50')
    await phone.sees('1/50')
    await choosePhoto(office, '0/50')
    await office.sees('1/50')
    // The template changes between choosing and saving, so both pages save by a list of items that
    // is out of date.
    await server.turn('step', { step: 'changeTemplate', record: orderCode, way: 'add' })
    // Saved at the same time, so that one save could overwrite the other.
    await Promise.all([phone.tap('保存'), office.tap('保存')])
    await Promise.all([phone.sees('保存成功'), office.sees('保存成功')])
    const items = await acceptanceOf(server, orderCode)
    // Two photos under their item and none elsewhere: nothing was lost, doubled or moved to the
    // added item.
    expect(
      items.map(({ feedbackTemplateType, fileUrls }) => [feedbackTemplateType, fileUrls!.length]),
    ).toEqual([
      ['项目验收单', 0],
      ['现场效果照片', 2],
      ['补充照片2', 0],
    ])
  },
)

journey(
  'an absent customer signs by the link, and again once an answer has changed',
  async ({ phone, server }) => {
    const { networkName } = await atWork(server, '松涛图书馆远程厅')
    const context = phone.page.context()
    // Without the permission to read, the test couldn't fetch the copied link from the clipboard.
    await context.grantPermissions(['clipboard-read', 'clipboard-write'])
    await phone.logIn('01')
    await openAcceptance(phone, networkName)
    await phone.tap('发起电子验收单')
    await fillBill(phone)
    await phone.tap('浏览验收单')
    await phone.tap('工程师签名确认')
    await phone.isAt('pages/page/suborder/serviceManagement/electronicsSign')
    await phone.sign()
    await phone.tap(/复制验收单签字链接/)
    await phone.sees('链接已复制')
    const link = await phone.page.evaluate(() => navigator.clipboard.readText())

    const customer = await context.newPage()
    await customer.goto(link)
    await customer.getByRole('img', { name: '第1页' }).waitFor()
    const pad = customer.getByLabel('签名区')
    // The mouse works with coordinates of the visible area, as `boundingBox` gives them, so the
    // pad has to be in view before it is measured.
    await pad.scrollIntoViewIfNeeded()
    const sheet = (await pad.boundingBox())!
    await customer.mouse.move(sheet.x + 60, sheet.y + 60)
    await customer.mouse.down()
    // Intermediate steps make a drawn line of it; a single jump would give the pad just one
    // movement.
    await customer.mouse.move(sheet.x + 160, sheet.y + 120, { steps: 5 })
    await customer.mouse.up()
    await customer.getByRole('button', { name: '提交签名' }).click()
    await customer.getByText('签名已提交').waitFor()

    // The engineer waits for it on the bill.
    await phone.sees('用户已签名')
    await phone.tap('提交验收单')
    await phone.tap('取消')
    server.troubled = true
    // Refused once, the bill stays open and can still be changed.
    await server.turn('fault', { key: 'submitOrderAccept', as: 'refuse', times: 1, text: '系统繁忙' })
    await phone.tap('提交验收单')
    await phone.tap('确定')
    await phone.sees('系统繁忙')
    await phone.back()
    await phone.type('备注', '二层还有一台待补装')
    await phone.tap('浏览验收单')
    // The changed remark has undone the signatures: the engineer is asked for his again.
    await phone.sees('工程师签名确认')
    await customer.reload()
    await customer.getByText('验收单内容已修改').waitFor()
  },
)

journey(
  'what keeps a work order from ending says so, one thing after the other',
  async ({ phone, server }) => {
    const { orderCode, networkName } = await atWork(server, '松涛图书馆提醒厅', {
      problem: { required: true, told: false },
    })
    // Moves this order on from the server's side, without a tap on the phone.
    const step = (name: string, more = {}) => server.turn('step', { step: name, record: orderCode, ...more })
    await step('deliver')
    await prove(orderCode, server)
    await phone.logIn('01')
    await openAcceptance(phone, networkName)
    const end = () => phone.tap('完成任务')

    await end()
    await phone.sees('当前工单需要进行问题反馈，是否进行反馈？')
    await phone.tap('确认')
    await phone.isAt('pages/page/suborder/serviceManagement/feedback')
    // The way back leads over the list of problems, so it takes two steps to return to the
    // acceptance.
    await phone.back()
    await phone.isAt('pages/page/suborder/serviceManagement/problemList')
    await phone.back()
    const visitTime = '2099-01-05 09:30:00'
    const problem = {
      orderCode,
      projectCode: '',
      problemType: '延期完成-货不齐全',
      problemDetails: '缺少电源',
    }
    const colleague = await asker(server, '13900000011')
    // Nothing is reloaded from here on; the open page has to learn by itself what the colleague
    // does.
    await colleague.ask(projectOrderFeedback, { ...problem, visitTime })

    // The maker asks for them while the page is open, which ends nothing until a colleague has told them.
    await step('askQuantities', { required: ['end'] })
    // The pattern covers the whole text, so a longer label that contains these words doesn't
    // count.
    await phone.seesNot(/^完成任务$/)
    const counted = { actualAmount: '3', supplierNote: '', qvxNote: '', unitPrice: '' }
    await colleague.ask(serviceTaskEdit, [{ id: `${orderCode}-1`, ...counted }])
    await phone.sees(/^完成任务$/)

    await server.turn('flag', { order: orderCode, name: 'acceptOnline' })
    await end()
    await phone.sees('该订单需要在线验收，在线验收通过后即可提交工单，请联系项目经理：')
    await phone.tap('我知道了')
    await step('acceptOnline')

    // Products may come later; the order ends without them.
    await end()
    await phone.sees('产品收货待完成，是否去产品登记？')
    // Goes on in spite of the missing products; the question is a reminder, unlike the online
    // acceptance before it.
    await phone.tap('继续提交')
    await phone.tap(/^签退 \d+:\d\d$/)
    await phone.sees('请客户使用微信扫码评价')
  },
)
