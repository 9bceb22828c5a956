import { readFileSync } from 'node:fs'
import { join } from 'node:path'

const source = join(import.meta.dirname, '../../src/platform/offline/sw.js')

/** Files that the PDF reader fetches only for some documents: character maps, fonts and colour profiles. */
const SELDOM = /\.(bcmap|pfb|ttf|icc)$/
/** Code for showing documents. It is cached last: without a signal documents matter least. */
const DOCUMENTS = /(^|\/)(pdf|openjpeg|jbig2|qcms|quickjs|xlsx|(Pdf|Word|Sheet|Slide|Old|Text)Pages)/i
/** Code that camera, scanner and storage need: WebAssembly modules and workers. */
const TOOLS = /\.wasm$|[.-]?worker/i

/**
 * Writes the service worker `sw.js`, which caches the app on the phone: first the pages, then camera and scanner,
 * then documents.
 */
export const worker = {
  name: 'keeps-itself',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      if (!files['index.html']) return
      const names = Object.keys(files).filter((name) => name.startsWith('assets/') && !SELDOM.test(name))
      const isLater = (name) => DOCUMENTS.test(name.slice('assets/'.length))
      const needed = names.filter((name) => !isLater(name))
      const inOrder = [
        ...needed.filter((name) => !TOOLS.test(name)),
        ...needed.filter((name) => TOOLS.test(name)),
      ]
      const paths = (some) => some.map((name) => `/${name}`)
      const code = readFileSync(source, 'utf8')
        .replace(`page = ''`, () => `page = ${JSON.stringify(files['index.html'].source)}`)
        .replace(`{ needed: [], later: [] }`, () =>
          JSON.stringify({ needed: paths(inOrder), later: paths(names.filter(isLater)) }),
        )
      // The import map stands in the page itself.
      delete files['importmap.json']
      this.emitFile({ type: 'asset', fileName: 'sw.js', source: code })
    },
  },
}
