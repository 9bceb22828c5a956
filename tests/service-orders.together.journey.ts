import { expect } from 'vitest'
import { orderProjectDetail } from '../src/api/orders'
import { subOrderModify } from '../src/api/workorders'
import { asker } from './atWork'
import { journey } from './journey'

journey('two administrators change one work order: neither undoes the other', async ({ phone, server }) => {
  const site = '松涛图书馆改派厅'
  const { orderCode } = await server.order(site)
  // Somebody else works on a computer.
  const { ask } = await asker(server, '13900000002')
  const work = async () => (await ask(orderProjectDetail, { orderCode })).workOrderList![0]!
  const before = await work()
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
  expect([workDes, actualVisitTime, attends.length]).toEqual([
    '带上备用电源',
    '2027-03-05 18:00:00',
    before.attends.length - 1,
  ])
})
