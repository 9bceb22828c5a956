import { toRaw } from 'vue'

type Parts = Record<string, unknown>

export interface MergeRules {
  /** The key of a part of a list, if it isn't one of the usual fields. */
  keyOf?: (part: unknown) => string | undefined
  /** A value that is never merged field by field, though it has parts. */
  isWhole?: (owner: object, field: string) => boolean
  /** A text that is merged line by line. */
  hasLines?: (owner: object, field: string) => boolean
  /** Fields of a record that are merged as one value, for instance a verdict and its reason. */
  together?: (owner: object) => string[] | undefined
  /**
   * A conflict: both sides have changed this field, and the user's own value stays. `holder` is the record of which
   * `owner` is a field.
   */
  both?: (owner: object, field: string, theirs: unknown, holder?: object) => void
  /**
   * A conflict: one side has deleted this part while the other changed it. It stays, with the user's own changes if
   * `isOwn`.
   */
  kept?: (part: unknown, isOwn: boolean) => void
}

const isObject = (value: unknown): value is Parts => typeof value === 'object' && value !== null
const isEmpty = (value: unknown) => value == null || value === '' || (Array.isArray(value) && !value.length)
const codeOf = (value: Parts) => value.attachCode as string | undefined

/**
 * Whether two values are equal for the server: files by their code alone, and a field without a value counts as
 * missing.
 */
export function same(one: unknown, other: unknown): boolean {
  if (one === other) return true
  if (!isObject(one) || !isObject(other)) return one == null && other == null
  if (codeOf(one) && codeOf(other)) return codeOf(one) === codeOf(other)
  if (Array.isArray(one) !== Array.isArray(other)) return false
  if (Array.isArray(one) && one.length !== (other as unknown as unknown[]).length) return false
  for (const name in one) if (!same(one[name], other[name])) return false
  for (const name in other) if (!(name in one) && other[name] != null) return false
  return true
}

const NAMES = ['attachCode', 'path', 'uid', 'id', 'uniqueValue']
function usualKey(part: unknown): string | undefined {
  if (!isObject(part)) return String(part)
  const name = NAMES.find((one) => part[one])
  return name && String(part[name])
}

/** The parts of a list by their keys; undefined when a part has no key, or two have the same. */
function byKey(list: unknown[], keyOf: (part: unknown) => string | undefined) {
  const parts = new Map<string, unknown>()
  for (const part of list) {
    const key = keyOf(part)
    if (key === undefined || parts.has(key)) return
    parts.set(key, part)
  }
  return parts
}

/** The parts of all three states of a list by common keys, else by their index; undefined when neither is possible. */
function partsOf(lists: unknown[][], rules: MergeRules): Map<string, unknown>[] | undefined {
  const keyOf = (part: unknown) => rules.keyOf?.(part) ?? usualKey(part)
  const parts = lists.map((list) => byKey(list, keyOf))
  if (parts.every((one) => one !== undefined)) return parts
  if (lists.some(({ length }) => length && length !== lists[1]!.length)) return
  return lists.map((list) => new Map(list.map((part, index) => [String(index), part])))
}

/**
 * Whether two records stand for different things, such as two files in one place: these aren't merged field by field.
 */
const isOther = (one: unknown, other: unknown) =>
  !Array.isArray(one) && isObject(one) && usualKey(one) !== usualKey(other)

/**
 * A three-way merge: applies the user's changes (`was` to `mine`) to the server's newest state (`theirs`). A change
 * that only one side has made is kept. `mine` is modified in place, so that references to its parts stay valid: an
 * upload's to its photo, a field's to its question. The three may not share objects.
 */
export function merge<T>(was: unknown, mine: T, theirs: T, rules: MergeRules = {}): T {
  return join(was, mine, theirs, rules, () => {}) as T
}

function join(
  was: unknown,
  mine: unknown,
  theirs: unknown,
  rules: MergeRules,
  both: () => void,
  isWhole = false,
  holder?: object,
): unknown {
  const own = toRaw(mine)
  if (same(own, theirs) || same(theirs, was)) return mine
  const joins = !isWhole && isObject(own) && isObject(theirs) && !isOther(own, theirs)
  if (joins && Array.isArray(own) && Array.isArray(theirs)) {
    const before = Array.isArray(was) ? was : []
    const list = joinLists(before, mine as unknown[], theirs, rules)
    if (list) return list
  } else if (joins && !Array.isArray(own) && !Array.isArray(theirs)) {
    joinFields(isObject(was) ? was : {}, mine as Parts, theirs, rules, holder)
    return mine
  }
  // Something that both have added counts as unchanged while the user's own is empty.
  if (same(own, was) || (was === undefined && isEmpty(own))) return theirs
  if (was !== undefined || !isEmpty(theirs)) both()
  return mine
}

