/*
 * Fills in the data of one vehicle, first on a single phone through refusals and a restart up to
 * its device's report, then on three phones at once. In the second journey each phone adds one
 * field, and a lost answer and a conflicting frame number come in between. At the end the first
 * phone must show all three entries.
 */
import { expect } from 'vitest'
import { getAllPointList, toFeedback } from '../src/api/sop'
import { subTaskList } from '../src/api/workorders'
import { asker } from './atWork'
import { journey } from './journey'
import type { Phone } from './phone'
import type { Server } from './server'

/**
 * Finds the vehicle's record by way of the API: the order by keyword, then the vehicle by name
 * within it. Both ask for a page of one, so the first match counts, and no match throws.
 */
async function vehicle(server: Server): Promise<string> {
  const { ask } = await asker(server, '13900000011')
  const asked = { current: 1, pageSize: 1 }
  const { list } = await ask(subTaskList, { ...asked, keyword: '公交三场' })
  const named = { ...asked, taskNo: list[0]!.orderCode, pointName: '挂5521' }
  return (await ask(getAllPointList, named)).list[0]!.id
}

journey(
  'a vehicle is accepted by its frame number, and then its device reports',
  async ({ phone, server }) => {
    await phone.logIn('01')
    await phone.tap('工单')
    await phone.tap('公交三场车辆停保场')
    await phone.tap('继续任务')
    await phone.sees('共计3车辆')
    const card = () => phone.page.locator('article', { hasText: '挂5521' })
    await card().getByRole('button', { name: '基本信息' }).tap()

    await phone.type('车架号', 'LZGJR4V69NX01')
    const choose = async (question: string, answer: string) => {
      // `hasText` also matches a section that merely encloses the question, so the last match in
      // document order is taken.
      await phone.page.locator('section', { hasText: question }).last().getByText('请选择').tap()
      await phone.tap(answer)
      await phone.page.getByRole('dialog', { name: question }).getByRole('button', { name: /^确定/ }).tap()
    }
    await choose('车辆类型', '公交车')
    await choose('已装配件', '7 寸显示屏')
    // What was entered is still there after a restart.
    await phone.page.close()
    await phone.start()
    await phone.tap('工单')
    await phone.tap('公交三场车辆停保场')
    await phone.tap('继续任务')
    await card().getByRole('button', { name: '基本信息' }).tap()
    await phone.sees('7 寸显示屏')
    await phone.tap('确定')
    // The refusals come one after the other: first the question left open, and once that is
    // answered, the frame number with its 13 characters instead of 17.
    await phone.sees('请完成此项')
    await phone.tap('没有')
    await phone.tap('确定')
    await phone.sees('车架号应为17位字母或数字，当前为13位')

    await card().getByRole('button', { name: '基本信息' }).tap()
    await phone.type('车架号', 'LZGJR4V69NX015521')
    await phone.tap('确定')
    await phone.sees('设备状态：请同步设备状态')
    // The device report is played on the server for this very record, so its id is needed first.
    // After `sound: false` the phone has to show 未通过.
    const record = await vehicle(server)
    await server.turn('step', { step: 'deviceReports', record, sound: false })
    await card().getByRole('button', { name: '设备状态' }).tap()
    await phone.sees('未通过')
    await phone.tap('关闭')
    await phone.sees('设备状态：状态有误，请重试')
  },
  90,
)

journey('three engineers fill in one vehicle’s data side by side', async ({ phone: first, another }) => {
  const [second, third] = [await another(), await another()]
  await first.logIn('01')
  await second.logIn('11')
  await second.putOffPhoto()
  await third.logIn('09')
  for (const phone of [first, second, third]) {
    for (const way of ['工单', '公交三场车辆停保场', '任务清单', '现场实施']) await phone.tap(way)
    await phone.page.locator('article', { hasText: '挂5521' }).getByRole('button', { name: '基本信息' }).tap()
    // All three forms are open before anyone types, so none of them starts out with what another
    // has saved.
    await phone.field('车架号').waitFor()
  }
  const choose = async (phone: Phone, question: string, answer: string) => {
    await phone.page.locator('section', { hasText: question }).last().getByText('请选择').tap()
    await phone.tap(answer)
    await phone.page.getByRole('dialog', { name: question }).getByRole('button', { name: /^确定/ }).tap()
  }

  // Two write the same at once.
  await third.type('车架号', 'LZGJR4V69NX015522')
  // The two numbers differ in the last digit only, and this one is saved first. The third phone
  // still holds 5522 when it saves, which brings up the conflict.
  await first.type('车架号', 'LZGJR4V69NX015521')
  await first.tap('保存')
  await first.sees('保存成功')

  // His answer gets lost, and the app ends.
  await choose(second, '车辆类型', '公交车')
  // Has to be set before the tap, or the answer would already be through.
  await second.losesAnswer(toFeedback)
  await second.tap('保存')
  await second.sees('访问失败')

  // The third hears of the other frame number before his goes.
  await choose(third, '已装配件', '7 寸显示屏')
  await third.tap('保存')
  await third.sees('车架号：同事填的是“LZGJR4V69NX015521”')
  await third.tap('知道了')
  await third.seesNot('同事填的是')
  // Once he enters the number his colleague saved, the two agree and the same save goes through.
  await third.type('车架号', 'LZGJR4V69NX015521')
  await third.tap('保存')
  await third.sees('保存成功')

  // The first journey shows 确定 refusing an unfinished form. Here it passes, although this phone
  // entered neither the frame number nor the fitted part.
  await second.tap('没有')
  await second.tap('确定')
  await second.sees('提交成功')
  await first.page.locator('article', { hasText: '挂5521' }).getByRole('button', { name: '基本信息' }).tap()
  for (const answer of ['公交车', '7 寸显示屏']) await first.sees(answer)
  // The frame number sits in an input, whose value is no text on the page, so it is read from the
  // field.
  expect(await first.field('车架号').inputValue()).toBe('LZGJR4V69NX015521')
})
