/**
 * A copy that shares nothing with the original. It also takes what Vue made reactive, which the browser's own
 * copying refuses, and drops functions, which can't be stored.
 */
export function copy<T>(value: T): T {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(copy) as T
  if (Object.prototype.toString.call(value) !== '[object Object]') return structuredClone(value)
  const result: Record<string, unknown> = {}
  for (const key of Object.keys(value)) {
    const part = (value as Record<string, unknown>)[key]
    if (typeof part !== 'function') result[key] = copy(part)
  }
  return result as T
}