const some = (record: Parts, fields: string[]) =>
  Object.fromEntries(fields.flatMap((field) => (field in record ? [[field, record[field]]] : [])))

function joinFields(was: Parts, mine: Parts, theirs: Parts, rules: MergeRules, holder?: object): void {
  const one = rules.together?.(mine) ?? []
  if (one.length) {
    const [before, own, there] = [was, toRaw(mine), theirs].map((record) => some(record, one))
    const both = () => rules.both?.(mine, one[0]!, there![one[0]!], holder)
    if (join(before, own, there, rules, both, true) === there)
      for (const field of one)
        if (field in there!) mine[field] = there![field]
        else delete mine[field]
  }
  for (const field of new Set([...Object.keys(toRaw(mine)), ...Object.keys(theirs)])) {
    if (one.includes(field)) continue
    const [before, own, there] = [was[field], mine[field], theirs[field]]
    if (before !== undefined && (own === undefined) !== (there === undefined)) {
      // A field that one side lacks was deleted there.
      const left = own ?? there
      if (same(before, toRaw(left))) delete mine[field]
      else {
        if (own === undefined) mine[field] = there
        rules.kept?.(left, own !== undefined)
      }
      continue
    }
    if (rules.hasLines?.(mine, field)) {
      mine[field] = joinLines(String(before ?? ''), String(own ?? ''), String(there ?? ''))
      continue
    }
    const both = () => rules.both?.(mine, field, there, holder)
    const joined = join(before, own, there, rules, both, rules.isWhole?.(mine, field), mine)
    if (joined !== own) mine[field] = joined
  }
}

/**
 * Merges texts line by line: the user's own, without the lines that somebody has deleted, and with those that he has
 * added.
 */
function joinLines(was: string, mine: string, theirs: string): string {
  if (mine === was) return theirs
  const [had, own, there] = [was, mine, theirs].map((text) => text.split('\n')) as [
    string[],
    string[],
    string[],
  ]
  const left = own.filter((line) => !line || !had.includes(line) || there.includes(line))
  return [...left, ...there.filter((line) => !had.includes(line) && !own.includes(line))].join('\n')
}

/** Merges lists: in the server's order, with the user's own new parts at the end. */
function joinLists(
  was: unknown[],
  mine: unknown[],
  theirs: unknown[],
  rules: MergeRules,
): unknown[] | undefined {
  const parts = partsOf([was, toRaw(mine), theirs], rules)
  if (!parts) return
  const [had, have, there] = parts as [Map<string, unknown>, Map<string, unknown>, Map<string, unknown>]
  const own = new Map([...have.keys()].map((key, index) => [key, mine[index]]))
  const joined: unknown[] = []
  function keep(part: unknown, isOwn: boolean) {
    joined.push(toRaw(part))
    rules.kept?.(part, isOwn)
  }
  for (const [key, part] of there)
    if (own.has(key)) {
      const both = () => rules.both?.(mine, key, part)
      joined.push(toRaw(join(had.get(key), own.get(key), part, rules, both)))
    } else if (!had.has(key)) joined.push(part)
    else if (!same(had.get(key), part)) keep(part, false)
  for (const [key, part] of own)
    if (!there.has(key)) {
      if (!had.has(key)) joined.push(toRaw(part))
      else if (!same(had.get(key), toRaw(part))) keep(part, true)
    }
  const isAsBefore =
    joined.length === mine.length && joined.every((part, index) => part === toRaw(mine[index]))
  return isAsBefore ? mine : joined
}

/**
 * Whether the server's state contains what was sent without getting an answer: everything that the sender had changed
 * is different from before, and some of it is there. Other differences are later changes by others.
 */
export function holds(was: unknown, sent: unknown, theirs: unknown, rules: MergeRules = {}): boolean {
  let [arrived, misses] = [false, false]
  function look(was: unknown, sent: unknown, theirs: unknown): void {
    if (same(was, sent)) return
    if (same(sent, theirs)) arrived = true
    else if (same(was, theirs)) misses = true
    else if (Array.isArray(sent) && Array.isArray(theirs)) {
      const parts = partsOf([Array.isArray(was) ? was : [], sent, theirs], rules)
      for (const key of parts?.[1]!.keys() ?? [])
        look(...(parts!.map((one) => one.get(key)) as [unknown, unknown, unknown]))
    } else if (isObject(sent) && isObject(theirs) && !isOther(sent, theirs))
      for (const field in sent) look(isObject(was) ? was[field] : undefined, sent[field], theirs[field])
  }
  look(was, sent, theirs)
  return arrived && !misses
}
