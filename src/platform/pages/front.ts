import { computed, ref, watch } from 'vue'
import { clockMoved } from '@/lib/day'
import { MINUTE, now } from '@/lib/time'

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

let minute: ReturnType<typeof setTimeout> | undefined
/** Lets what is on the screen follow the clock from minute to minute. In the background it rests. */
function followClock(): void {
  clockMoved()
  minute = setTimeout(followClock, MINUTE - (now() % MINUTE))
}
if (typeof document !== 'undefined')
  watch(inFront, (front) => (front ? followClock() : clearTimeout(minute)), {
    flush: 'sync',
    immediate: true,
  })

/** Settles after the next paint, or after so many milliseconds where the window isn't visible. */
export const painted = (atMost: number): Promise<void> =>
  new Promise((resolve) => {
    if (typeof requestAnimationFrame === 'function') requestAnimationFrame(() => setTimeout(resolve))
    setTimeout(resolve, atMost)
  })
