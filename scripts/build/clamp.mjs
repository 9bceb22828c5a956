/**
 * Expands `line-clamp: 2` (cut a text with "…" after two lines) into the prefixed declarations that browsers still
 * need.
 */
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
