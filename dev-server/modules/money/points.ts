/** The points of providers, and their weekly reports. */
import {
  getDeduction,
  getIntegralDetail,
  getIntegralList,
  getIntegralRules,
  getRankList,
  getReportList,
} from '../../../src/api/money'
import { date } from '../../../src/lib/date'
import { DAY, WEEK } from '../../../src/lib/time'
import { now } from '../../clock'
import { on, page, refuse, type Call } from '../../on'
import { seed, makerSteps } from '../../scenarios'
import { collection, newId } from '../../store'
import { leadsProvider, users } from '../../who'
import { tell } from '../notices/messages'
import { providers } from '../people/record'
import { conduct, conductOf, RULES, type Conduct, type Deed } from './conduct'

const step = makerSteps('钱包与积分')

/** The user's own provider, if he is its administrator, whichever provider the request names. */
export function providerOf({ user, role }: Pick<Call, 'user' | 'role'>): string {
  if (!leadsProvider(user, role)) refuse('仅服务商管理员可以查看')
  return user.supplierId
}

/**
 * Records hold only the deed, and its points are looked up on each reading. Changing a rule
 * therefore also changes the reports already published.
 */
const changeOf = ({ deed }: Conduct) => RULES[deed].points
const sumOf = (all: Conduct[]) => all.reduce((sum, one) => sum + changeOf(one), 0)
const rewards = (all: Conduct[]) => all.filter((one) => changeOf(one) > 0)
const deductions = (all: Conduct[]) => all.filter((one) => changeOf(one) < 0)

on(getIntegralList, (call) => {
  const all = conductOf(providerOf(call))
  // Both ends are inclusive. An undefined bound becomes NaN, which no time compares with, so
  // nothing is found.
  const { integralModificationStartTime: from, integralModificationEndTime: to } = call.data
  const found = all.filter(({ time }) => time >= Number(from) && time <= Number(to))
  const { list, total } = page(found, call.data)
  // `accumulatePoint` covers all of the provider's records, whereas `total` counts only those in
  // the requested period.
  return {
    accumulatePoint: sumOf(all),
    total,
    supplierIntegralRecordMobileDTOS: list.map((one) => ({
      bizRelationName: one.place,
      changePoint: changeOf(one),
      actionName: RULES[one.deed].action,
      relationNumber: one.orderCode,
      creationTime: one.time,
      relatedPerson: one.person,
    })),
  }
})

const ruleOf = (deed: Deed) => ({ actionName: RULES[deed].action, actionDesc: RULES[deed].about })
/**
 * Keeps the order of `RULES`, two rewards and then five deductions. The seed below picks deeds by
 * their position here, so reordering the rules changes its data.
 */
const DEEDS = Object.keys(RULES) as Deed[]
on(getIntegralRules, () => ({
  reward: DEEDS.filter((deed) => RULES[deed].points > 0).map(ruleOf),
  deduction: DEEDS.filter((deed) => RULES[deed].points < 0).map(ruleOf),
}))

// ---- Weekly reports ----

/** A published week. The content is computed for each provider from what he did in that week. */
interface Report {
  id: string
  num: number
  /** Monday, at the start of the day. */
  start: number
}
const reports = collection<Report>('weeklyReports')

/**
 * The last millisecond of Sunday. Moving the date by seven days, instead of adding a fixed length,
 * keeps the end at midnight when the clocks change within the week.
 */
const endOf = ({ start }: Report) => new Date(start).setDate(new Date(start).getDate() + 7) - 1
const within = (all: Conduct[], report: Report) =>
  all.filter(({ time }) => time >= report.start && time <= endOf(report))
/**
 * Has no lower bound, so it gives the running total as it stood at the end of that week.
 */
const until = (all: Conduct[], report: Report) => all.filter(({ time }) => time <= endOf(report))

on(getReportList, (call) => {
  const all = conductOf(providerOf(call))
  return reports
    .all()
    .sort((a, b) => b.num - a.num)
    .map((report) => ({
      id: report.id,
      reportNum: report.num,
      startTime: report.start,
      endTime: endOf(report),
      changePoint: sumOf(within(all, report)),
      accumulatePoint: sumOf(until(all, report)),
    }))
})

const reportAt = (id: unknown) => reports.get(String(id)) ?? refuse('周报不存在')

/** Grouped by rule, the highest sums first. */
function byRule(all: Conduct[]) {
  // Deeds that didn't occur are dropped, so each remaining group has a first record to take the
  // name from.
  const found = DEEDS.map((deed) => all.filter((one) => one.deed === deed)).filter(({ length }) => length)
  return found
    .map((some) => ({ actionName: RULES[some[0]!.deed].action, changePoint: sumOf(some) }))
    .sort((a, b) => Math.abs(b.changePoint) - Math.abs(a.changePoint))
}

on(getIntegralDetail, (call) => {
  const all = conductOf(providerOf(call))
  const report = reportAt(call.data.id)
  const week = within(all, report)
  return {
    branchName: call.user.supplierName,
    changePoint: sumOf(week),
    integralPoint: sumOf(until(all, report)),
    rewardIntegral: sumOf(rewards(week)),
    deductionIntegral: sumOf(deductions(week)),
    recordDetailMap: { reward: byRule(rewards(week)), deduction: byRule(deductions(week)) },
  }
})

on(getDeduction, (call) => {
  const week = deductions(within(conductOf(providerOf(call)), reportAt(call.data.id)))
  // A deed that occurred several times in the week is explained once.
  return [...new Set(week.map(({ deed }) => deed))].map(ruleOf)
})

