import { computed, ref, watch } from 'vue'

/** The phone shows its home screen; the app waits behind it. */
export const atHome = ref(false)
/** The user is in the phone's own settings. */
export const inSettings = ref(false)
const windowHidden = ref(typeof document !== 'undefined' && document.hidden)
if (typeof document !== 'undefined')
  document.addEventListener('visibilitychange', () => (windowHidden.value = document.hidden))

/** Whether the user has the app before him. */
export const inFront = computed(() => !atHome.value && !inSettings.value && !windowHidden.value)

/** Hears each time the app comes to the front (true) or goes to the back; `immediate`: at once how it stands, too. */
export function onFront(listener: (front: boolean) => void, immediate = false): void {
  watch(inFront, listener, { flush: 'sync', immediate })
}

/** Settles when the screen has been painted; where nobody sees it, after some milliseconds. */
export const painted = (atMost: number): Promise<void> =>
  new Promise((resolve) => {
    if (typeof requestAnimationFrame === 'function') requestAnimationFrame(() => setTimeout(resolve))
    setTimeout(resolve, atMost)
  })
