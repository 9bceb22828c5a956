import { existsSync, readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

// `npm run pages` lists the app's pages by feature: address, title and file.

const root = join(import.meta.dirname, '..')
const features = join(root, 'src/features')

/** Reads the route table and answers each page with its file. */
export function allPages() {
  const files = new Map()
  for (const name of readdirSync(features))
    // Pages that are part of the start stand in boot.ts.
    for (const table of ['pages.ts', 'boot.ts'].map((one) => join(features, name, one))) {
      if (!existsSync(table)) continue
      const text = readFileSync(table, 'utf8')
      for (const [, address, page, after] of text.matchAll(
        /[ {]'(pages\/[^']+)':\s+((\w*)[^]*?)(?=[ {]'pages\/|$)/g,
      )) {
        const imported = new RegExp(`import ${after} from '\\./(pages/[^']+)'`).exec(text)
        const file = imported ?? /'\.\/(pages\/[^']+)'/.exec(page)
        files.set(address, `src/features/${name}/${file?.[1] ?? ''}`)
      }
    }
  const table = readFileSync(join(root, 'src/app/routes.ts'), 'utf8')
  return [...table.matchAll(/^ {2}'([^']+)': \{[^]*?\btitle: '(.*?)'[^]*?\bfeature: '([^']+)'/gm)].map(
    ([, address, title, feature]) => ({ address, title, feature, file: files.get(address) }),
  )
}

const count = (pages) => `${pages.filter(({ file }) => file).length} of ${pages.length}`

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const pages = allPages()
  for (const feature of new Set(pages.map((page) => page.feature))) {
    const own = pages.filter((page) => page.feature === feature)
    console.log(`\n${feature}  ${count(own)}`)
    for (const { address, title, file } of own)
      console.log(
        `  ${file ? '✓' : '·'} ${address}  ${title}${file ? `  ${file.replace('src/features/', '')}` : ''}`,
      )
  }
  console.log(`\n${count(pages)} built`)
}
