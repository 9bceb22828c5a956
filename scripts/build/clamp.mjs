/** `line-clamp: 2` shows so many lines of a text, then "…": browsers still want four declarations for it. */
export const clamp = () => ({
  postcssPlugin: 'line-clamp',
  Declaration(declaration) {
    if (declaration.prop !== 'line-clamp') return
    declaration.replaceWith(
      { prop: 'display', value: '-webkit-box' },
      { prop: 'overflow', value: 'hidden' },
      { prop: '-webkit-box-orient', value: 'vertical' },
      { prop: '-webkit-line-clamp', value: declaration.value },
    )
  },
})
clamp.postcss = true
