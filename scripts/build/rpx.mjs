/** Lets styles speak in `rpx`, of which the screen is 750 wide; `inVw` turns them into `vw`. */
export function rpx(inVw) {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (declaration.value.includes('rpx')) declaration.value = inVw(declaration.value)
    },
  }
}
rpx.postcss = true
