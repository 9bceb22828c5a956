import { readdirSync, renameSync, writeFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import ts from 'typescript'

/**
 * Writes the schemas of all calls as JSON, read from the types that app and server share: `asked`, by which the
 * development server validates what it is sent, and `answered`, by which the app completes the answers
 * (src/api/complete.ts). What is asked has one schema for each way of calling an endpoint, in the words of
 * dev-server/convert.ts.
 */
const [, , root, out] = process.argv
const folder = join(root, 'src/api')
const files = readdirSync(folder)
  .filter((name) => /^[^.]+\.ts$/.test(name))
  .map((name) => join(folder, name))
const socket = join(root, 'src/lib/socket.ts')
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

/** The schema of an answer, in the words of src/api/complete.ts. `above`: the types that hold this one. */
function answerOf(type, above = []) {
  const parts = type.isUnion() ? type.types : [type]
  const kinds = parts.filter(({ flags }) => !(flags & (MISSING | TypeFlags.VoidLike)))
  if (!kinds.length) return null
  for (const [name, all] of Object.entries(SINGLE)) if (kinds.every(({ flags }) => flags & all)) return name
  const isRecord = (one) =>
    one.flags & (TypeFlags.Object | TypeFlags.Intersection) && !checker.isArrayLikeType(one)
  if (kinds.length > 1)
    return kinds.every(isRecord) ? { '|': kinds.map((one) => answerOf(one, above)) } : null
  const [kind] = kinds
  const down = (one) => answerOf(one, [...above, kind])
  if (checker.isArrayType(kind)) return [down(checker.getTypeArguments(kind)[0])]
  if (!isRecord(kind) || kind.getCallSignatures().length) return null
  // A department has departments.
  if (above.includes(kind)) return above.slice(-2).includes(kind) ? 'self' : null
  const fields = checker.getPropertiesOfType(kind)
  const [all] = checker.getIndexInfosOfType(kind)
  if (all && !fields.length) return { '*': down(all.type) }
  return Object.fromEntries(
    fields.map((field) => {
      const type = checker.getTypeOfSymbol(field)
      const isOptional = field.flags & ts.SymbolFlags.Optional
      return [field.name + (isOptional ? '?' : markOf(type)), down(type)]
    }),
  )
}

/** "?" for what may be missing, "!" for what may be null. */
function markOf(type) {
  const has = (flag) => (type.isUnion() ? type.types : [type]).some(({ flags }) => flags & flag)
  return has(TypeFlags.Undefined) ? '?' : has(TypeFlags.Null) ? '!' : ''
}

/** The schemas of a call: each member of a union type is one. */
const waysOf = (type) => (type.isUnion() ? type.types : [type]).map((one) => shapeOf(one))

const asked = {}
const answered = {}
for (const name of files) {
  const file = program.getSourceFile(name)
  const module = checker.getSymbolAtLocation(file)
  for (const one of module ? checker.getExportsOfModule(module) : []) {
    const type = checker.getTypeOfSymbol(one)
    if (type.aliasSymbol?.name !== 'Endpoint' && type.symbol?.name !== 'Endpoint') continue
    const [answer, data] = checker.getTypeArguments(type)
    const schema = answerOf(answer)
    if (schema) answered[`${basename(name, '.ts')}.${one.name}`] = { [`data${markOf(answer)}`]: schema }
    // Two modules may have functions of the same name.
    if (data) asked[one.name] = [...(asked[one.name] ?? []), ...waysOf(data)]
  }
}
const socketCalls = checker
  .getExportsOfModule(checker.getSymbolAtLocation(program.getSourceFile(socket)))
  .find(({ name }) => name === 'SocketCalls')
for (const call of checker.getPropertiesOfType(checker.getDeclaredTypeOfSymbol(socketCalls))) {
  const [data] = checker.getTypeOfSymbol(call).getCallSignatures()[0]?.parameters ?? []
  if (data) asked[`socket ${call.name}`] = waysOf(checker.getTypeOfSymbol(data))
}

writeFileSync(`${out}.new`, JSON.stringify({ asked, answered }))
renameSync(`${out}.new`, out)
