/** The widest that a phone is, in px. In a wider window the app keeps this width (see App.vue). */
const WIDEST = 500

/** Lets styles speak in `rpx`, of which the screen is 750 wide, and turns them into `vw`. */
export function rpx() {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (!declaration.value.includes('rpx')) return
      declaration.value = declaration.value.replace(/(-?[\d.]+)rpx\b/g, (_, size) => inWindow(+size))
    },
  }
}
rpx.postcss = true

const round = (size) => +size.toFixed(4)
const inWindow = (size) =>
  size ? `${size < 0 ? 'max' : 'min'}(${round(size / 7.5)}vw,${round((size * WIDEST) / 750)}px)` : '0px'
