import { renameSync, writeFileSync } from 'node:fs'
import ts from 'typescript'
import { checker, endpoints, socketCalls } from './api-types.mjs'

/**
 * Writes the schemas of all calls as JSON, read from the types that app and server share: `asked`, by which the
 * development server validates what it is sent, and `answered`, by which the app completes the answers
 * (src/api/complete.ts). What is asked has one schema for each way of calling an endpoint, in the words of
 * dev-server/convert.ts.
 */
const [, , out] = process.argv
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
  if (kinds.length === 2 && kinds.every(({ value }) => value === 0 || value === 1)) return 'count'
  for (const [name, all] of Object.entries(SINGLE)) if (kinds.every(({ flags }) => flags & all)) return name
  if (kinds.length > 1) {
    const isSingle = ({ flags }) => flags & SINGLE.single
    const singles = kinds.filter(isSingle)
    const name = Object.keys(SINGLE).find((one) => singles.every(({ flags }) => flags & SINGLE[one]))
    const ways = kinds.filter((one) => !isSingle(one)).map((one) => answerOf(one, above))
    return ways.includes(null) ? null : { '|': [...(singles.length ? [name] : []), ...ways] }
  }
  const isRecord = (one) =>
    one.flags & (TypeFlags.Object | TypeFlags.Intersection) && !checker.isArrayLikeType(one)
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
      const schema = down(type)
      // How many there are, or 0 or 1: of these some servers leave out the 0.
      const counts = schema === 'number' && /(num|number|count|size|total)$/i.test(field.name)
      return [field.name + (isOptional ? '?' : markOf(type)), counts ? 'count' : schema]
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
for (const { module, name, kind, answer, data } of endpoints) {
  if (kind !== 'Endpoint') continue
  const schema = answerOf(answer)
  if (schema) answered[`${module}.${name}`] = { [`data${markOf(answer)}`]: schema }
  // Two modules may have functions of the same name.
  if (data) asked[name] = [...(asked[name] ?? []), ...waysOf(data)]
}
for (const { name, data } of socketCalls) if (data) asked[`socket ${name}`] = waysOf(data)

writeFileSync(`${out}.new`, JSON.stringify({ asked, answered }))
renameSync(`${out}.new`, out)
