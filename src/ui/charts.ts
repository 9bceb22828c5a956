import { BarChart, RadarChart, type BarSeriesOption, type RadarSeriesOption } from 'echarts/charts'
import {
  GridComponent,
  RadarComponent,
  type GridComponentOption,
  type RadarComponentOption,
} from 'echarts/components'
import { init, use, type ComposeOption } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

/** What draws for `Chart`, which loads it when its page is there. Only the kinds that pages use: add yours. */
use([BarChart, RadarChart, GridComponent, RadarComponent, SVGRenderer])

export type ChartOption = ComposeOption<
  BarSeriesOption | RadarSeriesOption | GridComponentOption | RadarComponentOption
>
export const begin = (place: HTMLElement) => init(place, undefined, { renderer: 'svg' })
