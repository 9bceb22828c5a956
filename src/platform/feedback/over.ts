import { createApp, type Component } from 'vue'

let count = 0

/**
 * Mounts a component over the whole app, as a Vue app of its own, when it is first used. If its code can't be loaded,
 * the next call tries again. `first`: screen readers read it before the page.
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
        // Each Vue app numbers its ids from one, so they need a prefix to be unique in the document.
        app.config.idPrefix = `over${++count}`
        const place = document.createElement('div')
        document.body[first ? 'prepend' : 'append'](place)
        app.mount(place)
      },
      () => void (started = undefined),
    ))
}
