const holds = new Set<() => void>()

/** For what holds the screen until somebody ends it: `end` runs once, by the returned function or by `letGo`. */
export function holding(end: () => void): () => void {
  const over = () => void (holds.delete(over) && end())
  holds.add(over)
  return over
}

/** After a logout nobody is answered any more who could end what he began: the screen is let go for him. */
export function letGo(): void {
  for (const end of Array.from(holds)) end()
}
