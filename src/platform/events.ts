/**
 * Events that reach the whole app, delivered at once and in the order sent.
 * Each feature declares the names and payloads of its own by merging into `AppEvents`.
 * A page listens through `page.on`, which ends with the page.
 */
export interface AppEvents {}

type Name = Extract<keyof AppEvents, string>
export type Listener<E extends Name> = (payload: AppEvents[E]) => void

const listeners = new Map<string, Set<(payload: never) => void>>()

/** Subscribes to an event, until the returned function is called. */
export function listen<E extends Name>(event: E, listener: Listener<E>): () => void {
  const heard = listeners.get(event) ?? new Set()
  listeners.set(event, heard)
  heard.add(listener as (payload: never) => void)
  return () => void heard.delete(listener as (payload: never) => void)
}

export function emit<E extends Name>(
  event: E,
  ...[payload]: AppEvents[E] extends void ? [] : [AppEvents[E]]
): void {
  for (const listener of Array.from(listeners.get(event) ?? [])) {
    try {
      listener(payload as never)
    } catch (error) {
      console.error(`A listener of "${event}" failed`, error)
    }
  }
}
