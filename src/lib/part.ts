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
  /** Kept, because what is imported again is drawn a moment later, although it is there. */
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
