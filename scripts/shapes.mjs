import { readdirSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import ts from 'typescript'

/**
 * What each endpoint is sent, read from the types that app and server share, as JSON: "s" a single value, "t" one that
 * is always a text, `[item]` a list, `{ name: kind }` a record, in which a "?" marks what may be missing; null for anything.
 */
const [, , root, out] = process.argv
const folder = join(root, 'src/api')
const files = readdirSync(folder)
  .filter((name) => /^[^.]+\.ts$/.test(name))
  .map((name) => join(folder, name))
const line = join(root, 'src/lib/line.ts')
const program = ts.createProgram([...files, line, join(root, 'src/lib/calls.ts')], {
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
const checker = program.getTypeChecker()
const { TypeFlags } = ts

/** Texts, or some of them; undefined and null say only that it may be missing. */
function isText(type) {
  const kinds = (type.isUnion() ? type.types : [type]).filter(
    ({ flags }) => !(flags & (TypeFlags.Undefined | TypeFlags.Null)),
  )
  return kinds.length > 0 && kinds.every(({ flags }) => flags & TypeFlags.StringLike)
}

function shapeOf(type, depth = 0) {
  if (depth > 6 || type.flags & (TypeFlags.Any | TypeFlags.Unknown)) return null
  if (isText(type)) return 't'
  if (type.isUnion()) {
    const kinds = type.types
      .filter(({ flags }) => !(flags & (TypeFlags.Undefined | TypeFlags.Null)))
      .map((one) => shapeOf(one, depth))
    const texts = new Set(kinds.map((one) => JSON.stringify(one)))
    if (texts.size === 1) return kinds[0]
    return kinds.every((one) => one === 's' || one === 't') ? 's' : null
  }
  if (
    type.flags &
    (TypeFlags.StringLike | TypeFlags.NumberLike | TypeFlags.BooleanLike | TypeFlags.BigIntLike)
  )
    return 's'
  if (checker.isArrayType(type)) return [shapeOf(checker.getTypeArguments(type)[0], depth + 1)]
  if (!(type.flags & (TypeFlags.Object | TypeFlags.Intersection))) return null
  if (
    checker.getIndexInfosOfType(type).length ||
    type.getCallSignatures().length ||
    checker.isTupleType(type)
  )
    return null
  const fields = {}
  for (const field of checker.getPropertiesOfType(type)) {
    const kind = checker.getTypeOfSymbol(field)
    const may =
      field.flags & ts.SymbolFlags.Optional ||
      (kind.isUnion() && kind.types.some(({ flags }) => flags & (TypeFlags.Undefined | TypeFlags.Null)))
    fields[field.name + (may ? '?' : '')] = shapeOf(kind, depth + 1)
  }
  return fields
}

const shapes = {}
for (const name of files) {
  const file = program.getSourceFile(name)
  const module = checker.getSymbolAtLocation(file)
  for (const one of module ? checker.getExportsOfModule(module) : []) {
    const type = checker.getTypeOfSymbol(one)
    if (type.aliasSymbol?.name !== 'Endpoint' && type.symbol?.name !== 'Endpoint') continue
    const data = checker.getTypeArguments(type)[1]
    if (data) shapes[one.name] = shapeOf(data)
  }
}
const lineCalls = checker
  .getExportsOfModule(checker.getSymbolAtLocation(program.getSourceFile(line)))
  .find(({ name }) => name === 'LineCalls')
for (const call of checker.getPropertiesOfType(checker.getDeclaredTypeOfSymbol(lineCalls))) {
  const [asked] = checker.getTypeOfSymbol(call).getCallSignatures()[0]?.parameters ?? []
  if (asked) shapes[`line ${call.name}`] = shapeOf(checker.getTypeOfSymbol(asked))
}

writeFileSync(`${out}.new`, JSON.stringify(shapes))
renameSync(`${out}.new`, out)
