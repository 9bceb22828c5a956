/** `line-clamp: 2` shows so many lines of a text, then "…": browsers still want several declarations for it. */
export const clamp = () => ({
  postcssPlugin: 'line-clamp',
  Declaration(declaration) {
    if (declaration.prop !== 'line-clamp') return
    const lines = declaration.value
    const widened =
      lines === '1'
        ? { overflow: 'hidden', 'text-overflow': 'ellipsis', 'white-space': 'nowrap' }
        : {
            display: '-webkit-box',
            overflow: 'hidden',
            '-webkit-box-orient': 'vertical',
            '-webkit-line-clamp': lines,
          }
    for (const [prop, value] of Object.entries(widened)) declaration.cloneBefore({ prop, value })
    declaration.remove()
  },
})
clamp.postcss = true
