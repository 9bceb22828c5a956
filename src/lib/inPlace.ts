let inPlace = false

/**
 * For a request whose failure stands on the page, where its answer would: what `ask` calls at once says nothing over
 * the page as well.
 */
export function toldInPlace<T>(ask: () => T): T {
  const before = inPlace
  inPlace = true
  try {
    return ask()
  } finally {
    inPlace = before
  }
}
export const isToldInPlace = (): boolean => inPlace
