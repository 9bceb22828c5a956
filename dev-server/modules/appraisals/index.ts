/*
 * Answers the app's requests about ratings, for a provider as a whole and for a single engineer.
 * Each handler first gets the ratings that the user may read from ofProvider() or ofEngineer(),
 * then narrows them with chosen() or condenses them into averages, counts or rows. The access
 * check sits in those two functions, so a new handler should start from them too. Importing this
 * module also registers the customer's page and the seed.
 */
import { WORK } from '../../../src/api/records/states'
import type { AppraisalCounts, AppraisalRow } from '../../../src/api/records/appraisal'
import {
  asEngineerList,
  engineerAppraiseCount,
  engineerAppraisePage,
  engineerRadorData,
  supplierAppraiseCount,
  supplierAppraisePage,
  supplierBarData,
} from '../../../src/api/appraisals'
import { date } from '../../../src/lib/date'
import { GRADES } from '../../../src/lib/grades'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import type { User } from '../../who'
import { isMember, workOrders } from '../workorders/model'
import { isAdministrator } from '../../who'
import { rightsAt } from '../money/rights'
import {
  appraisals,
  averages,
  chosen,
  goodRate,
  KEYS,
  mean,
  overall,
  SCORES,
  stateOf,
  type Appraisal,
} from './model'
import './customer'
import './seed'

/** Administrators read the ratings of their people, engineers only their own. */
function ofProvider(user: User): Appraisal[] {
  if (!isAdministrator(user)) refuse('仅服务商管理员可以查看服务评价')
  return newestFirst(appraisals.filter((one) => one.supplierId === user.supplierId))
}
function ofEngineer(user: User, engineerId: unknown): Appraisal[] {
  const id = String(engineerId)
  // The user's own id needs no administrator. Any other id, also a missing one, goes through
  // ofProvider(), which refuses everybody else and limits administrators to their own provider's
  // ratings.
  const all = id === user.id ? appraisals.filter((one) => one.engineerId === id) : ofProvider(user)
  return newestFirst(all.filter((one) => one.engineerId === id))
}
/**
 * Sorts in place, so it is given the result of a filter. It can be used in the functions above
 * because they run only after the module has loaded.
 */
const newestFirst = (all: Appraisal[]) => all.sort((a, b) => b.time - a.time)

const countsOf = (all: Appraisal[]): AppraisalCounts => {
  const count = (state: string) => all.filter((one) => stateOf(one) === state).length
  return {
    goodRate: `${goodRate(all)}%`,
    goodCount: count('10'),
    midCount: count('20'),
    badCount: count('30'),
  }
}

function rowOf(one: Appraisal): AppraisalRow {
  const { id, engineerName, time, workOrderCode, networkName, orderCode, scores, words, tags } = one
  // Without a work order the rating covers a whole project: the row then has only the overall
  // score, while a work order's row lists every criterion.
  const isProject = !workOrderCode
  return {
    id,
    engineerName,
    networkName,
    orderCode,
    appraiseTime: date(time),
    appraiseType: isProject ? 300 : 100,
    ...(isProject
      ? { synthesizeSatisfy: overall(one) }
      : { itemList: KEYS.map((key) => ({ name: SCORES[key], value: scores[key] })) }),
    appraiseContent: words,
    ...(tags.length && { appraiseTag: tags.join(';') }),
  }
}

on(supplierBarData, ({ user }) => {
  const all = ofProvider(user)
  return { ...averages(all), avg: mean(all.map(overall)), appraiseStatTime: date(now(), 'yyyy-MM-dd') }
})
// The counts use the same filter as the page below. If only bad ratings are asked for, the good
// count and the good rate are therefore 0.
on(supplierAppraiseCount, ({ data, user }) => countsOf(chosen(ofProvider(user), data)))
on(supplierAppraisePage, ({ data, user }) => page(chosen(ofProvider(user), data).map(rowOf), data))

on(engineerAppraiseCount, ({ data, user }) => countsOf(chosen(ofEngineer(user, data.engineerId), data)))
on(engineerAppraisePage, ({ data, user }) =>
  page(chosen(ofEngineer(user, data.engineerId), data).map(rowOf), data),
)

on(engineerRadorData, ({ data, user }) => {
  const all = ofEngineer(user, data.engineerId || user.id)
  const avg = mean(all.map(overall))
  // Spreads averages from 3 upwards over five grades of 0.4 each: 4.0 gives floor(2.5) = 2 and so
  // level 7, 4.7 gives level 9. The limits keep 5.0 at level 9 and put an engineer without
  // ratings, whose average is 0, at level 5.
  const grade = Math.max(0, Math.min(4, Math.floor((avg - 3) * 2.5)))
  return {
    ...averages(all),
    avg,
    appraiseCount: all.length,
    engineer: { levelId: 5 + grade, levelName: GRADES[5 + grade]!.name },
    equityItemList: rightsAt('1', 5 + grade),
  }
})

/** The number of finished work orders in which the engineer took part, as on his own page. */
const finished = (engineerId: string): number =>
  workOrders.filter((one) => one.workStatus === WORK.done && isMember(one, engineerId)).length

on(asEngineerList, ({ data, user }) => {
  const rated = ofProvider(user)
  // The list has only engineers with at least one rating, so all[0] exists. As the ratings are
  // sorted, it is the newest one and supplies the latest name. The number of finished orders also
  // includes unrated ones.
  const rows = [...new Set(rated.map(({ engineerId }) => engineerId))].map((engineerId) => {
    const all = rated.filter((one) => one.engineerId === engineerId)
    return {
      engineerId,
      engineerName: all[0]!.engineerName,
      finCount: finished(engineerId),
      goodAppraiseCount: all.filter((one) => stateOf(one) === '10').length,
      goodRate: goodRate(all),
      avg: mean(all.map(overall)),
    }
  })
  return page(
    rows.sort((a, b) => b.avg - a.avg),
    data,
  )
})
