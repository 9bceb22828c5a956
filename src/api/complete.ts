/**
 * The schema of an answer, which the build reads from its type (scripts/build/answers.mjs): a single value, a list, a
 * record, or null for anything. In a record a name with "?" is optional, one with "!" may be null, "*" stands for all
 * names, and "|" for one of several records. `self` is the record around it.
 */
export type Schema = Single | 'self' | [Schema] | Fields | null
type Single = 'text' | 'number' | 'flag' | 'single'
export interface Fields {
  [field: string]: Schema
}

type Marked = [name: string, mark: string, schema: Schema]
const known = new WeakMap<Fields, Marked[]>()

/** Separates the names of a schema's fields from their marks, once. */
function marked(fields: Fields): Marked[] {
  const found = known.get(fields)
  if (found) return found
  const all = Object.entries(fields).map(([key, schema]): Marked => {
    const [mark = ''] = /[?!]$/.exec(key) ?? []
    const isOwn = Array.isArray(schema) && schema[0] === 'self'
    return [mark ? key.slice(0, -1) : key, mark, isOwn ? [fields] : schema === 'self' ? fields : schema]
  })
  known.set(fields, all)
  return all
}

const isMissing = (value: unknown, schema: Schema) =>
  value === undefined ||
  value === null ||
  (value === '' && schema !== 'text' && schema !== 'single' && schema !== null)

/**
 * Completes a record by its type, in place, since servers leave out what is empty or write null for it. Pages then find
 * each text, list and record that the type declares, and null only where it says so. A missing number stays missing:
 * nobody knows it, and 0 would be a lie about a price. What is of another kind counts as missing, too, and `wrong` names
 * it.
 */
export function completeAnswer(fields: Fields, record: Record<string, unknown>, wrong: Set<string>): void {
  for (const [name, mark, schema] of marked(fields)) {
    const value = record[name]
    if (name === '*') for (const key in record) record[key] = read(schema, record[key], key, wrong)
    else if (name === '|') completeAnswer(closest(schema as never, record), record, wrong)
    else if (mark === '!' && isMissing(value, schema)) record[name] = null
    else if ((mark || schema === 'number') && isMissing(value, schema)) delete record[name]
    else record[name] = read(schema, value, name, wrong)
  }
}

/** Of several kinds of record the one of which most fields are there. */
function closest(kinds: Fields[], record: object): Fields {
  const count = (fields: Fields) => marked(fields).filter(([name]) => name in record).length
  return kinds.reduce((best, next) => (count(next) > count(best) ? next : best))
}

const EMPTY = { text: '', single: '', flag: false, number: undefined }

/** Completes a value, and converts between numbers and texts. */
function read(schema: Schema, value: unknown, name: string, wrong: Set<string>): unknown {
  if (schema === null) return value
  if (isMissing(value, schema)) {
    if (typeof schema === 'string') return EMPTY[schema as Single]
    value = Array.isArray(schema) ? [] : {}
  }
  if (typeof value !== 'object') {
    if (schema === 'single') return value
    if (schema === 'text') return String(value)
    if (schema === 'number' && !Number.isNaN(Number(value))) return Number(value)
    if (schema === 'flag' && /^(true|false|1|0)$/.test(String(value))) return /true|1/.test(String(value))
  } else if (Array.isArray(schema)) {
    if (Array.isArray(value)) return schema[0] ? value.map((one) => read(schema[0], one, name, wrong)) : value
  } else if (typeof schema === 'object' && !Array.isArray(value)) {
    completeAnswer(schema, value as Record<string, unknown>, wrong)
    return value
  }
  const kind = typeof schema === 'string' ? schema : Array.isArray(schema) ? 'list' : 'record'
  wrong.add(`${name} is a ${Array.isArray(value) ? 'list' : typeof value}, not a ${kind}`)
  return read(schema, undefined, name, wrong)
}
