import { onScopeDispose, readonly, ref, type Ref } from 'vue'
import { now } from './time'

/** The time of this phone, second by second, as long as the page stands: a page that is left open follows the day. */
export function useNow(): Readonly<Ref<number>> {
  const time = ref(now())
  const ticking = setInterval(() => (time.value = now()), 1000)
  onScopeDispose(() => clearInterval(ticking))
  return readonly(time)
}
