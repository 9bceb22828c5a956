import { createApp, type Component } from 'vue'

let count = 0

/**
 * For what lies over the whole app: a small app of its own, which stands from the first time it is wanted. Where it
 * couldn't be loaded, the next call tries again.
 */
export function overApp(load: () => Promise<{ default: Component }>): () => Promise<void> {
  let started: Promise<void> | undefined
  return () =>
    (started ??= load().then(
      ({ default: part }) => {
        const app = createApp(part)
        // Each app counts its ids from one, and they all meet in one document.
        app.config.idPrefix = `over${++count}`
        app.mount(document.body.appendChild(document.createElement('div')))
      },
      () => void (started = undefined),
    ))
}
