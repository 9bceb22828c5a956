import { DAY, HOUR } from '../../../src/lib/time'
import { WORK } from '../../../src/api/records/states'
import { engineerServiceProcess } from '../../../src/api/workorders'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on } from '../../on'
import { holdsAccount } from '../accounts/security'
import { visits } from '../attendance/records'
import { siteOf } from '../orders/model'
import { administers, isMember, orderOf, workOrders } from './model'
import { isAdministrator } from '../../who'

const day = (time: number) => date(time, 'yyyy-MM-dd')

/**
 * The user's history with the app, computed from his work orders and visits. Administrators get that of all their
 * people.
 */
on(engineerServiceProcess, ({ user, role }) => {
  const his = workOrders.filter((work) => administers(orderOf(work), user, role) || isMember(work, user.id))
  const led = new Set(isAdministrator(user, role) ? his.map(({ workOrderCode }) => workOrderCode) : [])
  const stays = visits
    .filter(({ userId, workOrderCode }) => userId === user.id || led.has(workOrderCode))
    .sort((a, b) => a.in.time - b.in.time)
  const done = his
    .filter((one) => one.workStatus === WORK.done)
    .sort((a, b) => (a.completeTime ?? a.createTime) - (b.completeTime ?? b.createTime))
  const first = Math.min(
    ...[user.createTime, stays[0]?.in.time, done[0]?.createTime].map((time) => time || now()),
  )
  const hours = stays.reduce((sum, { in: came, out }) => sum + ((out?.time ?? came.time) - came.time), 0)
  const nodes = [{ title: '加入维途', text: user.supplierName || '开始使用维途', time: day(first) }]
  const [earliest] = stays
  const visited = earliest && workOrders.find((one) => one.workOrderCode === earliest.workOrderCode)
  // Old visits are deleted, but orders aren't. So the earliest visit may be later than the first finished order, and
  // then it wasn't the first.
  if (visited && earliest.in.time <= (done[0]?.completeTime ?? Infinity))
    nodes.push({
      title: led.size ? '您的工程师第一次到场签到' : '第一次到场签到',
      text: siteOf(orderOf(visited)).networkName,
      time: day(earliest.in.time),
    })
  for (const count of [1, 10, 50, 100, 500, 1000]) {
    const one = done[count - 1]
    if (!one) break
    nodes.push({
      title: `${led.size ? '您的团队' : ''}完成第${count === 1 ? '一' : ` ${count} `}个工单`,
      text: siteOf(orderOf(one)).networkName,
      time: day(one.completeTime ?? one.createTime),
    })
  }
  return {
    joinTime: day(first),
    ofTeam: led.size > 0,
    joinDays: Math.floor((now() - first) / DAY) + 1,
    orderNum: done.length,
    siteNum: new Set(done.map((one) => orderOf(one).networkNo)).size,
    workHours: Math.round(hours / HOUR),
    nodes: nodes.sort((a, b) => a.time.localeCompare(b.time)),
  }
})

// A user with open work orders can't delete his account, since nobody else could finish them.
holdsAccount.push((user) => {
  const open = workOrders.filter((one) => one.operatorId === user.id && one.workStatus === WORK.open).length
  return open ? `您还有${open}个未完成的工单，完成或改派后才能注销账号` : undefined
})
