import { computed, ref, watch } from 'vue'

/** Whether the phone shows its home screen; the app is in the background then. */
export const atHome = ref(false)
/** Whether the phone shows its settings. */
export const inSettings = ref(false)
const windowHidden = ref(typeof document !== 'undefined' && document.hidden)
if (typeof document !== 'undefined')
  document.addEventListener('visibilitychange', () => (windowHidden.value = document.hidden))

/** Whether the app is in the foreground. */
export const inFront = computed(() => !atHome.value && !inSettings.value && !windowHidden.value)

/**
 * Listens for the app coming to the foreground (true) or going to the background. `immediate`: also calls the
 * listener at once with the current state.
 */
export function onFront(listener: (front: boolean) => void, immediate = false): void {
  watch(inFront, listener, { flush: 'sync', immediate })
}

/** Settles after the next paint, or after so many milliseconds where the window isn't visible. */
export const painted = (atMost: number): Promise<void> =>
  new Promise((resolve) => {
    if (typeof requestAnimationFrame === 'function') requestAnimationFrame(() => setTimeout(resolve))
    setTimeout(resolve, atMost)
  })
