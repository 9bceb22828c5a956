import type { AppraisalCounts, AppraisalRow } from '@/api/records/appraisal'

export interface FilterTab {
  name: string
  /** The state to filter by; "" for all. */
  value: string
  /** The number next to the name; "" while it is loading. */
  text: string | number
}

export const tabsOf = (counts?: AppraisalCounts): FilterTab[] => [
  { name: '全部', value: '', text: counts ? `${counts.goodRate}好评` : '' },
  { name: '好评', value: '10', text: counts?.goodCount ?? '' },
  { name: '中评', value: '20', text: counts?.midCount ?? '' },
  { name: '差评', value: '30', text: counts?.badCount ?? '' },
]

const PROJECT = 300

/** The scores that a row shows. A project has one score for everything, and is shown with its name. */
export function partsOf({
  appraiseType,
  synthesizeSatisfy = 0,
  itemList = [],
  networkName,
  orderCode,
}: AppraisalRow) {
  return Number(appraiseType) === PROJECT
    ? { about: `项目：${networkName}`, items: [{ name: '评分', value: synthesizeSatisfy }] }
    : { about: `单号：${orderCode}`, items: itemList }
}

/** Numbers above 20 are rounded down to their first digit: 156 becomes "100+". */
export const roughly = (count: number): string =>
  count > 20 ? `${String(count)[0]!.padEnd(String(count).length, '0')}+` : String(count)
