/** PostCSS plugin for the unit `rpx`: the screen is 750 rpx wide. `inVw` converts a value into `vw`. */
export function rpx(inVw) {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (declaration.value.includes('rpx')) declaration.value = inVw(declaration.value)
    },
  }
}
rpx.postcss = true
