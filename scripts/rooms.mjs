import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, renameSync, writeFileSync } from 'node:fs'
import { dirname, extname, join, posix, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { parse } from 'vue/compiler-sfc'
import { parseSync } from 'oxc-parser'

// Checks the imports between the rooms of the project (see ARCHITECTURE.md): layers, features and circular imports; and
// that no module reads the phone's storage while it loads.
// What single files may touch of the browser is checked by .oxlintrc.json.

const rooms = ['app', 'features', 'session', 'api', 'ui', 'platform', 'lib']
const htmlHome = 'src/ui/RichText.vue'

/** `src/features/im/chat/x.ts` → room `features`, feature `im`. */
function place(file) {
  const [top, room, feature] = file.split('/')
  if (top !== 'src') return { room: top }
  if (room === 'features') return { room, feature }
  return { room: rooms.includes(room) ? room : 'app' }
}

/** Reads a file's imports, static and lazy, and the elements that its template styles itself. */
function readFile(file, text) {
  if (!file.endsWith('.vue')) return { imports: importsOf(text), early: readsEarly(text) }
  const { script, scriptSetup, template } = parse(text, { sourceMap: false, ignoreEmpty: false }).descriptor
  const imports = [script, scriptSetup]
    .filter(Boolean)
    .flatMap(({ content, loc }) => importsOf(content, loc.start.line - 1))
  const drawn = template?.ast
  if (!drawn) return { imports }
  return { imports, html: lineOf(drawn, setsHtml), popUp: lineOf(drawn, popsUp), root: commonRoot(drawn) }
}

function importsOf(content, before = 0) {
  const found = []
  const { module } = parseSync('x.ts', content)
  const add = ({ start, entries }, request, more) => {
    if (!request) return
    const line = before + content.slice(0, start).split('\n').length
    const from = request.value ?? content.slice(request.start + 1, request.end - 1)
    const types = entries?.length > 0 && entries.every((entry) => entry.isType)
    found.push({ from, line, types, ...more })
  }
  for (const one of module.staticImports) add(one, one.moduleRequest)
  for (const one of module.staticExports) add(one, one.entries.find((e) => e.moduleRequest)?.moduleRequest)
  for (const one of module.dynamicImports) add(one, one.moduleRequest, { lazy: true })
  return found
}

const isFunction = ({ type }) => /Function/.test(type)

/** The line where a module reads the phone's storage while it loads: itself, or by a function of its own. */
function readsEarly(content) {
  if (!/\b(storage|secrets)\.(get|keys)\(/.test(content)) return
  const { body } = parseSync('x.ts', content).program
  /** The module's functions by name. */
  const own = new Map()
  for (const one of body.map((one) => one.declaration ?? one)) {
    if (one.type === 'FunctionDeclaration' && one.id) own.set(one.id.name, one.body)
    for (const { id, init } of one.declarations ?? [])
      if (init && isFunction(init)) own.set(id.name, init.body)
  }
  const seen = new Set()
  const find = (node) => {
    if (!node || typeof node !== 'object') return
    if (Array.isArray(node)) {
      for (const one of node) if (find(one)) return one
      return
    }
    if (isFunction(node)) return
    if (node.type === 'CallExpression') {
      const { callee } = node
      const [of, what] = [callee.object?.name, callee.property?.name]
      if (['storage', 'secrets'].includes(of) && ['get', 'keys'].includes(what)) return node
      // One that runs where it stands, or a function of the module.
      const run = isFunction(callee) ? callee.body : !seen.has(callee.name) && own.get(callee.name)
      seen.add(callee.name)
      if (run && find(run)) return node
    }
    return Object.values(node).find(find)
  }
  const found = body.find(find)
  return found && content.slice(0, found.start).split('\n').length
}

/** The line of the first element of a template that `wanted` accepts. */
function lineOf(node, wanted) {
  if (wanted(node)) return node.loc.start.line
  for (const child of node.children ?? []) {
    const line = lineOf(child, wanted)
    if (line) return line
  }
}

const setsHtml = ({ props }) =>
  props?.some(
    (prop) =>
      prop.type === 7 && (prop.name === 'html' || /^(inner|outer)html$/i.test(prop.arg?.content ?? '')),
  )

/** The class of a control's root, if it is so short that pages use it too. */
const commonRoot = ({ children }) =>
  children
    .flatMap(({ props = [] }) => props)
    .find(({ type, name, value }) => type === 6 && name === 'class' && /^[a-z]+\b(?!-)/.test(value.content))
    ?.value.content.split(' ')[0]

const popUpHomes = /^src\/(ui|platform\/feedback)\//
const popsUp = ({ tag }) => /^van-?(popup|dialog|action-?sheet|overlay|toast|notify)$/i.test(tag ?? '')

/**
 * Examines files, given as path → text, and answers one line per fault: where it is, what is wrong,
 * and what to do instead.
 */
export function examine(files, read = readFile) {
  const faults = []
  const graph = new Map()
  /** The dependencies between features: feature → the features that it imports → where. */
  const floors = new Map()
  const owners = new Set(Object.keys(files).flatMap((file) => Object.values(place(file))))
  const resolve = (file, from) => {
    if (!/^(\.|@\/)/.test(from)) return
    const path = from.startsWith('@/') ? `src/${from.slice(2)}` : posix.join(posix.dirname(file), from)
    return [path, `${path}.ts`, `${path}.mjs`, `${path}/index.ts`].find((name) => name in files)
  }

  for (const [file, text] of Object.entries(files)) {
    const say = (line, words) => faults.push(`${file}:${line}  ${words}`)
    if (!/\.(ts|mjs|vue)$/.test(file)) continue
    const [, owner] = /^tests\/([^.]*)\..*\bjourney\.ts$/.exec(file) ?? []
    if (owner && !owners.has(owner))
      say(1, `belongs to nobody. Begin its name with a feature: "npm test -- sop" runs sop.*.journey.ts.`)

    const { imports, html, popUp, root, early } = read(file, text)
    if (early && file.startsWith('src/') && !file.endsWith('.test.ts'))
      say(
        early,
        "reads the phone's storage while the module loads, perhaps before it is open. Read it when it is first needed.",
      )
    if (html && file !== htmlHome)
      say(html, `puts HTML into the page. Show it with <RichText> (${htmlHome}), which cleans it.`)
    if (popUp && !popUpHomes.test(file))
      say(
        popUp,
        'draws a pop-up of its own. Take <Sheet> or <TextDialog> (src/ui), or ask from code with ' +
          '`confirmBox` or `actionSheet` (@/platform/feedback): all look and close alike.',
      )

    // Icons may have styles of their parent, which gives them size and place.
    if (root && root !== 'icon' && file.startsWith('src/ui/'))
      say(
        1,
        `its root's class "${root}" may be one of a page's own, whose styles then reach it. Take two words.`,
      )

    const here = place(file)
    const targets = imports.map((one) => ({ ...one, to: resolve(file, one.from) }))
    graph.set(
      file,
      targets.filter(({ to, types, lazy }) => to && !types && !lazy).map(({ to }) => to),
    )
    for (const { to, line } of targets) {
      if (!to) continue
      const there = place(to)
      const crosses = here.feature && there.feature && here.feature !== there.feature
      if (crosses && !file.endsWith('.test.ts')) {
        const uses = floors.get(here.feature) ?? new Map()
        floors.set(here.feature, uses.set(there.feature, uses.get(there.feature) ?? `${file}:${line}`))
      }
      const fault = wrong(file, here, to, there)
      if (fault) say(line, fault)
    }
  }

  for (const circle of circles(graph))
    faults.push(
      `${circle[0]}  is part of a circle: ${circle.join(' → ')}. Move what they share into a file of its own.`,
    )
  // Features stand on floors (layers), and import only from those below. Imports of types and lazy imports count,
  // too.
  for (const circle of circles(new Map([...floors].map(([feature, uses]) => [feature, [...uses.keys()]]))))
    faults.push(
      `${floors.get(circle.at(-2)).get(circle.at(-1))}  closes a circle of features: ${circle.join(' → ')}. Move what ` +
        `both need to a feature below them or to src/ui, open the page by its address, or let the one below offer a ` +
        `hook that the one above takes in its boot.ts.`,
    )
  for (const file of graph.keys()) {
    if (!declaresEndpoints(file, files[file])) continue
    const way = wayTo(graph, file, (to) => !/^src\/(api|lib)\//.test(to))
    if (way)
      faults.push(
        `${file}  declares endpoints, which the development server reads too, but reaches the browser: ` +
          `${way.join(' → ')}. Keep calls and their preparation in a file beside it.`,
      )
  }
  return faults
}

function wrong(file, here, to, there) {
  if (here.room === 'dev-server' && to.startsWith('src/') && !['api', 'lib'].includes(there.room))
    return `the development server may use src/api and src/lib, not ${to}. Move what both need to src/lib.`
  if (!file.startsWith('src/') || file.endsWith('.test.ts')) return
  if (!to.startsWith('src/'))
    return `the app may not import ${to}. Move what both need to src/lib or src/api.`
  if (rooms.indexOf(here.room) > rooms.indexOf(there.room))
    return (
      `src/${here.room} lies below src/${there.room} and may not import from it. ` +
      `Offer a hook, an event or a parameter here, and let src/${there.room} use it (a feature does so in its boot.ts).`
    )
  if (
    there.room === 'features' &&
    here.feature !== there.feature &&
    to !== `src/features/${there.feature}/index.ts`
  )
    return (
      `${there.feature} is entered by its door only. Import from '@/features/${there.feature}', and export there ` +
      `what is missing; a page is opened by its address, without an import.`
    )
  if (file === `src/features/${here.feature}/index.ts` && /^src\/features\/[^/]+\/pages[./]/.test(to))
    return 'a door hands out no pages. Others open a page by its address; shared pieces live in parts/.'
}

const declaresEndpoints = (file, text) =>
  file.startsWith('src/api/') && !file.endsWith('.test.ts') && /= (\/\*.*?\*\/ )?endpoint[(<]/.test(text)

/** Finds the shortest chain of imports from a file to one that `wanted` accepts. */
function wayTo(graph, start, wanted) {
  const from = new Map([[start, undefined]])
  for (const file of from.keys())
    for (const to of graph.get(file) ?? []) {
      if (from.has(to) && to !== start) continue
      if (wanted(to)) {
        const way = [to]
        for (let at = file; at; at = from.get(at)) way.unshift(at)
        return way
      }
      if (!from.has(to)) from.set(to, file)
    }
}

/** Finds circular imports: one circle for each group of files that import each other. */
function circles(graph) {
  const found = []
  const told = new Set()
  for (const file of graph.keys()) {
    if (told.has(file)) continue
    const circle = wayTo(graph, file, (to) => to === file)
    if (!circle) continue
    circle.forEach((one) => told.add(one))
    found.push(circle)
  }
  return found
}

export function readTree(root, folders = ['src', 'dev-server', 'tests', 'scripts']) {
  const files = {}
  for (const folder of folders)
    for (const entry of readdirSync(join(root, folder), { recursive: true, withFileTypes: true })) {
      if (!entry.isFile() || !/\.(ts|mjs|vue|css|json)$/.test(entry.name)) continue
      const path = join(entry.parentPath, entry.name)
      files[relative(root, path).split(sep).join('/')] = readFileSync(path, 'utf8')
    }
  return files
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const root = dirname(dirname(fileURLToPath(import.meta.url)))
  // Parsing takes most of the time, so its results are cached, and only files that have changed since the last run
  // are parsed.
  const store = join(root, '.cache/rooms.json')
  const own = readFileSync(fileURLToPath(import.meta.url))
  const before = existsSync(store) ? JSON.parse(readFileSync(store, 'utf8')) : {}
  const known = {}
  const faults = examine(readTree(root), (file, text) => {
    const key = createHash('sha1').update(own).update(extname(file)).update(text).digest('base64')
    return (known[key] = before[key] ?? readFile(file, text))
  })
  mkdirSync(dirname(store), { recursive: true })
  writeFileSync(`${store}.${process.pid}`, JSON.stringify(known))
  renameSync(`${store}.${process.pid}`, store)
  for (const fault of faults) console.log(fault)
  process.exitCode = faults.length ? 1 : 0
}
