import { readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import { parseSync } from 'oxc-parser'

const features = join(import.meta.dirname, '../../src/features')
const read = (file) => readFileSync(join(features, file), 'utf8')
const imports = /\bimport\('(?:\.|@\/features\/(\w[\w-]*))([^']*)'\)/g

/**
 * Finds the pages with which the app may begin, as the `boot.ts` files name them. Answers by address the feature and
 * the modules that such a page needs for its first paint, its own first. Pages that are part of the start itself are
 * left out.
 */
export function findFirstPages() {
  const found = {}
  for (const feature of readdirSync(features)) {
    let text
    try {
      text = read(`${feature}/boot.ts`)
    } catch {
      continue
    }
    for (const [address, value] of pagesIn(text)) {
      const roots = [...value.matchAll(imports)].flatMap(([, door, path]) =>
        door ? [`${door}/index.ts`, ...lentBy(door, value)] : `${feature}${path}`,
      )
      const page = roots.find((root) => root.startsWith(`${feature}/pages/`))
      if (page) found[address] = { feature, page, roots }
    }
  }
  return found
}

/** The entries of `pages` in the object that a `boot.ts` exports. */
function pagesIn(text) {
  const { body } = parseSync('boot.ts', text).program
  let boot = body.find(({ type }) => type === 'ExportDefaultDeclaration')?.declaration
  while (boot?.expression) boot = boot.expression
  const pages = boot?.properties?.find(({ key }) => key?.name === 'pages')
  return (pages?.value.properties ?? []).map(({ key, value }) => [
    key.value,
    text.slice(value.start, value.end),
  ])
}

/** The lazy components of another feature that the page prefetches: `ContentCard.fetch()`. */
function lentBy(door, value) {
  const lent = read(`${door}/index.ts`)
  return [...value.matchAll(/\b(\w+)\.fetch\(\)/g)].map(
    ([, part]) => door + new RegExp(`\\b${part} = \\w+\\(\\(\\) => import\\('\\.([^']+)'\\)`).exec(lent)[1],
  )
}
