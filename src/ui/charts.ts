/*
 * Prepares ECharts for the app's pages and starts charts in a given element. Registration runs
 * when the module is loaded, so it is done before anyone can call `begin`.
 */
import {
  BarChart,
  LineChart,
  PieChart,
  RadarChart,
  type BarSeriesOption,
  type LineSeriesOption,
  type PieSeriesOption,
  type RadarSeriesOption,
} from 'echarts/charts'
import {
  DataZoomInsideComponent,
  GridComponent,
  LegendComponent,
  RadarComponent,
  TooltipComponent,
  type DataZoomComponentOption,
  type GridComponentOption,
  type LegendComponentOption,
  type RadarComponentOption,
  type TooltipComponentOption,
} from 'echarts/components'
import { init, use, type ComposeOption } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

/** Registers the kinds of chart that pages use, to keep the bundle small. Add a new one here. */
use([BarChart, LineChart, PieChart, RadarChart])
// Includes the SVG renderer, without which `begin` could not draw.
use([DataZoomInsideComponent, GridComponent, LegendComponent, RadarComponent, TooltipComponent, SVGRenderer])

/**
 * A newly registered kind needs its option type here as well.
 */
export type ChartOption = ComposeOption<
  | BarSeriesOption
  | LineSeriesOption
  | PieSeriesOption
  | RadarSeriesOption
  | DataZoomComponentOption
  | GridComponentOption
  | LegendComponentOption
  | RadarComponentOption
  | TooltipComponentOption
>
/**
 * The caller must dispose of the instance when the element goes.
 */
export const begin = (place: HTMLElement) => init(place, undefined, { renderer: 'svg' })
