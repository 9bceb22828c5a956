/** The quality rating of a provider for one month. */
import { getSupplierQualityGrade } from '../../../src/api/money'
import type { QualityItem } from '../../../src/api/records/appraisal'
import { plus } from '../../../src/lib/decimal'
import { date } from '../../../src/lib/date'
import { on, refuse } from '../../on'
import type { User } from '../../who'
import { appraisals, goodRate, mean, overall } from '../appraisals/model'
import { boardOf } from '../finance/board'
import { fines } from '../orders/fines'
import { providerOf } from './points'

const PERCENT = { visits: '1', appointments: '2', checks: '3', praise: '4' }
const SCORE = '5'
const COUNT = '6'

/**
 * The share of the weight that was reached, to two decimals: 95.5 percent of 20 gives 19.1.
 */
const part = (percent: number, weight: number) => Math.round(percent * weight) / 100

function itemsOf(user: User, month: string): QualityItem[] {
  const asked = { createTimeStart: month, createTimeEnd: month, groupType: 1 }
  const board = boardOf(user, asked as never)
  const rated = appraisals.filter(
    (one) => one.supplierId === user.supplierId && date(one.time, 'yyyy-MM') === month,
  )
  // Counts fines of every kind but `order`, so breaches of the site rules count along with
  // complaints.
  const complaints = fines.filter(
    (one) =>
      one.supplierId === user.supplierId && one.kind !== 'order' && date(one.time, 'yyyy-MM') === month,
  ).length
  // Gives a list of one item or none, to be spread into the rating. An empty value means there is
  // no figure, and leaving the item out differs from rating it 0. `parseFloat` also accepts a
  // number followed by a percent sign.
  const percent = (qualityName: string, value: string | number, qualityType: string, weight: number) =>
    value === ''
      ? []
      : [
          {
            qualityName,
            qualityValue: parseFloat(`${value}`),
            qualityType,
            grade: part(parseFloat(`${value}`), weight),
          },
        ]
  const items = [
    ...percent('上门及时率', board.timelyVisitRate, PERCENT.visits, 20),
    ...percent('预约及时率', board.timelyAppointmentRate, PERCENT.appointments, 20),
    ...percent('质检通过率', board.qualityPassRate, PERCENT.checks, 20),
    ...(rated.length ? percent('客户好评率', goodRate(rated), PERCENT.praise, 15) : []),
  ]
  const satisfaction = mean(rated.map(overall))
  // Multiplying by 20 turns the mean into a percentage: 4.5 becomes 90, which gives 13.5 of 15.
  if (rated.length)
    items.push({
      qualityName: '服务满意度',
      qualityValue: satisfaction,
      qualityType: SCORE,
      grade: part(satisfaction * 20, 15),
    })
  // There was no work in that month.
  if (!items.length) return []
  // Starts at 10 and loses 2.5 for each: three leave 2.5, and from four on it stays 0. Added after
  // the check above, so that fines alone don't make a month count as rated.
  const grade = Math.max(0, plus(10, -2.5 * complaints))
  return [...items, { qualityName: '违规与投诉（次）', qualityValue: complaints, qualityType: COUNT, grade }]
}

on(getSupplierQualityGrade, (call) => {
  providerOf(call)
  // The request has a slash, but `itemsOf` compares months with a hyphen, so 2027/05 is passed on
  // as 2027-05.
  const [, year, month] = /^(\d{4})\/(\d{2})$/.exec(String(call.data.time)) ?? refuse('请选择月份')
  return itemsOf(call.user, `${year}-${month}`)
})
