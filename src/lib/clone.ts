/** A deep copy, also of reactive objects. Shared and circular references stay so in the copy; functions are shared. */
export function deepClone<T>(value: T, made = new WeakMap<object, unknown>()): T {
  // Functions leave here too, since their `typeof` isn't "object".
  if (typeof value !== 'object' || value === null) return value
  const known = made.get(value)
  if (known) return known as T
  // Registers the copy before its parts are filled; a part that refers back to `value` then finds
  // it in `made` instead of recursing forever.
  const keep = <C extends object>(copy: C): C => {
    made.set(value, copy)
    return copy
  }
  if (value instanceof Date) return new Date(value) as T
  if (value instanceof RegExp) return new RegExp(value) as T
  if (value instanceof Map) {
    const copy = keep(new Map())
    for (const [key, part] of value) copy.set(key, deepClone(part, made))
    return copy as T
  }
  if (value instanceof Set) {
    const copy = keep(new Set())
    for (const part of value) copy.add(deepClone(part, made))
    return copy as T
  }
  // Keeps the prototype without running a constructor.
  const copy = keep(
    Array.isArray(value) ? [] : (Object.create(Object.getPrototypeOf(value) as object) as object),
  )
  // Takes own enumerable string keys only; symbol keys are left out.
  for (const [key, part] of Object.entries(value))
    (copy as Record<string, unknown>)[key] = deepClone(part as unknown, made)
  return copy as T
}
