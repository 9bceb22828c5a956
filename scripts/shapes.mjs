import { readdirSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import ts from 'typescript'

/**
 * Writes the schema by which the development server validates calls, as JSON: what each endpoint is sent, read from
 * the types that app and server share. Each endpoint has one shape for each way of calling it, in the words of
 * dev-server/kinds.ts.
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

const MISSING = TypeFlags.Undefined | TypeFlags.Null
const SINGLE = {
  text: TypeFlags.StringLike,
  number: TypeFlags.NumberLike,
  flag: TypeFlags.BooleanLike,
  single: TypeFlags.StringLike | TypeFlags.NumberLike | TypeFlags.BooleanLike | TypeFlags.BigIntLike,
}

function shapeOf(type, depth = 0) {
  if (depth > 6 || type.flags & (TypeFlags.Any | TypeFlags.Unknown)) return null
  // Undefined and null only make the field optional.
  const kinds = (type.isUnion() ? type.types : [type]).filter(({ flags }) => !(flags & MISSING))
  for (const [name, all] of Object.entries(SINGLE))
    if (kinds.length && kinds.every(({ flags }) => flags & all)) return name
  if (type.isUnion()) {
    const texts = new Set(kinds.map((one) => JSON.stringify(shapeOf(one, depth))))
    return texts.size === 1 ? JSON.parse([...texts][0]) : null
  }
  if (type.flags & TypeFlags.NonPrimitive) return {}
  if (checker.isArrayType(type)) return [shapeOf(checker.getTypeArguments(type)[0], depth + 1)]
  if (!(type.flags & (TypeFlags.Object | TypeFlags.Intersection))) return null
  const properties = checker.getPropertiesOfType(type)
  const isOpen = !properties.length && checker.getIndexInfosOfType(type).length
  if (isOpen || type.getCallSignatures().length || checker.isTupleType(type)) return null
  const fields = {}
  for (const field of properties) {
    const kind = checker.getTypeOfSymbol(field)
    const may =
      field.flags & ts.SymbolFlags.Optional ||
      (kind.isUnion() && kind.types.some(({ flags }) => flags & MISSING))
    fields[field.name + (may ? '?' : '')] = shapeOf(kind, depth + 1)
  }
  return fields
}

/** The shapes of a call: each member of a union type is one. */
const waysOf = (type) => (type.isUnion() ? type.types : [type]).map((one) => shapeOf(one))

const shapes = {}
for (const name of files) {
  const file = program.getSourceFile(name)
  const module = checker.getSymbolAtLocation(file)
  for (const one of module ? checker.getExportsOfModule(module) : []) {
    const type = checker.getTypeOfSymbol(one)
    if (type.aliasSymbol?.name !== 'Endpoint' && type.symbol?.name !== 'Endpoint') continue
    const data = checker.getTypeArguments(type)[1]
    // Two modules may have functions of the same name.
    if (data) shapes[one.name] = [...(shapes[one.name] ?? []), ...waysOf(data)]
  }
}
const lineCalls = checker
  .getExportsOfModule(checker.getSymbolAtLocation(program.getSourceFile(line)))
  .find(({ name }) => name === 'LineCalls')
for (const call of checker.getPropertiesOfType(checker.getDeclaredTypeOfSymbol(lineCalls))) {
  const [asked] = checker.getTypeOfSymbol(call).getCallSignatures()[0]?.parameters ?? []
  if (asked) shapes[`line ${call.name}`] = waysOf(checker.getTypeOfSymbol(asked))
}

writeFileSync(`${out}.new`, JSON.stringify(shapes))
renameSync(`${out}.new`, out)
