import type { Board, Grouping } from '@/api/records/finance'
import { date } from '@/lib/date'
import type { ChartOption } from '@/ui/charts'

const monthsIn = (month: string): number => {
  const [year = 0, number = 0] = month.split('-').map(Number)
  return year * 12 + number
}

/** The last twelve months, including the current one. */
export function lastYear(now: number): [start: string, end: string] {
  const today = new Date(now)
  const first = new Date(today.getFullYear(), today.getMonth() - 11, 1)
  return [date(+first, 'yyyy-MM'), date(now, 'yyyy-MM')]
}

/** Why a range of months isn't allowed; undefined if it is. */
export function refusalOf(start: string, end: string): string | undefined {
  const span = monthsIn(end) - monthsIn(start)
  if (span < 0) return '开始时间不能晚于结束时间'
  return span > 11 ? '时间跨度不能超过12个月' : undefined
}

type Entry = Board['workOrderVOList'][number]

/** The label below a column: "3月" for "3月/2024", "2024年" for "2024", or a person's name. */
export const categoryOf = ({ dateTime, operatorName }: Entry, grouping: Grouping): string => {
  if (grouping === 2) return operatorName
  const [month = '', year] = dateTime.split('/')
  return year === undefined ? `${dateTime}年` : month
}

const RED = 'rgba(239, 43, 58, 0.85)'
const BLUE = 'rgba(91, 143, 249, 0.85)'
const GOLD = '#D4B477'

/**
 * The number of characters that fit below a column, in two lines. The number that distinguishes people of the same name
 * gets a line of its own.
 */
const NAME = 6
export function inTwoLines(name: string): string {
  const half = NAME / 2
  const [, own, digits] = /^(.+) (\d+)$/.exec(name) ?? []
  if (own) return `${own.length > half ? `${own.slice(0, half - 1)}…` : own}\n${digits}`
  if (name.length <= half) return name
  return `${name.slice(0, half)}\n${name.length > NAME ? `${name.slice(half, NAME - 1)}…` : name.slice(half)}`
}

const shortly = (yuan: number): string => (yuan < 10_000 ? String(yuan) : `${yuan / 10_000}万`)

/** The chart of the orders: stacked columns, with a line for the amounts. */
export function ordersChart(list: Entry[], grouping: Grouping): ChartOption {
  const column = { type: 'bar', stack: 'orders', barWidth: 10 } as const
  return {
    legend: { top: 0, textStyle: { fontSize: 12 }, itemWidth: 14, itemGap: 12 },
    tooltip: {
      trigger: 'axis',
      axisPointer: { type: 'shadow', shadowStyle: { color: 'rgba(0, 0, 0, 0.08)' } },
    },
    grid: { top: 44, right: 40, bottom: grouping === 2 ? 40 : 28, left: 32 },
    xAxis: {
      type: 'category',
      data: list.map((entry) => categoryOf(entry, grouping)),
      axisLabel: { fontSize: 11, ...(grouping === 2 && { interval: 0, formatter: inTwoLines }) },
    },
    yAxis: [
      { min: 0, minInterval: 1, axisLabel: { fontSize: 11 } },
      { min: 0, axisLabel: { fontSize: 11, formatter: shortly }, splitLine: { show: false } },
    ],
    series: [
      { ...column, name: '未完成 (单)', data: list.map(({ doingNum }) => doingNum), color: RED },
      { ...column, name: '已完成 (单)', data: list.map(({ doneNum }) => doneNum), color: BLUE },
      {
        type: 'line',
        name: '总金额 (元)',
        yAxisIndex: 1,
        data: list.map(({ dispatchCost }) => dispatchCost),
        color: GOLD,
        lineStyle: { width: 2 },
        symbol: 'circle',
        symbolSize: 8,
      },
    ],
  }
}

/** The kinds of deductions, in the order and colours of the legend. */
export const DEDUCTED = [
  { label: '规范性处罚', field: 'processDeductMoney', colour: '#267EF0' },
  { label: '服务单异常扣款', field: 'exceptionDeductMoney', colour: '#FF9153' },
  { label: '安全/投诉处罚', field: 'complaintDeductionMoney', colour: '#52C41A' },
] as const

export const deductedChart = (board: Board): ChartOption => ({
  color: DEDUCTED.map(({ colour }) => colour),
  series: [
    {
      type: 'pie',
      name: '扣款分布',
      radius: ['62%', '92%'],
      label: { show: false },
      silent: true,
      data: DEDUCTED.map(({ label: name, field }) => ({ name, value: Number(board[field]) || 0 })),
    },
  ],
})

/** Converts a rate to per cent for a progress bar. The server sends "85.5%" or 85.5. */
export function percentOf(rate: string | number | undefined): number {
  const value = Number(String(rate ?? '').replace('%', ''))
  return Number.isNaN(value) ? 0 : Math.min(100, Math.max(0, value))
}

export const scoreColour = (score: number): string =>
  score >= 4 ? '#52C41A' : score >= 3 ? '#267EF0' : score >= 1.1 ? '#FAAD14' : '#EF2B3A'
