import { createHash } from 'node:crypto'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'

const limit = 100

/**
 * Makes the browser compile the scripts of the start and of first pages eagerly, on another thread, instead of each
 * function when it is first called.
 */
export const compileAtOnce = {
  name: 'compile-at-once',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      const soon = Object.values(files).filter(({ type, name }) => type === 'chunk' && /^first\b/.test(name))
      for (const chunk of new Set([...startOf(files), ...soon]))
        chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
    },
  },
}

const NAME = /[\w.-]+\.(js|css)\b/g

/** Fails the build when the scripts that every start loads grow above their size limit. */
export const slimStart = {
  name: 'slim-start',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      const chunks = startOf(files)
      const size = chunks.reduce((sum, { code }) => sum + gzipSync(code).length, 0) / 1024
      if (size <= limit) return
      const modules = chunks.flatMap((chunk) => Object.entries(chunk.modules))
      const largest = modules
        .filter(([name]) => name.includes('/src/features/'))
        .sort(([, a], [, b]) => b.renderedLength - a.renderedLength)
        .map(
          ([name, { renderedLength }]) =>
            `  ${renderedLength} ${name.replace(/.*\/src\//, 'src/').replace(/\?.*/, '')}`,
        )
      this.error(
        `The start brings ${size.toFixed(0)} KB of compressed script, at most ${limit} are allowed. Everything that a ` +
          `boot.ts imports comes with it; what can wait is loaded there by import(). The largest of the features:\n` +
          largest.slice(0, 12).join('\n'),
      )
    },
  },
}

/** The scripts that `index.html` itself loads. */
function startOf(files) {
  const chunks = Object.values(files).filter(({ type }) => type === 'chunk')
  const names = new Set(chunks.filter((one) => one.isEntry).flatMap((one) => [one.fileName, ...one.imports]))
  return chunks.filter(({ fileName }) => names.has(fileName))
}

/**
 * Fails the build when chunks import each other in a circle: modules would then run before what they import is there,
 * on some phones and not on others.
 */
export const noCircles = {
  name: 'no-circles',
  apply: 'build',
  generateBundle(_, files) {
    const done = new Set()
    const walk = (name, way) => {
      if (way.includes(name))
        this.error(
          `These files of the build wait for each other: ${[...way, name].join(' → ')}. See "groups" in vite.config.ts.`,
        )
      if (done.has(name)) return
      for (const next of files[name]?.imports ?? []) walk(next, [...way, name])
      done.add(name)
    }
    Object.keys(files).forEach((name) => walk(name, []))
  },
}

/** The features whose first pages are for reading. The others are for work. */
const READING = ['community', 'courses']
/** A new phone begins with the guide, which waits for nothing that only other pages need. */
const NEW = 'login'
/** Nobody begins with these pages, but engineers open them next, one after the other. */
const NEXT = {
  'work-orders/pages/WorkOrderTab.vue': 'orders',
  'work-orders/pages/WorkOrderDetail.vue': 'order',
}

/**
 * Groups the modules of the pages with which the app may begin into chunks (code splitting): one for each feature, and
 * three for what belongs to no feature, or to several: `first` for all pages, `first-reading` and `first-working` for
 * one sort of them. So no start waits for code that only other pages need: a first page stands after 300 ms, else after
 * 500. The guide has `first-kit`, which belongs to no feature. What only the pages opened next need is `orders` or
 * `order`, and `kit-orders` or `kit-order` where it belongs to no feature. `pages` comes from `findFirstPages`.
 */
export function firstPages(pages) {
  const features = join(import.meta.dirname, '../../src/features')
  let names
  const nameAll = (build) => {
    const users = new Map()
    for (const { feature, page, roots } of Object.values(pages)) {
      const user = NEXT[page] ?? feature
      const seen = new Set()
      const walk = (id) => {
        if (seen.has(id) || id.includes('/lucide/')) return
        seen.add(id)
        const { importedIds = [], code } = build.getModuleInfo(id) ?? {}
        for (const next of importedIds) if (!isHall(next)) walk(next)
        for (const hall of importedIds.filter(isHall)) {
          seen.add(hall)
          for (const next of build.getModuleInfo(hall).importedIds)
            if (new RegExp(`\\b${nameIn(next)}\\b`).test(code)) walk(next)
        }
      }
      for (const root of roots) walk(join(features, root))
      for (const id of seen) users.set(id, [...(users.get(id) ?? []), user])
    }
    const nameFor = (id, users) => {
      const isOurs = id.startsWith(features)
      if (users.includes(NEW)) return isOurs ? `first-${NEW}` : 'first-kit'
      const next = Object.values(NEXT).find((name) => users.includes(name))
      const by = users.filter((user) => !Object.values(NEXT).includes(user))
      if (!by.length) return isOurs ? next : `kit-${next}`
      if (by.length === 1 && isOurs) return `first-${by[0]}`
      const reading = by.filter((feature) => READING.includes(feature)).length
      if (next && reading === by.length) return 'first-lists'
      return reading ? (reading < by.length ? 'first' : 'first-reading') : 'first-working'
    }
    return new Map([...users].map(([id, by]) => [id, nameFor(id, by)]))
  }
  const nameOf = (id, build) => (names ??= nameAll(build)).get(id)
  const only = (fits) => ({
    name: (id, build) => {
      const name = nameOf(id, build)
      return name && fits.test(name) ? name : undefined
    },
  })
  // A chunk also takes what its modules import, unless an earlier one has it.
  const order = ['first-kit', 'first', 'first-lists', 'first-reading', 'first-working', 'first-.*']
  return [...order, 'kit-orders', 'orders', 'kit-order', 'order'].map((name) => only(new RegExp(`^${name}$`)))
}

