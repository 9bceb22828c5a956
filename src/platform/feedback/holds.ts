const holds = new Set<() => void>()

/**
 * Registers something that blocks the screen, such as a loading mask. `end` runs once, by the returned function or by
 * `letGo`.
 */
export function holding(end: () => void): () => void {
  const over = () => void (holds.delete(over) && end())
  holds.add(over)
  return over
}

/** Ends everything that blocks the screen. After a logout the calls that would have ended it get no answer any more. */
export function letGo(): void {
  for (const end of Array.from(holds)) end()
}
