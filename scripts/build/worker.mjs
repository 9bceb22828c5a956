import { readFileSync } from 'node:fs'
import { join } from 'node:path'

const source = join(import.meta.dirname, '../../src/platform/offline/sw.js')

/** The PDF reader fetches its tables of signs when a document wants one. */
const SELDOM = /\.(bcmap|pfb|ttf|icc)$/
/** Where there is no signal, documents are the first that one does without. */
const DOCUMENTS = /(^|\/)(pdf|openjpeg|jbig2|qcms|quickjs|xlsx|(Pdf|Word|Sheet|Slide|Old|Text)Pages)/i
/** What camera, scanner and storage work with. */
const TOOLS = /\.wasm$|[.-]?worker/i

/** Writes `sw.js`, which keeps the app on the phone: pages come first, then camera and scanner, then documents. */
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
      // It stands in the page.
      delete files['importmap.json']
      this.emitFile({ type: 'asset', fileName: 'sw.js', source: code })
    },
  },
}
