import { getCurrentScope, hasInjectionContext, inject, onScopeDispose, type InjectionKey } from 'vue'

/** What a page tells what stands on it. */
interface PageLife {
  /** What the page was given. */
  query: Record<string, unknown>
  shown: () => boolean
  /** Answers how to stop hearing. */
  onShow: (listener: () => void) => () => void
}
export const pageLife: InjectionKey<PageLife> = Symbol('page life')

/** What a failure over the line to the server says where that broke, or wasn't there. */
export const DISCONNECTED = 192005

const hopeful = new Set<() => void>()

/** For the network, when calls get through again. */
export function networkIsBack(): void {
  for (const back of Array.from(hopeful)) back()
}

/**
 * Runs `retry` when the network is back and each time the page shows again. It looks itself whether there is
 * something to try again.
 */
export function whenBetter(retry: () => void): void {
  const page = hasInjectionContext() ? inject(pageLife, undefined) : undefined
  // After all that the page itself loads in that moment.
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
