/*
 * Loads the API sources into a TypeScript program and reads from their types, without running
 * them, which calls exist and what they send and answer. One checker resolves the exports of each
 * file, and the lists of endpoints, constant tables and socket calls are built from these as the
 * module loads. The answer and data types in those lists are live objects of the exported checker,
 * so they have to be examined with that same checker.
 */
import { readdirSync } from 'node:fs'
import { basename, join, resolve } from 'node:path'
import ts from 'typescript'

const root = resolve(import.meta.dirname, '..')
const folder = join(root, 'src/api')
/**
 * Takes "accounts.ts" but not "accounts.test.ts", since only one dot may occur; subfolders aren't
 * searched.
 */
const files = readdirSync(folder)
  .filter((name) => /^[^.]+\.ts$/.test(name))
  .map((name) => join(folder, name))
const socket = join(root, 'src/lib/socket.ts')

/**
 * The config is read as plain JSON, where such options are text; `createProgram` needs enum values
 * and full library file names, hence the overrides.
 */
const program = ts.createProgram([...files, socket, join(root, 'src/lib/calls.ts')], {
  ...ts.readConfigFile(join(root, 'tsconfig.json'), ts.sys.readFile).config.compilerOptions,
  target: ts.ScriptTarget.ES2022,
  module: ts.ModuleKind.ESNext,
  moduleResolution: ts.ModuleResolutionKind.Bundler,
  jsx: undefined,
  lib: ['lib.es2023.d.ts', 'lib.dom.d.ts', 'lib.dom.iterable.d.ts'],
  types: [],
  skipLibCheck: true,
  noEmit: true,
  paths: { '@/*': [join(root, 'src/*')] },
})
export const checker = program.getTypeChecker()

const exportsOf = (file) => {
  const module = checker.getSymbolAtLocation(program.getSourceFile(file))
  // A file without imports or exports is no module and has no symbol.
  return module ? checker.getExportsOfModule(module) : []
}

/** All functions of src/api that call the server, with the types of what they send and what it answers. */
export const endpoints = files.flatMap((file) =>
  exportsOf(file).flatMap((symbol) => {
    const type = checker.getTypeOfSymbol(symbol)
    const kind = type.aliasSymbol?.name ?? type.symbol?.name
    if (kind !== 'Endpoint' && kind !== 'Upload') return []
    // The order is that of the parameters in `Endpoint<Answer, Data>`.
    const [answer, data] = checker.getTypeArguments(type)
    const said = ts.displayPartsToString(symbol.getDocumentationComment(checker))
    return { module: basename(file, '.ts'), name: symbol.name, kind, answer, data, said }
  }),
)

/**
 * Holds just the record files that the program's root files reach by imports.
 */
const records = program.getSourceFiles().filter(({ fileName }) => fileName.includes('/src/api/records/'))
const exported = records.flatMap(({ fileName }) => exportsOf(fileName))

/** The names of states and kinds: for each type that is made of a table of constants, its values with their names. */
export const tables = new Map(
  exported.flatMap((type) => {
    // From `(typeof STATES)[keyof typeof STATES]` this takes "STATES"; other types yield no name
    // and drop out.
    const [, name] = /\(typeof (\w+)\)\[/.exec(type.declarations?.[0].getText() ?? '') ?? []
    const table = exported.find((one) => one.name === name)
    if (!table) return []
    const fields = checker.getTypeOfSymbol(table).getProperties()
    // `{ OPEN: '1' } as const` gives '1' → 'OPEN'; without literal types `value` would be
    // undefined.
    return [[type.name, new Map(fields.map((field) => [checker.getTypeOfSymbol(field).value, field.name]))]]
  }),
)

/** The calls over the web socket. */
export const socketCalls = checker
  .getPropertiesOfType(
    checker.getDeclaredTypeOfSymbol(exportsOf(socket).find(({ name }) => name === 'SocketCalls')),
  )
  .map((call) => {
    const [signature] = checker.getTypeOfSymbol(call).getCallSignatures()
    // A call without parameters leaves `data` undefined.
    const [data] = signature?.parameters ?? []
    return {
      name: call.name,
      answer: signature?.getReturnType(),
      data: data && checker.getTypeOfSymbol(data),
      said: ts.displayPartsToString(call.getDocumentationComment(checker)),
    }
  })
