/** Lets styles speak in `rpx`, of which the screen is 750 wide, and turns them into `vw`. */
export function rpx() {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (!declaration.value.includes('rpx')) return
      declaration.value = declaration.value.replace(
        /(-?[\d.]+)rpx\b/g,
        (_, size) => `${+(size / 7.5).toFixed(4)}vw`,
      )
    },
  }
}
rpx.postcss = true
