import { MINUTE } from '@/lib/time'
import type { FeatureHooks } from './hooks'

/**
 * The boot hooks of a feature that prefetches what its user may need where no signal is: once the first page stands,
 * after a login, and when somebody comes back to the app after a while.
 */
export function fetchesAhead(fetch: () => Promise<unknown>): Required<Pick<FeatureHooks, 'show' | 'login'>> {
  let last = -Infinity
  let soon: ReturnType<typeof setTimeout> | undefined
  function show(): void {
    if (performance.now() - last < 30 * MINUTE) return
    last = performance.now()
    soon = setTimeout(() => fetch().catch(() => void (last = -Infinity)), 6000)
  }
  return {
    show,
    login() {
      clearTimeout(soon)
      last = -Infinity
      show()
    },
  }
}
