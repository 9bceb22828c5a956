/**
 * A deep copy. Unlike the browser's `structuredClone` it accepts Vue's reactive objects, and drops functions; with
 * `bare` also fields that are undefined.
 */
export function copy<T>(value: T, bare = false): T {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map((part) => copy(part, bare)) as T
  if (Object.prototype.toString.call(value) !== '[object Object]') return structuredClone(value)
  const result: Record<string, unknown> = {}
  for (const key of Object.keys(value)) {
    const part = (value as Record<string, unknown>)[key]
    if (typeof part !== 'function' && !(bare && part === undefined)) result[key] = copy(part, bare)
  }
  return result as T
}
