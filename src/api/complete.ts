/**
 * The schema of an answer, which the build reads from its type (scripts/build/answers.mjs): a single value, a list, a
 * record, or null for anything. In a record a name with "?" is optional, one with "!" may be null, and "*" stands for
 * all names. `self` is the record around it, and "|" holds several schemas, of which one fits.
 */
export type Schema = Single | 'self' | [Schema] | Fields | Ways | null
type Single = 'text' | 'number' | 'count' | 'flag' | 'single'
export interface Fields {
  [field: string]: Schema
}
interface Ways {
  '|': Exclude<Schema, Ways | null>[]
}

/** What an answer should have said, by the fields' names. */
export interface Faults {
  wrong: Set<string>
  /** Is only gathered for developers: most servers leave out what is empty. */
  missing?: Set<string>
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
 * nobody knows it, and 0 would be a lie about a price. Only a "count" is 0 then. What is of another kind counts as
 * missing, too, and `faults` names it. `path` leads to the record.
 */
export function completeAnswer(
  fields: Fields,
  record: Record<string, unknown>,
  faults: Faults,
  path = '',
): void {
  for (const [name, mark, schema] of marked(fields)) {
    const value = record[name]
    if (name === '*') for (const key in record) record[key] = read(schema, record[key], key, faults, path)
    else if (mark === '!' && isMissing(value, schema)) record[name] = null
    else if (mark === '?' && isMissing(value, schema)) delete record[name]
    else {
      if (value === undefined) faults.missing?.add(path + name)
      const whole = read(schema, value, name, faults, path)
      if (whole === undefined) delete record[name]
      else record[name] = whole
    }
  }
}

const kindOf = (one: unknown) => (Array.isArray(one) ? 'list' : typeof one === 'object' ? 'record' : 'single')

/** Of several schemas the one of this value's kind, and of several records the one of which most fields are there. */
function fitting({ '|': ways }: Ways, value: unknown): Schema {
  const same = ways.filter((way) => kindOf(way) === kindOf(value))
  if (kindOf(value) !== 'record') return same[0] ?? ways[0]!
  const count = (way: Schema) => marked(way as Fields).filter(([name]) => name in (value as object)).length
  return same.reduce((best, next) => (count(next) > count(best) ? next : best), same[0] ?? ways[0]!)
}

const EMPTY = { text: '', single: '', flag: false, count: 0, number: undefined }

/** Completes a value, and converts between numbers and texts. */
function read(given: Schema, value: unknown, name: string, faults: Faults, path: string): unknown {
  if (given === null) return value
  const schema = typeof given === 'object' && '|' in given ? fitting(given as Ways, value ?? '') : given
  if (isMissing(value, schema)) {
    if (typeof schema === 'string') return EMPTY[schema as Single]
    value = Array.isArray(schema) ? [] : {}
  }
  if (typeof value !== 'object') {
    if (schema === 'single') return value
    if (schema === 'text') return String(value)
    if ((schema === 'number' || schema === 'count') && !Number.isNaN(Number(value))) return Number(value)
    if (schema === 'flag' && /^(true|false|1|0)$/.test(String(value))) return /true|1/.test(String(value))
  } else if (Array.isArray(schema)) {
    if (Array.isArray(value))
      return schema[0] ? value.map((one) => read(schema[0], one, name, faults, path)) : value
  } else if (typeof schema === 'object' && !Array.isArray(value)) {
    completeAnswer(schema as Fields, value as Record<string, unknown>, faults, `${path}${name}.`)
    return value
  }
  const kind = typeof schema === 'string' ? schema : kindOf(schema)
  faults.wrong.add(`${path}${name} is a ${Array.isArray(value) ? 'list' : typeof value}, not a ${kind}`)
  return read(schema, undefined, name, faults, path)
}
