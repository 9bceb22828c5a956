/*
 * Delivers an event to the page highest in the stack among those subscribed, and leaves the lower
 * ones silent. The first subscription to an event installs one shared listener with a map from
 * listeners to pages, and later ones just add to that map. Which page is topmost is worked out
 * anew at each event.
 */
import { listen, type AppEvents, type Listener } from '../events'
import type { Entry } from './entry'
import { pagesOpen } from './stack'

type Name = Extract<keyof AppEvents, string>
const listeners = new Map<Name, Map<Listener<Name>, Entry>>()

/** Subscribes a page to an event that only the topmost of the subscribed pages handles. */
export function listenNearest<E extends Name>(entry: Entry, event: E, listener: Listener<E>): () => void {
  const heard = listeners.get(event) ?? hearOnce(event)
  heard.set(listener as Listener<Name>, entry)
  return () => void heard.delete(listener as Listener<Name>)
}

function hearOnce(event: Name) {
  const heard = new Map<Listener<Name>, Entry>()
  listeners.set(event, heard)
  listen(event, (payload) => {
    // A page outside the stack, such as a covered tab, gets -1 and loses to a page in it.
    const height = (entry: Entry) => pagesOpen().indexOf(entry)
    const top = [...heard.values()].reduce<Entry | undefined>(
      (best, entry) => (best && height(best) > height(entry) ? best : entry),
      undefined,
    )
    for (const [listener, entry] of Array.from(heard))
      if (entry === top)
        try {
          listener(payload)
        } catch (error) {
          console.error(`${entry.address} failed to answer "${event}"`, error)
        }
  })
  return heard
}
