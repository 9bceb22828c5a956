/** The maximum width of the app, in px. In a wider window the app keeps this width (see App.vue). */
const WIDEST = 500
const round = (size: number) => +size.toFixed(4)
const inWindow = (size: number) =>
  size ? `${size < 0 ? 'max' : 'min'}(${round(size / 7.5)}vw, ${round((size * WIDEST) / 750)}px)` : '0px'

/**
 * Converts the `rpx` of a style into `vw`: the build does so for all style sheets, the app for styles computed at run
 * time.
 */
export const inVw = (style: string): string =>
  style.replace(/(-?[\d.]+)rpx\b/g, (_, size: string) => inWindow(+size))
