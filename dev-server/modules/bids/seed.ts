/*
 * Fills the store with invitations whose times are relative to the moment of seeding, so their
 * stages come out the same whenever that happens. It runs after the accounts, whose provider it
 * invites.
 */
import { DAY, MINUTE } from '../../../src/lib/time'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { newId } from '../../store'
import { PROVIDERS } from '../accounts/seed'
import { invitations, judge, type Invitation } from './model'

const STREETS = [
  '石路',
  '观前',
  '木渎',
  '斜塘',
  '湖西',
  '独墅湖',
  '浒关',
  '渭塘',
  '相门',
  '盘门',
  '葑门',
  '娄门',
]

/** An invitation in each state, and a year of finished ones. */
seed('bids', ['accounts'], () => {
  // `begin` is an offset from now, negative for the past. `more` is spread last and overrides the
  // defaults.
  const add = (projectName: string, networkName: string, begin: number, more: Partial<Invitation> = {}) =>
    invitations.add({
      id: newId(),
      supplierId: PROVIDERS.a.supplierId,
      projectName,
      networkName,
      begin: now() + begin,
      firstPrice: 68_000,
      budget: 64_000,
      rounds: 2,
      length: 3 * MINUTE,
      rivals: [0.9, 0.93, 0.97],
      prices: {},
      ...more,
    })
  const decided = (how: NonNullable<Invitation['decided']>['how'], daysAgo: number) => ({
    decided: { how, time: now() - daysAgo * DAY },
  })

  add('锦澜便利第四批门店安防施工', '苏州市十二家门店', 2 * DAY, {
    demands: STREETS.map((one) => `${one}店`),
  })
  // The long rounds keep this one and the next in round 1 for over an hour: this one without a
  // price in stage 2, the next with one in stage 3.
  add('震泽古镇游客中心监控扩容', '震泽游客中心', -5 * MINUTE, { length: 90 * MINUTE, firstPrice: 126_000 })
  add('鹿城体育中心周界报警改造', '鹿城体育中心', -20 * MINUTE, {
    length: 120 * MINUTE,
    prices: { 1: 65_500 },
  })
  add('金鸡湖写字楼B座停车场出入口', '金鸡湖写字楼B座', -DAY, { prices: { 1: 66_000, 2: 61_800 } })
  add('云栖里商业广场安防改造二期', '云栖里商业广场', -6 * DAY, {
    prices: { 1: 64_000, 2: 59_900 },
    ...decided('won', 5),
  })
  add('苏州河沿线智慧步道', '苏州河沿线步道（外白渡桥至中山公园段）及沿途公共服务设施', -12 * DAY, {
    prices: { 1: 67_000 },
    ...decided('lost', 11),
  })
  add('独墅湖图书馆门禁', '独墅湖图书馆', -20 * DAY, { prices: { 1: 68_000 }, ...decided('fewBidders', 19) })
  STREETS.forEach((street, index) => {
    // The best rival ends at 61,200. The final prices fall from 62,000 by 150 per street, so the
    // first six lose (the sixth with 61,250) and the last six win, from 61,100 on.
    const prices = { 1: 66_000 - index * 500, 2: 62_000 - index * 150 }
    const begin = -(30 + 25 * index) * DAY
    const one = add(`${street}街道公共照明监控`, `${street}街道`, begin, { prices })
    one.decided = { time: one.begin + 2 * DAY, how: judge(one) }
  })
})
