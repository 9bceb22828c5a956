import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'

const folder = resolve(import.meta.dirname, '../../.cache')

/**
 * The kit's icon font, half of all styles, becomes a file of its own, which a phone fetches when it first draws one of
 * these icons. The kit also names a foreign host for it, which nobody needs.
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