const TOP = 5
on(getRankList, (call) => {
  // Called only to refuse users who aren't administrators; the ranking itself doesn't depend on
  // their provider.
  providerOf(call)
  const report = reportAt(call.data.id)
  // Takes the records of all providers, unlike the other reports.
  const week = within(conduct.all(), report)
  // `points` counts only the records passed in, so a provider can stand in both rankings, while
  // `integral` is his whole total up to that week. Absolute values put the heaviest deductions
  // first.
  const rank = (some: Conduct[]) =>
    [...new Set(some.map(({ supplierId }) => supplierId))]
      .map((supplierId) => ({
        serviceName: nameOf(supplierId),
        points: sumOf(some.filter((one) => one.supplierId === supplierId)),
        integral: sumOf(until(conductOf(supplierId), report)),
      }))
      .sort((a, b) => Math.abs(b.points) - Math.abs(a.points))
      .slice(0, TOP)
  return {
    reward: rank(rewards(week)).map(({ points: reward, ...one }) => ({ ...one, reward })),
    deduction: rank(deductions(week)).map(({ points: deductiuon, ...one }) => ({ ...one, deductiuon })),
  }
})

// ---- Publishing ----

const day = (time: number) => date(time, 'yyyy/MM/dd')

function mondayOf(time: number): number {
  const monday = new Date(time)
  // Days since Monday: a Wednesday is 3 and goes back 2, a Sunday is 0 and goes back 6, so it
  // belongs to the week that is ending.
  monday.setDate(monday.getDate() - ((monday.getDay() + 6) % 7))
  return monday.setHours(0, 0, 0, 0)
}

/** The next week to publish. The current one can be published before its end. */
function due(): Report | undefined {
  const last = reports.all().at(-1)
  // Weeks follow each other without a gap, since one millisecond after the last end is the next
  // Monday. With no report yet, it starts with the week before the current one.
  const start = last ? endOf(last) + 1 : mondayOf(now() - WEEK)
  // Nothing is due once the current week is out, until the next Monday begins. The id stays empty
  // because `publish` stores only the number and the start.
  return start <= now() ? { id: '', num: (last?.num ?? 0) + 1, start } : undefined
}

function publish({ num, start }: Report): void {
  const report = reports.add({ num, start } as Report)
  const [startTime, endTime] = [day(start), day(endOf(report))]
  // Only administrators with a password are told.
  for (const { id } of users.filter((one) => !!one.password && leadsProvider(one)))
    tell(id, {
      title: '积分周报',
      content: `第${num}期积分周报（${startTime}~${endTime}）已发布，请查看本周积分变动。`,
      push: { noticeType: 2, id: report.id, startTime, endTime },
    })
}

step('publishReport', {
  title: '发布积分周报',
  records: () => {
    const next = due()
    return next
      ? [{ id: String(next.num), title: `第${next.num}期 ${day(next.start)}~${day(endOf(next))}` }]
      : []
  },
  // Works out the week again instead of using the chosen record, as there is at most one to
  // choose.
  run: () => publish(due()!),
})

/** Other providers, only for the ranking. */
const RIVALS = [
  '南京启明弱电工程',
  '无锡梁溪安防科技',
  '常州恒远智能设备服务',
  '南通江海机电安装',
  '上海嘉定众联网络技术服务有限公司',
  '嘉兴秀洲数字工程',
]
const rivalId = (index: number) => `8002000${index + 1}`
/**
 * An id that is neither a registered provider nor a rival is shown as it is.
 */
const nameOf = (supplierId: string): string =>
  providers.get(supplierId)?.supplierName ??
  RIVALS.find((_, index) => rivalId(index) === supplierId) ??
  supplierId

const WEEKS = 14

seed('weeklyReports', ['settlements', 'provider'], () => {
  // Fourteen weeks back from this Monday, so the last seeded week is the one just ended and the
  // current week is left for the step to publish.
  const first = mondayOf(now()) - WEEKS * WEEK
  // Some accepted orders were returned once before.
  conduct
    .filter(({ deed, time }) => deed === 'onTime' && time > first)
    .forEach((one, index) => {
      // Picks the third of every seven orders. The copy needs its own id, and lies a day before
      // the acceptance it preceded.
      if (index % 7 === 2) conduct.add({ ...one, id: newId(), deed: 'returned', time: one.time - DAY })
    })
  for (let week = 0; week < WEEKS; week++) {
    // Adding weeks of fixed length can miss midnight by an hour when the clocks change. Going one
    // day further and then back to Monday puts the start right.
    const start = mondayOf(first + week * WEEK + WEEK / 7)
    for (let index = 0; index < RIVALS.length; index++)
      for (let count = 0; count < 3 + ((week + index * 5) % 6); count++) {
        // When the first sum divides by 4, one of the five deductions is taken, otherwise a
        // reward. In week 0 the first rival gets `returned` for count 0, `done` for 1 and `onTime`
        // for 2.
        const deed = DEEDS[(count * 3 + week + index) % 4 ? count % 2 : 2 + ((week + index) % 5)]!
        // With at most eight deeds, the last one lies eight twelfths into the week, so none slips
        // into the next report.
        const time = start + (count + 1) * (WEEK / 12)
        conduct.add({
          deed,
          time,
          supplierId: rivalId(index),
          orderCode: '',
          place: '',
          person: '',
        } as Conduct)
      }
    // Has to go in order of weeks, because `due` continues from the report added last.
    publish({ id: '', num: week + 1, start })
  }
})
