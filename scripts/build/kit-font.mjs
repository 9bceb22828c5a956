import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'

const folder = resolve(import.meta.dirname, '../../.cache')

/**
 * Moves the icon font of the UI kit out of the style sheet, of which it is half, into a file of its own that is
 * fetched when one of these icons is first drawn. It also removes the kit's fallback address on a foreign host.
 */
export const kitFont = {
  name: 'kit-font',
  apply: 'build',
  enforce: 'pre',
  transform(code, id) {
    if (!id.includes('vant/es/icon/index.css')) return
    const file = join(folder, 'kit-icons.woff2')
    return code.replace(/src:url\(data:font\/woff2;[^,]*,([^)]+)\)[^;}]*/, (_, font) => {
      mkdirSync(folder, { recursive: true })
      writeFileSync(file, Buffer.from(font, 'base64'))
      return `src:url(${relative(dirname(id), file)}) format("woff2")`
    })
  },
}