/**
 * Whether a module only re-exports others (a barrel file): the kit's index, or all endpoints of a server module.
 * Importing from it brings only the names that are used.
 */
const isHall = (id) => /\/(vant\/es\/index\.mjs|src\/api\/\w+\.ts)$/.test(id)

/** `…?only=getUser` is getUser, `…/action-sheet/index.mjs` is ActionSheet. */
const nameIn = (id) =>
  /\?only=(\w+)/.exec(id)?.[1] ??
  /([\w-]+)\/[\w-]+\.\w+$/.exec(id)?.[1].replaceAll(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase())

/**
 * Preloads the chunks of the last start's first page: `index.html` gets their addresses and fetches them beside the
 * app's own scripts, instead of after them.
 */
export const firstFiles = (pages) => ({
  name: 'first-files',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle }) {
      const mark = 'const first = {}'
      if (!html.includes(mark)) return
      const chunks = Object.values(bundle).filter(({ type }) => type === 'chunk')
      const start = new Set(startOf(bundle).map(({ fileName }) => fileName))
      const filesOf = (page) => {
        const found = new Set()
        const walk = (name) => {
          if (start.has(name) || found.has(name)) return
          found.add(name)
          bundle[name].imports.forEach(walk)
          bundle[name].viteMetadata.importedCss.forEach((style) => found.add(style))
        }
        walk(
          chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith(`/src/features/${page}`)))
            .fileName,
        )
        return [...found].map((name) => `/${name}`)
      }
      const files = Object.entries(pages).map(([address, { page }]) => [address, filesOf(page)])
      return html.replace(mark, `const first = ${JSON.stringify(Object.fromEntries(files))}`)
    },
  },
})

/**
 * Shortens the import map, which each start reads before it can run a script. Most of its entries are files that only
 * one other file imports: there they stand under their full names, and the importing file gets a new name when they
 * change.
 */
export const shortMap = {
  name: 'short-map',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      const page = files['index.html']
      if (!page) return
      const [whole, text] = /<script type="importmap">(.*?)<\/script>/s.exec(page.source)
      const { imports } = JSON.parse(text)
      page.source = page.source.replace(whole, '')
      const chunks = Object.values(files).filter(({ type }) => type === 'chunk')
      const names = new Map(chunks.map((one) => [one, new Set(one.code.match(NAME))]))
      const namers = new Map()
      for (const name of [...names.values()].flatMap((some) => [...some]))
        namers.set(name, (namers.get(name) ?? 0) + 1)
      // Chunks of every start keep their names when only something that they import lazily changes, so that they stay
      // cached.
      const start = startOf(files)
      const list = chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith('/src/app/pages.ts')))
      for (const one of new Set([list, ...chunks.filter((chunk) => !start.includes(chunk))])) {
        const key = Object.keys(imports).find((name) => imports[name] === `/${one.fileName}`)
        const own = [...names.get(one)].filter((name) => imports[`/assets/${name}`] && namers.get(name) === 1)
        if (!key || !own.length) continue
        const full = new Map(own.map((name) => [name, imports[`/assets/${name}`].replace('/assets/', '')]))
        for (const name of own) delete imports[`/assets/${name}`]
        const code = one.code.replaceAll(NAME, (name) => full.get(name) ?? name)
        const mark = createHash('sha256').update(code).digest('base64url').slice(0, 8)
        const fileName = one.fileName.replace(/[\w-]{8}\.js$/, `${mark}.js`)
        imports[key] = `/${fileName}`
        page.source = page.source.replaceAll(one.fileName, fileName)
        delete files[one.fileName]
        this.emitFile({ type: 'asset', fileName, source: code })
      }
      // The app's own files are asked for before the last script of the head runs. Older browsers take no map any more
      // once that has begun, and styles would hold the script up.
      const scripts = page.source.match(/<script type="module".*?<\/script>|<link rel="modulepreload".*?>/g)
      const sheets = page.source.match(/<link rel="stylesheet".*?>/g)
      const rest = [...scripts, ...sheets].reduce((html, tag) => html.replace(tag, ''), page.source)
      const at = rest.lastIndexOf('<script>')
      const map = `<script type="importmap">${JSON.stringify({ imports })}</script>`
      // The start's styles stand in the page. Their links tell later files that need them, too, that they are there.
      const styles = sheets.map((link) => {
        const { source } = files[/href="\/(.*?)"/.exec(link)[1]]
        return `<style>${source}</style>${link.replace('crossorigin', 'disabled')}`
      })
      page.source = rest.slice(0, at) + [map, ...scripts, ...styles, ''].join('\n    ') + rest.slice(at)
    },
  },
}
