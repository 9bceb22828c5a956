import { onScopeDispose, watch, type Ref } from 'vue'

/**
 * Debounces a search field: calls `search` 300 ms after the last key, or at once if the field is empty. The returned
 * `search` runs it at once.
 */
export function whenTyped(
  text: Readonly<Ref<string>>,
  search: (text: string) => void,
): { search: () => void } {
  let waiting: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(waiting)
  const now = () => {
    stop()
    search(text.value)
  }
  watch(text, (typed) => {
    stop()
    if (typed) waiting = setTimeout(now, 300)
    else now()
  })
  onScopeDispose(stop)
  return { search: now }
}
