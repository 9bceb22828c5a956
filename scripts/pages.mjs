import { existsSync, readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'

// Lists the app's addresses by feature, built (✓) or not, and counts them.

const root = join(import.meta.dirname, '..')
const features = join(root, 'src/features')

const table = readFileSync(join(root, 'src/app/routes.ts'), 'utf8')
/** What only lies over other pages is a part of theirs. */
const subWindows = new Set([...table.matchAll(/\bpage: '([^']+)'/g)].map(([, address]) => address))
const known = [...table.matchAll(/^ {2}'([^']+)': \{[^]*?\btitle: '(.*?)'[^]*?\bfeature: '([^']+)'/gm)]
  .map(([, address, title, feature]) => ({ address, title, feature }))
  .filter(({ address }) => !subWindows.has(address))

const built = new Set()
for (const name of readdirSync(features)) {
  // Those that come with the start stand in boot.ts.
  for (const file of ['pages.ts', 'boot.ts'].map((one) => join(features, name, one)))
    if (existsSync(file))
      for (const [, address] of readFileSync(file, 'utf8').matchAll(/[ {]'(pages\/[^']+)': /g))
        built.add(address)
}

for (const feature of new Set(known.map((page) => page.feature))) {
  const pages = known.filter((page) => page.feature === feature)
  console.log(`\n${feature}  ${count(pages)}`)
  for (const { address, title } of pages)
    console.log(`  ${built.has(address) ? '✓' : '·'} ${address}  ${title}`)
}
console.log(`\n${count(known)} built`)

function count(pages) {
  return `${pages.filter(({ address }) => built.has(address)).length} of ${pages.length}`
}
