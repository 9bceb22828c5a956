import type { ChartOption } from './charts'

/** Breaks a label of four characters into two lines, since it is too long beside the others. */
export const inTwoRows = (name: string): string => name.replace(/^(..)(..)$/, '$1\n$2')

/** The options of a radar chart for several ratings from 0 to 5. */
export const radar =
  (ratings: [name: string, value: number][], colour: string, radius = 65) =>
  (token: (name: string) => string): ChartOption => ({
    radar: {
      radius,
      splitNumber: 5,
      axisNameGap: 6,
      indicator: ratings.map(([name]) => ({ name: inTwoRows(name), max: 5, min: 0 })),
      axisName: { color: token('--ink-2'), fontSize: 12, lineHeight: 15 },
      splitArea: { show: false },
      splitLine: { lineStyle: { color: token('--line-strong') } },
      axisLine: { lineStyle: { color: token('--line-strong') } },
    },
    series: [
      {
        type: 'radar',
        data: [{ value: ratings.map(([, value]) => value), name: '评价' }],
        symbol: 'emptyCircle',
        symbolSize: 5,
        color: colour,
        areaStyle: { opacity: 0.35 },
      },
    ],
  })
