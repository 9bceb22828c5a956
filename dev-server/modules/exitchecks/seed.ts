import { HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who, type User } from '../../who'
import { addSiteNear, type NewOrder } from '../orders/model'
import { beginDay, install, sendOut } from '../workorders/seed'
import { exempt } from './model'

/**
 * Orders on which everything is finished except the exit check, one for each way to leave; the one for the video call
 * is on its first day of work.
 */
seed('exitchecks', ['workorders', 'persons', 'people'], () => {
  const engineer = who('13900000001')!
  const free = who('13900000012')!
  exempt.add({ id: free.id })
  const ways: [networkName: string, person: User, more: Partial<NewOrder>][] = [
    ['阳澄湖服务区东区', engineer, { exitCheck: true }],
    ['金鸡湖月光码头', engineer, { exitCheck: true, exitCheckBy: 'phone' }],
    ['平江路历史街区游客中心（含北入口岗亭）', engineer, { exitCheck: true, exitCheckBy: 'busy' }],
    ['同里古镇停车场', engineer, { leaveVideo: true }],
    ['虎丘婚纱城A座', free, { exitCheck: true }],
  ]
  ways.forEach(([networkName, person, more], index) => {
    const networkNo = `WD7${String(index).padStart(3, '0')}`
    addSiteNear('WD0001', networkNo, networkName)
    const sent = now() - (30 - index) * HOUR
    const given = { ...install(person), ...more, networkNo, checksPhotos: false, safeFactor: '' }
    const work = at(sent, () =>
      sendOut({ ...given, briefing: null, importantExplain: null, height: '' }, person, [], sent + HOUR),
    )
    beginDay(work, person, now() - (5 - index / 2) * HOUR, more.leaveVideo ? 2 : Infinity)
  })
})
