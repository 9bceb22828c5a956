import { refuse } from './refusal'

/**
 * The schema of a value: 'text', 'number', 'flag', any of these ('single'), the JSON text of a record ('jsonRecord')
 * or of a list of them ('jsonList'), a list `[schema]`, or a record `{ name: schema }`, in which a name with "?" is
 * optional; null for anything.
 */
export type Schema =
  | 'text'
  | 'number'
  | 'flag'
  | 'single'
  | 'jsonRecord'
  | 'jsonList'
  | readonly [Schema]
  | Fields
  | null
export interface Fields {
  readonly [name: string]: Schema
}

/** The schema of a call's data, with its field names. */
export type FieldsOf<Data> = { readonly [Name in NamesOf<Data> as Name | `${Name}?`]?: Schema }
type NamesOf<Data> = Data extends unknown ? keyof Data & string : never

const WORDS = {
  text: '文本',
  number: '数字',
  flag: ' true 或 false',
  single: '单个值',
  jsonRecord: '一组字段的 JSON 文本',
  jsonList: '列表的 JSON 文本',
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Validates a JSON text, since one invalid text would break the lists of everybody who loads it. */
function isJson(text: unknown, isFine: (value: unknown) => boolean): boolean {
  try {
    return typeof text === 'string' && isFine(JSON.parse(text))
  } catch {
    return false
  }
}
const isList = (value: unknown) => Array.isArray(value) && value.every(isRecord)

function plain(schema: keyof typeof WORDS, value: unknown): unknown {
  if (schema === 'jsonRecord') return isJson(value, isRecord) ? value : undefined
  if (schema === 'jsonList') return isJson(value, isList) ? value : undefined
  if (schema === 'text') return ['string', 'number'].includes(typeof value) ? String(value) : undefined
  if (schema === 'single') return typeof value === 'object' ? undefined : value
  if (schema === 'flag')
    return ['true', 'false'].includes(String(value)) ? String(value) === 'true' : undefined
  const read = typeof value === 'string' ? Number(value) : value
  return typeof read === 'number' && Number.isFinite(read) ? read : undefined
}

const isMissing = (schema: Schema, value: unknown) =>
  value === undefined || value === null || (value === '' && schema !== 'text' && schema !== 'single')

/**
 * Validates a value and converts it, so that 5 becomes "5" where a text is wanted; other kinds are refused.
 * `isWritten`: it came in a query string or a form, where lists and records are texts, too.
 */
export function convert(schema: Schema, value: unknown, name = '', isWritten = false): unknown {
  if (schema === null) return value
  if (typeof schema === 'string')
    return plain(schema, value) ?? refuse(`提交的内容有误：${name || '内容'} 应为${WORDS[schema]}`)
  if (isWritten && typeof value === 'string') return value
  if (Array.isArray(schema)) {
    if (!Array.isArray(value)) refuse(`提交的内容有误：${name || '内容'} 应为列表`)
    return value.map((one, index) => convert(schema[0] as Schema, one, `${name}[${index}]`))
  }
  if (!isRecord(value)) refuse(`提交的内容有误：${name || '内容'} 应为一组字段`)
  return convertFields(schema as Fields, value, name && `${name}.`, isWritten)
}

/**
 * Validates and converts each named field of a record. Null counts as missing, and so does an empty text, except for
 * texts. Other fields stay as they are.
 */
export function convertFields<T extends object>(fields: Fields, given: T, path = '', isWritten = false): T {
  const record = { ...given } as Record<string, unknown>
  for (const [key, schema] of Object.entries(fields)) {
    const name = key.replace(/\?$/, '')
    if (!isMissing(schema, record[name])) record[name] = convert(schema, record[name], path + name, isWritten)
    else if (key !== name) delete record[name]
    else refuse(`提交的内容不完整：缺少 ${path}${name}`)
  }
  return record as T
}
