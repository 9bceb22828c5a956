import { refuse } from './refusal'

/**
 * The schema of a value: 'text', 'number', 'flag', any of these ('single'), the JSON text of a record ('jsonRecord')
 * or of a list of them ('jsonList'), a list `[kind]`, or a record `{ name: kind }`, in which a name with "?" is
 * optional; null for anything.
 */
export type Kind =
  | 'text'
  | 'number'
  | 'flag'
  | 'single'
  | 'jsonRecord'
  | 'jsonList'
  | readonly [Kind]
  | Kinds
  | null
export interface Kinds {
  readonly [name: string]: Kind
}

/** The schema of a call's data, with its field names. */
export type KindsOf<Data> = { readonly [Name in NamesOf<Data> as Name | `${Name}?`]?: Kind }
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

function plain(kind: keyof typeof WORDS, value: unknown): unknown {
  if (kind === 'jsonRecord') return isJson(value, isRecord) ? value : undefined
  if (kind === 'jsonList') return isJson(value, isList) ? value : undefined
  if (kind === 'text') return ['string', 'number'].includes(typeof value) ? String(value) : undefined
  if (kind === 'single') return typeof value === 'object' ? undefined : value
  if (kind === 'flag') return ['true', 'false'].includes(String(value)) ? String(value) === 'true' : undefined
  const read = typeof value === 'string' ? Number(value) : value
  return typeof read === 'number' && Number.isFinite(read) ? read : undefined
}

const isMissing = (kind: Kind, value: unknown) =>
  value === undefined || value === null || (value === '' && kind !== 'text' && kind !== 'single')

/**
 * Validates a value and converts it, so that 5 becomes "5" where a text is wanted; other kinds are refused.
 * `isWritten`: it came in a query string or a form, where lists and records are texts, too.
 */
export function ofKind(kind: Kind, value: unknown, name = '', isWritten = false): unknown {
  if (kind === null) return value
  if (typeof kind === 'string')
    return plain(kind, value) ?? refuse(`提交的内容有误：${name || '内容'} 应为${WORDS[kind]}`)
  if (isWritten && typeof value === 'string') return value
  if (Array.isArray(kind)) {
    if (!Array.isArray(value)) refuse(`提交的内容有误：${name || '内容'} 应为列表`)
    return value.map((one, index) => ofKind(kind[0] as Kind, one, `${name}[${index}]`))
  }
  if (!isRecord(value)) refuse(`提交的内容有误：${name || '内容'} 应为一组字段`)
  return withKinds(kind as Kinds, value, name && `${name}.`, isWritten)
}

/**
 * Validates and converts each named field of a record. Null counts as missing, and so does an empty text, except for
 * texts. Other fields stay as they are.
 */
export function withKinds<T extends object>(kinds: Kinds, given: T, path = '', isWritten = false): T {
  const fields = { ...given } as Record<string, unknown>
  for (const [key, kind] of Object.entries(kinds)) {
    const name = key.replace(/\?$/, '')
    if (!isMissing(kind, fields[name])) fields[name] = ofKind(kind, fields[name], path + name, isWritten)
    else if (key !== name) delete fields[name]
    else refuse(`提交的内容不完整：缺少 ${path}${name}`)
  }
  return fields as T
}
