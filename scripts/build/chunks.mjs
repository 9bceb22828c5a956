import { createHash } from 'node:crypto'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'

const limit = 100

/**
 * Asks the browser to compile the scripts of the start and of first pages beside the page, instead of each function when
 * it is called.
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

/** Everybody waits for the start's scripts at every start, so they may not grow with the pages. */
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

/** The scripts that the page names itself. */
function startOf(files) {
  const chunks = Object.values(files).filter(({ type }) => type === 'chunk')
  const names = new Set(chunks.filter((one) => one.isEntry).flatMap((one) => [one.fileName, ...one.imports]))
  return chunks.filter(({ fileName }) => names.has(fileName))
}

/** Files that wait for each other begin with pieces missing, on some phones and not on others. */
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

/**
 * The files of pages with which the app may begin: what belongs to no feature, or to several of them, comes in the
 * file `first`, the rest in one for each, so that no start waits for what only other pages need. `pages` are those of
 * `findFirstPages`.
 */
export function firstPages(pages) {
  const features = join(import.meta.dirname, '../../src/features')
  let names
  const nameAll = (build) => {
    const found = new Map()
    for (const { feature, roots } of Object.values(pages)) {
      const name = `first-${feature}`
      const seen = new Set()
      const walk = (id) => {
        if (seen.has(id) || id.includes('/lucide/')) return
        seen.add(id)
        const { importedIds = [], code } = build.getModuleInfo(id) ?? {}
        for (const next of importedIds) if (!isHall(next)) walk(next)
        for (const hall of importedIds.filter(isHall))
          for (const next of build.getModuleInfo(hall).importedIds)
            if (new RegExp(`\\b${nameIn(next)}\\b`).test(code)) walk(next)
      }
      for (const root of roots) walk(join(features, root))
      for (const id of seen) found.set(id, found.has(id) || !id.startsWith(features) ? 'first' : name)
    }
    return found
  }
  const nameOf = (id, build) => (names ??= nameAll(build)).get(id)
  // A file also takes what its modules import, unless an earlier one has it.
  return [{ name: (id, build) => (nameOf(id, build) === 'first' ? 'first' : undefined) }, { name: nameOf }]
}

/** Leads to all of the kit, or to all endpoints of a module: who imports it takes only what he names. */
const isHall = (id) => /\/(vant\/es\/index\.mjs|src\/api\/\w+\.ts)$/.test(id)

/** `…?only=getUser` is getUser, `…/action-sheet/index.mjs` is ActionSheet. */
const nameIn = (id) =>
  /\?only=(\w+)/.exec(id)?.[1] ??
  /([\w-]+)\/[\w-]+\.\w+$/.exec(id)?.[1].replaceAll(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase())

/**
 * Tells the page, by their addresses, the files with which the app may begin: it fetches those of the last start
 * beside the app's own, instead of after them.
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
 * Each start reads the map of file names before it can begin. Two thirds of it are files that only the list of all pages
 * names: there they stand under their full names, and the list gets a new name of its own.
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
      const chunks = Object.values(files).filter(({ type }) => type === 'chunk')
      const list = chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith('/src/app/pages.ts')))
      const namesIn = ({ code }) => new Set(code.match(/[\w.-]+\.(js|css)\b/g))
      const elsewhere = new Set(chunks.filter((one) => one !== list).flatMap((one) => [...namesIn(one)]))
      const plain = (address) => address.replace('/assets/', '')
      const settled = new Map()
      for (const name of namesIn(list)) {
        const address = `/assets/${name}`
        if (!imports[address] || elsewhere.has(name)) continue
        settled.set(name, plain(imports[address]))
        delete imports[address]
      }
      const code = list.code.replaceAll(/[\w.-]+\.(js|css)\b/g, (name) => settled.get(name) ?? name)
      const fileName = `assets/pages-${createHash('sha256').update(code).digest('base64url').slice(0, 8)}.js`
      const [key] = Object.entries(imports).find(([, address]) => address === `/${list.fileName}`)
      imports[key] = `/${fileName}`
      delete files[list.fileName]
      this.emitFile({ type: 'asset', fileName, source: code })
      // The app's own files are asked for before the last script of the head runs. Older browsers take no map any more
      // once that has begun, and styles would hold the script up.
      const scripts = page.source.match(/<script type="module".*?<\/script>|<link rel="modulepreload".*?>/g)
      const rest = [whole, ...scripts].reduce((html, tag) => html.replace(tag, ''), page.source)
      const at = rest.lastIndexOf('<script>')
      const map = `<script type="importmap">${JSON.stringify({ imports })}</script>`
      page.source = rest.slice(0, at) + [map, ...scripts, ''].join('\n    ') + rest.slice(at)
    },
  },
}
