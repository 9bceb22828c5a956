import { computed, onBeforeUnmount, onMounted, ref, shallowReactive, watch, type Ref } from 'vue'
import { inFront } from '../pages/front'

/** What needs the whole screen at the moment. */
const inUse = shallowReactive(new Set<object>())

/** Whether notices wait: they would lie over a shutter, or take somebody's strokes. */
export const noticesWait = computed(() => inUse.size > 0)

/**
 * For a view that needs the whole screen, such as a camera or a signature pad: notices wait as long as it is visible.
 * Answers whether it is, with the app in front.
 */
export function useWholeScreen(view: Readonly<Ref<Element | null>>): Readonly<Ref<boolean>> {
  const visible = ref(false)
  const seen = new IntersectionObserver((entries) => (visible.value = entries.at(-1)!.isIntersecting))
  const me = {}
  watch(visible, (is) => void (is ? inUse.add(me) : inUse.delete(me)), { flush: 'sync' })
  onMounted(() => seen.observe(view.value!))
  onBeforeUnmount(() => {
    seen.disconnect()
    inUse.delete(me)
  })
  return computed(() => visible.value && inFront.value)
}
