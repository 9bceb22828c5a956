/** Debounce: runs once, so many milliseconds after the last call of a burst, with that call's arguments. */
export function debounce<A extends unknown[]>(
  run: (...given: A) => unknown,
  wait: number,
): (...given: A) => void {
  let waiting: ReturnType<typeof setTimeout> | undefined
  return (...given) => {
    clearTimeout(waiting)
    waiting = setTimeout(run, wait, ...given)
  }
}

/**
 * Throttle: runs at most once in so many milliseconds, and drops the other calls. `mode` 1 runs at the first call, 2
 * at the end of the interval that the first call began.
 */
export function throttle<A extends unknown[]>(
  run: (...given: A) => unknown,
  wait = 1000,
  mode: 1 | 2 = 1,
): (...given: A) => void {
  let last = -Infinity
  let waiting = false
  return (...given) => {
    if (mode === 1) {
      const time = performance.now()
      if (time - last <= wait) return
      last = time
      run(...given)
    } else if (!waiting) {
      waiting = true
      setTimeout(() => {
        waiting = false
        run(...given)
      }, wait)
    }
  }
}

/** Batching: collects the items of all calls within so many milliseconds, and hands them on together. */
export function gather<T>(run: (all: T[]) => unknown, wait: number): (more: readonly T[]) => void {
  let all: T[] = []
  return (more) => {
    if (!all.length && more.length)
      setTimeout(() => {
        const gathered = all
        all = []
        run(gathered)
      }, wait)
    all.push(...more)
  }
}
