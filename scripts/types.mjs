import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { hear } from './check.mjs'
import { root } from './installed.mjs'
import { placesOf } from './places.mjs'

// `npm run types` checks all types; `npm run types -- finance` those of one feature and of what it uses. The compiler
// is the native one, which takes a tenth of the time but reads no .vue files. So each .vue file is translated into a
// TypeScript file in .cache/twins, which is cached until the source changes, and errors are mapped back to the source
// line.

const wanted = placesOf(
  process.argv.slice(2),
  `npm run types             checks the types of everything
npm run types -- finance  those of a feature, a server module or a folder, and of what it uses`,
)
const twins = join(root, '.cache/twins')
const require = createRequire(import.meta.url)
const version = ['scripts/types.mjs', 'node_modules/@vue/language-core/package.json', 'tsconfig.json']
  .map((file) => hash(readFileSync(join(root, file))))
  .join()

function hash(text) {
  return createHash('sha1').update(text).digest('hex')
}

/** The translator of .vue files is slow to load, so it is imported only when a file has changed or has errors. */
let language
function translate(file, text) {
  if (!language) {
    const vue = require('@vue/language-core')
    const ts = require('typescript')
    const { options, vueOptions } = vue.createParsedCommandLine(ts, ts.sys, join(root, 'tsconfig.json'))
    language = { vue, ts, plugin: vue.createVueLanguagePlugin(ts, options, vueOptions) }
  }
  const { plugin, ts } = language
  const snapshot = ts.ScriptSnapshot.fromString(text)
  // The translation refers to Vue's helper types by a path relative to the twin.
  const code = plugin.createVirtualCode(join(twins, file), 'vue', snapshot, { getAssociatedScript() {} })
  return plugin.typescript.getServiceScript(code).code
}

/**
 * Finds errors that only the build would report in a .vue file: default values that use local variables, for
 * instance.
 */
function faultOf(file, text) {
  const { parse, compileScript } = require('vue/compiler-sfc')
  const { descriptor, errors } = parse(text, { filename: join(root, file) })
  const sight = { fileExists: existsSync, readFile: (name) => readFileSync(name, 'utf8') }
  try {
    if (errors.length) throw errors[0]
    if (descriptor.scriptSetup) compileScript(descriptor, { id: file, fs: sight })
  } catch ({ message }) {
    return message.replace('[@vue/compiler-sfc] ', '').split('\n')[0]
  }
}

/** Translates changed .vue files, and answers the faults of those that can't be compiled. */
function makeTwins() {
  const faults = []
  const rooms = ['src', 'tests']
  const left = new Set(rooms.flatMap((room) => list(join(twins, room), '.vue.ts')))
  const named = wanted.filter((place) => !rooms.includes(place.split('/')[0]))
  for (const file of [...rooms, ...named].flatMap((room) => list(join(root, room), '.vue'))) {
    const text = readFileSync(join(root, file), 'utf8')
    const twin = join(twins, `${file}.ts`)
    const mark = `\n// ${hash(version + text)}\n`
    left.delete(relative(root, twin))
    if (existsSync(twin) && readFileSync(twin, 'utf8').endsWith(mark)) continue
    const { snapshot } = translate(file, text)
    const fault = faultOf(file, text)
    if (fault) faults.push(`${file}  ${fault}`)
    mkdirSync(dirname(twin), { recursive: true })
    // Each file is written beside its place and renamed, since another run may be reading it. Without the mark at its
    // end it is made anew next time.
    writeFileSync(`${twin}.${process.pid}`, snapshot.getText(0, snapshot.getLength()) + (fault ? '' : mark))
    renameSync(`${twin}.${process.pid}`, twin)
  }
  for (const file of left) rmSync(join(root, file))
  return faults
}

function list(folder, ending) {
  if (!existsSync(folder)) return []
  return readdirSync(folder, { recursive: true })
    .filter((name) => name.endsWith(ending))
    .map((name) => relative(root, join(folder, name)))
}

/**
 * Writes the compiler's configuration. Checking one feature takes its own files, the declarations of the others, and
 * the rooms below.
 */
function writeConfig() {
  const up = relative(twins, root)
  const below = [
    'src/app/routes.ts',
    'src/kit.d.ts',
    'src/features/*/declarations.ts',
    'src/session',
    'src/platform',
  ]
  const places = wanted.length
    ? [...below, ...wanted]
    : ['src', 'dev-server', 'tests', 'scripts', 'vite.config.ts']
  const file = join(twins, `${wanted.join('+').replaceAll('/', '.') || 'all'}.json`)
  const config = {
    extends: `${up}/tsconfig.json`,
    compilerOptions: {
      rootDirs: [up, '.'],
      paths: { '@/*': [`${up}/src/*`, './src/*'] },
      incremental: true,
      tsBuildInfoFile: `${file}.known`,
    },
    include: places.flatMap((place) => [`${up}/${place}`, place]),
  }
  writeFileSync(file, JSON.stringify(config))
  return file
}

/** Maps an error in a twin back to its .vue file; errors in generated code alone answer nothing. */
function lead(file, line, column, code) {
  const source = relative(twins, join(root, file)).replace(/\.ts$/, '')
  const text = readFileSync(join(root, source), 'utf8')
  const { snapshot, mappings } = translate(source, text)
  const before = snapshot
    .getText(0, snapshot.getLength())
    .split('\n')
    .slice(0, line - 1)
  const at = before.reduce((sum, one) => sum + one.length + 1, column - 1)
  const { SourceMap, shouldReportDiagnostics } = language.vue
  const places = new SourceMap(mappings).toSourceLocation(at, (data) =>
    shouldReportDiagnostics(data, 'ts', String(code)),
  )
  for (const [offset] of places) {
    const lines = text.slice(0, offset).split('\n')
    return `${source}:${lines.length}:${lines.at(-1).length + 1}`
  }
}

const faults = makeTwins()
const compiler = fileURLToPath(import.meta.resolve('typescript-native/package.json')).replace(
  'package.json',
  'bin/tsc',
)
const { code, output } = await hear(
  `node "${compiler}" --noEmit --checkers 2 --pretty false -p "${writeConfig()}"`,
)
const errors = [...output.matchAll(/^(?:(.+?)\((\d+),(\d+)\): )?error TS(\d+): (.*(?:\n .*)*)/gm)].flatMap(
  ([, file, line, column, kind, message]) => {
    if (kind === '6133' && message.startsWith("'__VLS_")) return [] // nobody wrote that name
    const inTwin = file?.startsWith(relative(root, twins))
    const place = inTwin ? lead(file, +line, +column, kind) : [file, line, column].filter(Boolean).join(':')
    return place === undefined ? [] : `${place}  ${message} (TS${kind})`
  },
)
if (code && !output.includes('error TS')) errors.push(output || 'The compiler ended without a word.')
errors.push(...faults)
for (const error of errors) console.log(error)
process.exitCode = errors.length ? 1 : 0
