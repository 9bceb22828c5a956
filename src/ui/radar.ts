import type { ChartOption } from './charts'

/** A name of four signs is too long beside its neighbours in a chart. */
export const inTwoRows = (name: string): string => name.replace(/^(..)(..)$/, '$1\n$2')

/** For `Chart`: several ratings from 0 to 5 as one shape. */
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
