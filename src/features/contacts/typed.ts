import { onScopeDispose, watch, type Ref } from 'vue'

/**
 * Debounces a search field: calls `look` 300 ms after the last key, or at once if the field is empty. The returned
 * `look` searches at once.
 */
export function whenTyped(text: Readonly<Ref<string>>, look: (text: string) => void): { look: () => void } {
  let waiting: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(waiting)
  const now = () => {
    stop()
    look(text.value)
  }
  watch(text, (typed) => {
    stop()
    if (typed) waiting = setTimeout(now, 300)
    else now()
  })
  onScopeDispose(stop)
  return { look: now }
}
