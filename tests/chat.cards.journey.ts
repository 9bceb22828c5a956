/*
 * Checks cards and messages that lead somewhere else: what a tap on them opens, for whom, and what
 * stays closed. Each journey drives one or two phones that are logged in as different people and
 * sit in the same chat, so that what one sends is read on the other. Cards that no person sends
 * come from the server by `turn('card')`. Menus are opened by a long press made of single mouse
 * steps.
 */
import { expect } from 'vitest'
import { journey } from './journey'

journey(
  'an order picked for a project’s team opens for each as what he works on',
  async ({ phone, another }) => {
    const other = await another()
    await phone.logIn('01')
    await other.logIn('00')
    for (const one of [phone, other]) await one.openChat('锦澜便利第三批门店施工')

    await phone.tap('更多')
    await phone.tap('服务单')
    // Matches texts that are a code from end to end, so a sentence with a code in it doesn't
    // count.
    const codes = () => phone.page.getByText(/^FW\d+$/).filter({ visible: true })
    // Waits until the list is filled, as `nth(3)` needs at least four entries.
    await expect.poll(() => codes().count()).toBeGreaterThan(5)
    const code = (await codes().nth(3).textContent())!
    await phone.type('支持服务单单号搜索', code)
    await phone.page.keyboard.press('Enter')
    // The search must leave the one order, or the tap on send could go out with another.
    await expect.poll(() => codes().count()).toBe(1)
    await phone.tap('发送')
    await phone.isAt('pages/page/im/pages/chat/index')

    // The same card leads the two to different pages: the one who received it to the management
    // details, the one who sent it to the service details.
    await other.tap(code)
    await other.isAt('pages/page/suborder/serviceManagement/serviceManagementDetails')
    await phone.page
      .locator('.scroller')
      .last()
      .tap({ position: { x: 5, y: 5 } })
    await phone.tap(code)
    await phone.isAt('pages/page/suborder/list/serviceDetails')
  },
  120,
)

journey('cards of the server: a consultation is rated once, a note opens with its files', async (its) => {
  const { phone, server } = its
  await phone.logIn('01')
  await server.turn('card', { from: 'im900001', to: 'im01', card: '服务评价' })
  await server.turn('card', { from: 'im900001', to: 'im01', card: '笔记' })
  await phone.openChat('韩江雪')
  await phone.sees(/^澜图$/)
  await phone.tap('一般')
  await phone.sees('评价成功！')
  // After the reload the rating can't come from the page's memory any more; it has to be restored.
  await phone.reload()
  const answer = (name: string) => phone.page.getByRole('button', { name, exact: true }).last()
  // Polled, because the rating may arrive after the card is drawn. The answer not chosen is
  // disabled, while the chosen one stays enabled.
  await expect.poll(() => answer('满意').isDisabled()).toBe(true)
  expect(await answer('一般').isDisabled()).toBe(false)
  await phone.tap('一般')
  // The chosen answer could be tapped again, yet the server must have heard of one rating, not
  // two.
  expect(await server.heard('dutyConsultEvaluate')).toHaveLength(1)

  await phone.tap('查看详情')
  await phone.sees(/5 米人字梯/)
  await phone.tap(/^借用登记表/)
  await phone.isAt('pages/common/fileView')
})

journey('a refused file stays closed in a quote, too', async ({ phone, another }) => {
  const other = await another()
  await phone.logIn('01')
  await other.logIn('00')
  await phone.openChat('沈慕白')
  await other.openChat('陆远航')
  const file = other.page.locator('[data-bubble]').filter({ hasText: '防区密码表（内部资料）' })
  const scroller = other.page.locator('.message-list .scroller')
  await expect
    .poll(async () => {
      // Each try scrolls 600 pixels up and then counts, so older messages come in until the file
      // is among them.
      await scroller.evaluate((list) => void (list.scrollTop -= 600))
      return file.count()
    })
    .toBe(1)
  // A trial tap does all the waiting of a real one but doesn't tap: the bubble is in view, at rest
  // and uncovered, so the box measured next is still right when the mouse goes there.
  await file.tap({ trial: true })
  const { x, y } = (await file.boundingBox())!
  await other.page.mouse.move(x + 30, y + 20)
  await other.page.mouse.down()
  // The press has to last for the menu to open; a short one would count as a tap on the file.
  await other.page.waitForTimeout(700)
  await other.page.mouse.up()
  await other.page.getByRole('menuitem', { name: '引用' }).tap()
  await other.type('消息', '这份先不要外传')
  await other.tap('发送')

  await phone.sees('这份先不要外传')
  // The quote carries the file's name, and tapping it must be refused just as the file itself is,
  // without leaving the chat.
  await phone.tap(/\[文件\] 防区密码表/)
  await phone.sees(/暂无查看权限，请\s*联系系统管理员处理/)
  await phone.isAt('pages/page/im/pages/chat/index')
})

journey('messages chosen together go on as one record, which opens with what it holds', async ({ phone }) => {
  await phone.logIn('01')
  await phone.openChat('沈慕白')
  const said = phone.page.locator('[data-bubble]').filter({ hasText: '大勇跟我去' }).last()
  await said.tap({ trial: true })
  const { x, y } = (await said.boundingBox())!
  await phone.page.mouse.move(x + 30, y + 20)
  await phone.page.mouse.down()
  // The finger is lifted when the menu is there, not after a fixed time, so a slow page doesn't
  // turn the press into a tap.
  await phone.page.getByRole('menuitem', { name: '多选' }).waitFor()
  await phone.page.mouse.up()
  await phone.tap('多选')
  // The pressed message isn't tapped again: it is part of the selection already, and this adds the
  // second one.
  await phone.page.locator('label').filter({ hasText: '安全绳和反光背心' }).tap()
  await phone.tap('转发')
  await phone.tap('合并转发')
  await phone.isAt('pages/page/im/pages/chat/forwardMessage')
  await phone.tap('韩江雪')
  await phone.tap(/^确定/)
  await phone.tap('发送')
  await phone.sees('转发成功')
  await phone.back()
  await phone.tap('韩江雪')
  await phone.tap('陆远航和沈慕白的聊天记录')
  await phone.isAt('pages/page/im/pages/chat/chatHistoryView')
  // Both texts must be readable in the record, which shows that it took along the pressed message
  // as well as the added one.
  await phone.sees('大勇跟我去，他有登高证。')
  await phone.sees(/安全绳和反光背心/)
})
