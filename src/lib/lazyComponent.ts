import { defineAsyncComponent, type Component } from 'vue'

const tries = 20

/**
 * A lazy component that a feature exports to others. Its code is loaded when it is first drawn, or prefetched by
 * `fetch()`, which settles when the code is there or can't be loaded now. Without a network the loading is retried:
 *
 *     export const TaskForm = lazyComponent(() => import('./parts/TaskForm.vue'))
 */
export function lazyComponent<T extends Component>(
  load: () => Promise<{ default: T }>,
): T & { fetch: () => Promise<void> } {
  /** The promise is cached: importing a module again takes a moment, even when it has been loaded. */
  let coming: Promise<T> | undefined
  const loader = () =>
    (coming ??= load().then(
      (module) => module.default,
      (error) => {
        coming = undefined
        throw error
      },
    ))
  const part = defineAsyncComponent<never>({
    loader: loader as never,
    onError: (_error, retry, fail, attempt) =>
      attempt < tries ? setTimeout(retry, Math.min(attempt, 10) * 1000) : fail(),
  })
  const fetch = async () => void (await loader().catch(() => {}))
  return Object.assign(part, { fetch }) as never
}
