import { existsSync, readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

// `npm run pages` lists all pages by feature, each with its address, title and file.

const root = join(import.meta.dirname, '..')
const features = join(root, 'src/features')

/** The titles that a page gives itself, in a bar of its own or while it runs: 选择项目 or 选择网点. */
function titlesIn(file) {
  if (!file?.endsWith('.vue')) return []
  const code = readFileSync(join(root, file), 'utf8')
  const given = code.matchAll(/<NavBar[^>]*? :?title="([^"]*)"|setTitle\((.*)\)|const title = (.*)/g)
  return [...given].flatMap((found) =>
    found
      .slice(1)
      .join('')
      .match(/\p{Script=Han}[^'"`$]*/gu),
  )
}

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
  // A tab's page is also found by the word in the tab bar: 我的 is 个人中心.
  const bar = readFileSync(join(root, 'src/session/tabs.ts'), 'utf8')
  const tabs = new Map(
    [...bar.matchAll(/^ {2}(\S+): '(pages\/[^']+)'/gm)].map(([, text, address]) => [address, text]),
  )
  const named = (address, title) =>
    [...new Set([tabs.get(address), title, ...titlesIn(files.get(address))])].filter(Boolean).join(' / ')
  const table = readFileSync(join(root, 'src/app/routes.ts'), 'utf8')
  return [...table.matchAll(/^ {2}'([^']+)': \{[^]*?\btitle: '(.*?)'[^]*?\bfeature: '([^']+)'/gm)].map(
    ([, address, title, feature]) => ({
      address,
      title: named(address, title),
      feature,
      file: files.get(address),
    }),
  )
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const pages = allPages()
  for (const feature of new Set(pages.map((page) => page.feature))) {
    console.log(`\n${feature}`)
    for (const { address, title, file = 'has no file yet' } of pages.filter(
      (page) => page.feature === feature,
    ))
      console.log(`  ${address}  ${title}  ${file}`)
  }
}
