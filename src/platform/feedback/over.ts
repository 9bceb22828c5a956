import { createApp, type Component } from 'vue'

let count = 0

/**
 * For what lies over the whole app: a small app of its own, which stands from the first time it is wanted. Where it
 * couldn't be loaded, the next call tries again. `first`: it is read aloud before the page.
 */
export function overApp(
  load: () => Promise<{ default: Component }>,
  { first = false } = {},
): () => Promise<void> {
  let started: Promise<void> | undefined
  return () =>
    (started ??= load().then(
      ({ default: part }) => {
        const app = createApp(part)
        // Each app counts its ids from one, and they all meet in one document.
        app.config.idPrefix = `over${++count}`
        const place = document.createElement('div')
        document.body[first ? 'prepend' : 'append'](place)
        app.mount(place)
      },
      () => void (started = undefined),
    ))
}
