import { defineAsyncComponent, type Component } from 'vue'

const tries = 20

/**
 * A component that a feature lends to others. It comes when it is first drawn, or beforehand by `fetch()`. Where
 * there is no network just then, it is tried again until it is there:
 *
 *     export const TaskForm = lend(() => import('./parts/TaskForm.vue'))
 */
export function lend<T extends Component>(load: () => Promise<{ default: T }>): T & { fetch: () => void } {
  const part = defineAsyncComponent({
    loader: load as never,
    onError: (_error, retry, fail, attempt) =>
      attempt < tries ? setTimeout(retry, Math.min(attempt, 10) * 1000) : fail(),
  })
  return Object.assign(part, { fetch: () => void load().catch(() => {}) }) as never
}
