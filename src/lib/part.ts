import { defineAsyncComponent, type Component } from 'vue'

const tries = 20

/**
 * A component that a feature lends to others. It comes when it is first drawn, or beforehand by `fetch()`, which
 * settles when it is there or can't be had now. Where there is no network just then, it is tried again until it is
 * there:
 *
 *     export const TaskForm = lend(() => import('./parts/TaskForm.vue'))
 */
export function lend<T extends Component>(
  load: () => Promise<{ default: T }>,
): T & { fetch: () => Promise<void> } {
  const part = defineAsyncComponent({
    loader: load as never,
    onError: (_error, retry, fail, attempt) =>
      attempt < tries ? setTimeout(retry, Math.min(attempt, 10) * 1000) : fail(),
  })
  // The kit's own loader, once the code is there: only then it draws the part at once, not a moment later.
  const { __asyncLoader: settle } = part as unknown as { __asyncLoader: () => Promise<unknown> }
  const fetch = () =>
    load()
      .then(settle)
      .then(
        () => {},
        () => {},
      )
  return Object.assign(part, { fetch }) as never
}
