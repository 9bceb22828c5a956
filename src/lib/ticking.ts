import { onScopeDispose, readonly, ref, type Ref } from 'vue'
import { now } from './time'

/**
 * The phone's current time, updated every second while the component is mounted, so that a page left open stays up to
 * date.
 */
export function useNow(): Readonly<Ref<number>> {
  const time = ref(now())
  const ticking = setInterval(() => (time.value = now()), 1000)
  onScopeDispose(() => clearInterval(ticking))
  return readonly(time)
}
