import { getCurrentScope, hasInjectionContext, inject, onScopeDispose, type InjectionKey } from 'vue'

/** Context that a page provides to its components. */
interface PageLife {
  /** The page's query parameters. */
  query: Record<string, unknown>
  shown: () => boolean
  /** Returns a function that unsubscribes. */
  onShow: (listener: () => void) => () => void
}
export const pageLife: InjectionKey<PageLife> = Symbol('page life')

/** The code of a failed web socket call when the connection broke or wasn't there. */
export const DISCONNECTED = 192005

const hopeful = new Set<() => void>()

/** Called by the network layer when requests get through again. */
export function networkIsBack(): void {
  for (const back of Array.from(hopeful)) back()
}

/**
 * Runs `retry` when the network is back, and each time the page shows again. The callback decides itself whether
 * there is something to retry.
 */
export function whenOnline(retry: () => void): void {
  const page = hasInjectionContext() ? inject(pageLife, undefined) : undefined
  // Runs after the page's own requests of that moment.
  const soon = () => void Promise.resolve().then(retry)
  const back = () => void ((!page || page.shown()) && soon())
  hopeful.add(back)
  const stop = page?.onShow(soon)
  if (getCurrentScope())
    onScopeDispose(() => {
      hopeful.delete(back)
      stop?.()
    })
}
