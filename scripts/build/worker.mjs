import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'

const source = join(import.meta.dirname, '../../src/platform/offline/sw.js')

/** Files that the PDF reader fetches only for some documents: character maps, fonts and colour profiles. */
const SELDOM = /\.(bcmap|pfb|ttf|icc)$/
/** Code for showing documents. It is cached last: without a signal documents matter least. */
const DOCUMENTS = /(^|\/)(pdf|openjpeg|jbig2|qcms|quickjs|xlsx|(Pdf|Word|Sheet|Slide|Old|Text)Pages)/i
const TEXT = /\.(js|css|svg)$/
/** The camera's workers, and icons: no script imports these. */
const SITE_TOOLS = /(photo|shrink|writer|marks)\.worker|kit-icons|\.svg$/

/** What an engineer needs at a site, the first thing first. */
const SITE = [
  /\/src\/features\/(login|workbench|notices)\//,
  /\/src\/features\/(work-orders|order)\//,
  /\/src\/features\/(attendance|sop|sop-steps|photos|watermark|consent|media)\//,
  /\/src\/features\/site-logs\//,
  // What other features add to an order's page.
  /\/src\/features\/[\w-]+\/(tasks|boot)\.ts$/,
  /\/src\/(app|session|ui|lib)\//,
  /\/src\/platform\/(?!calls|database|scanner|vod|webview)/,
]
const START = 0
const REST = SITE.length + 1
const LAST = REST + 1

/** So much comes at once, in bytes before it is compressed: on a bad line it takes less than a second. */
const PACK = 60_000
/** Larger files come in pieces of this size. */
const PIECE = 100_000

/** What a file is for, by its name without the hash: its place in this order. */
const ranks = new Map()
const plain = (name) => name.replace(/-[\w-]{8}(?=\.\w+$)/, '')

/** Finds out what a site needs, while the build still knows what each file holds. */
export const siteFirst = {
  name: 'site-first',
  apply: 'build',
  generateBundle(_, files) {
    const chunks = Object.values(files).filter(({ type }) => type === 'chunk')
    function walk(name, rank) {
      if (ranks.has(plain(name))) return
      ranks.set(plain(name), rank)
      const { imports = [], viteMetadata } = files[name] ?? {}
      for (const next of [...imports, ...(viteMetadata?.importedCss ?? [])]) walk(next, rank)
    }
    for (const { isEntry, fileName } of chunks) if (isEntry) walk(fileName, START)
    for (const [index, room] of SITE.entries())
      for (const { moduleIds, fileName, code } of chunks)
        // Charts and the like are only loaded where somebody looks at them.
        if (code.length < PIECE && moduleIds.some((id) => room.test(id))) walk(fileName, index + 1)
  },
}

/**
 * Writes the service worker `sw.js`, which caches the app on the phone: first what a site needs, then the rest, then
 * documents. Small files travel together and large ones in pieces, since on a bad line each request costs a second,
 * and nobody is to wait behind one that takes ten.
 */
export const worker = {
  name: 'keeps-itself',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      if (!files['index.html']) return
      const emit = (end, source) => {
        const hash = createHash('sha256').update(source).digest('base64url').slice(0, 8)
        const fileName = `assets/pack-${hash}.${end}`
        this.emitFile({ type: 'asset', fileName, source })
        return `/${fileName}`
      }
      const contentOf = (name) => files[name].code ?? files[name].source

      /** Packs these files as the worker is to fetch them. */
      function pack(names) {
        const groups = []
        let open = []
        let size = 0
        const close = () => {
          if (open.length)
            groups.push({
              pack: emit('json', JSON.stringify(Object.fromEntries(open))),
              names: open.map(([name]) => name),
            })
          open = []
          size = 0
        }
        for (const name of names) {
          const content = contentOf(name)
          if (content.length > PIECE || !TEXT.test(name)) {
            const bytes = Buffer.from(content)
            const parts = []
            for (let at = 0; at < bytes.length; at += PIECE) parts.push(bytes.subarray(at, at + PIECE))
            groups.push({
              names: [`/${name}`],
              ...(parts.length > 1 && { parts: parts.map((part) => emit('bin', part)) }),
            })
            continue
          }
          if (size + content.length > PACK) close()
          open.push([`/${name}`, Buffer.from(content).toString()])
          size += content.length
        }
        close()
        return groups
      }

      const rank = (name) =>
        DOCUMENTS.test(name.slice('assets/'.length))
          ? LAST
          : (ranks.get(plain(name)) ?? (SITE_TOOLS.test(name) ? REST - 1 : REST))
      const names = Object.keys(files)
        .filter((name) => name.startsWith('assets/') && !SELDOM.test(name))
        .toSorted((one, other) => rank(one) - rank(other))
      const ranked = (from, to) => names.filter((name) => rank(name) >= from && rank(name) < to)
      const packed = {
        // The phone has loaded these already.
        site: [{ names: ranked(START, 1).map((name) => `/${name}`) }, ...pack(ranked(1, REST))],
        rest: pack(ranked(REST, LAST)),
        documents: pack(ranked(LAST, Infinity)),
      }
      const code = readFileSync(source, 'utf8')
        .replace(`page = ''`, () => `page = ${JSON.stringify(files['index.html'].source)}`)
        .replace(`{ site: [], rest: [], documents: [] }`, () => JSON.stringify(packed))
      // The import map stands in the page itself.
      delete files['importmap.json']
      this.emitFile({ type: 'asset', fileName: 'sw.js', source: code })
    },
  },
}
