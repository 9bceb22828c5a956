/** The grades of providers and engineers, their advantages, and the points for a provider's grade. */
import { equityDetailList, equityList, equityRulesList, supplierRadorData } from '../../../src/api/money'
import { date } from '../../../src/lib/date'
import { GRADES } from '../../../src/lib/grades'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { on, page } from '../../on'
import { seed } from '../../scenarios'
import { collection } from '../../store'
import { PROVIDERS } from '../accounts/seed'
import { appraisals, averages, mean, overall } from '../appraisals/model'
import { conductOf, RULES } from './conduct'
import { providerOf } from './points'
import { rightsAt } from './rights'

/** What a provider has bought with his points. */
interface Exchange {
  id: string
  supplierId: string
  /**
   * Stored as a positive number; `usable` turns it into a deduction.
   */
  points: number
  what: string
  person: string
  time: number
}
const exchanges = collection<Exchange>('pointExchanges')

/** The points at which each grade starts. */
const LEVELS = [0, 300, 1500, 5000]

interface Change {
  time: number
  orderCode: string
  scene: string
  condition: string
  score: number
  person: string
}

const earned = (supplierId: string): Change[] =>
  conductOf(supplierId).map(({ deed, time, orderCode, person }) => {
    // Takes the rule's `grade`, not its `points`, which belong to the weekly reports. Work done on
    // time gives 10 here and 2 there.
    const { scene, condition, grade: score } = RULES[deed]
    return { time, orderCode, scene, condition, score, person }
  })

/** Spending points doesn't lower the grade, so available points are counted separately. */
const usable = (supplierId: string): Change[] => [
  ...earned(supplierId),
  ...exchanges
    .filter((one) => one.supplierId === supplierId)
    .map(({ time, what, points, person }) => ({
      time,
      orderCode: '',
      scene: '权益兑换',
      condition: what,
      score: -points,
      person,
    })),
]

const sumOf = (all: Change[]) => all.reduce((sum, { score }) => sum + score, 0)

on(supplierRadorData, (call) => {
  const supplierId = providerOf(call)
  const rated = appraisals.filter((one) => one.supplierId === supplierId)
  const integralTotal = sumOf(earned(supplierId))
  // The number of thresholds reached is the level: 1600 reaches 0, 300 and 1500, which makes 3. A
  // negative total reaches none, so the lowest level is forced to 1.
  const levelId = Math.max(1, LEVELS.filter((from) => integralTotal >= from).length)
  const year = new Date(now()).getFullYear()
  return {
    ...averages(rated),
    avg: mean(rated.map(overall)),
    supplier: {
      levelId,
      levelName: GRADES[levelId]!.name,
      periodTime: `${year}-12-31`,
      integralTotal,
      integralUse: sumOf(usable(supplierId)),
    },
    equityItemList: rightsAt('0', levelId),
  }
})

on(equityList, ({ data }) => rightsAt(data.equityType, Number(data.levelId)))

/**
 * Days in this form sort as text in the order of time, so they can be compared with the requested
 * bounds directly. Both bounds are inclusive.
 */
const dayOf = (time: number) => date(time, 'yyyy-MM-dd')

on(equityDetailList, (call) => {
  const { integralType, startTime, endTime } = call.data
  const supplierId = providerOf(call)
  // Type 1 lists the available points, with exchanges; other values list what counts for the
  // grade. The same flag decides whether an entry has `orderCode` and `creationTime`, or only
  // `time`.
  const counts = String(integralType) !== '1'
  // An empty bound doesn't filter. Sorting has to come before paging, because `usable` puts the
  // exchanges behind all earned points whatever their time.
  const found = (counts ? earned : usable)(supplierId)
    .filter(({ time }) => !startTime || dayOf(time) >= startTime)
    .filter(({ time }) => !endTime || dayOf(time) <= endTime)
    .sort((a, b) => b.time - a.time)
  const { list, total } = page(found, call.data)
  return {
    total,
    list: list.map(({ time, orderCode, scene, condition, score, person }) => ({
      integralScene: scene,
      integralCondition: condition,
      integralScore: score,
      operateUser: person,
      ...(counts ? { orderCode, creationTime: date(time) } : { time: date(time) }),
    })),
  }
})

// The end of each description, from “，每单” or “，每次” on, names the weekly points and would
// contradict the grade points shown beside it. The score has no sign because the operation's name
// already tells reward from deduction.
on(equityRulesList, () =>
  Object.values(RULES).map(({ scene, condition, grade, about }) => ({
    integralScene: scene,
    integralCondition: condition,
    integralOperateName: grade > 0 ? '奖励' : '扣除',
    score: Math.abs(grade),
    integralDescription: about.replace(/，每[单次].*/, '。'),
  })),
)

// These add up to 620, so this provider's available points start 620 below the total that sets his
// grade.
seed('pointExchanges', ['accounts'], () => {
  const spent: [what: string, points: number, days: number][] = [
    ['高级调试培训名额2个', 300, 160],
    ['工具箱更新补贴', 200, 75],
    ['年度服务商大会参会名额', 120, 21],
  ]
  for (const [what, points, days] of spent)
    exchanges.add({
      what,
      points,
      supplierId: PROVIDERS.a.supplierId,
      person: '沈慕白',
      time: now() - days * DAY,
    } as Exchange)
})
