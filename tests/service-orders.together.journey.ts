/*
 * Runs two journeys in which a phone user and a second account, working straight through the API
 * with `ask`, edit the same record. The phone opens its form and changes one field, the other
 * account then saves different values, and only after that does the phone save. That order gives
 * the phone an outdated form, and the result has to keep the edits of both.
 */
import { expect } from 'vitest'
import { orderProjectDetail } from '../src/api/orders'
import { addTempAttend, updateTemp } from '../src/api/people'
import { subOrderModify } from '../src/api/workorders'
import { asker } from './atWork'
import { journey } from './journey'

journey('two administrators change one work order: neither undoes the other', async ({ phone, server }) => {
  const site = '松涛图书馆改派厅'
  const { orderCode } = await server.order(site)
  // Somebody else works on a computer.
  const { ask } = await asker(server, '13900000002')
  // Asks the server again on each call, so `before` keeps the state at the start while a later
  // call shows what is stored after both edits.
  const work = async () => (await ask(orderProjectDetail, { orderCode })).workOrderList![0]!
  const before = await work()
  // Sends a whole task, not a difference: what `more` doesn't name goes out as it stood in
  // `before`, with `attends` under the name `attendList`. `more` is spread last so that it wins
  // over the usual time.
  const change = (more: object) => {
    const { workStatus: _, ...task } = before
    const given = { ...task, needVisitTime: null, attendList: before.attends, workDes: '更换录像机' }
    return ask(subOrderModify, {
      ...given,
      actualVisitTime: Date.parse('2027-03-04T18:00:00+08:00'),
      ...more,
    })
  }
  await change({})

  await phone.logIn('00')
  await phone.tap('服务单')
  await phone.tap(site)
  await phone.tap('服务工单')
  await phone.tap('更多操作')
  await phone.tap('修改任务')
  await phone.type('工单任务描述', '带上备用电源')
  // He takes a helper off and moves the time.
  await change({
    actualVisitTime: Date.parse('2027-03-05T18:00:00+08:00'),
    attendList: before.attends.slice(1),
  })

  await phone.tap('确认修改')
  await phone.isAt('pages/page/suborder/serviceManagement/serviceManagementDetails')
  await phone.sees('带上备用电源')
  const { workDes, actualVisitTime, attends } = await work()
  // The text comes from the phone, the time and the missing helper from the other save. The time
  // goes out as milliseconds and comes back as text in the +08:00 zone.
  expect([workDes, actualVisitTime, attends.length]).toEqual([
    '带上备用电源',
    '2027-03-05 18:00:00',
    before.attends.length - 1,
  ])
})

journey('two people correct one temporary engineer: both corrections hold', async ({ phone, server }) => {
  const site = '松涛图书馆分馆'
  await server.order(site)
  const { ask } = await asker(server, '13900000002')
  const given = { personStatus: 0, source: '0', roleCode: '' }
  const first = { ...given, name: '贺小川', phone: '13911114444', idCard: '320500199203150006' }
  const id = await ask(addTempAttend, { ...first, orderCode: '' })
  const correct = (more: object) => ask(updateTemp, { ...first, idCard: '', id, engineerId: id, ...more })

  await phone.logIn('00')
  await phone.tap('服务单')
  await phone.tap(site)
  await phone.tap('服务工单')
  await phone.tap('更多操作')
  await phone.tap('修改任务')
  await phone.tap('+ 添加协助人')
  const row = phone.page.locator('li', { hasText: '贺小川' })
  await row.getByRole('button', { name: '编辑' }).tap()
  await phone.tap('我已阅读并同意')
  await phone.type('中文姓名', '贺晓川')
  await correct({ phone: '13911115555' })
  await phone.tap('保存')
  await phone.isAt('pages/page/suborder/serviceManagement/helop')
  const now = phone.page.locator('li', { hasText: '贺晓川' })
  // The row is found by the name the phone saved and must show the number the colleague saved, so
  // one check covers both.
  await expect.poll(() => now.textContent()).toContain('13911115555')

  // Both have corrected his name: the user reads so before his own holds.
  await now.getByRole('button', { name: '编辑' }).tap()
  await phone.tap('我已阅读并同意')
  await phone.type('中文姓名', '贺小钏')
  // The new number has to be repeated here, since `first` would otherwise put 13911114444 back.
  await correct({ name: '何晓川', phone: '13911115555' })
  await phone.tap('保存')
  await phone.sees('请核对后再保存。中文姓名：同事改为“何晓川”')
  await phone.tap('知道了')
  await phone.tap('保存')
  await phone.sees('贺小钏')
})
