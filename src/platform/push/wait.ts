import { computed, ref, shallowReactive, watchPostEffect, type Ref } from 'vue'
import { inFront } from '../pages/front'

/** What needs the whole screen at the moment. */
const inUse = shallowReactive(new Set<object>())

/** Whether notices wait: they would lie over a shutter, or take somebody's strokes. */
export const noticesWait = computed(() => inUse.size > 0)

/**
 * For a view that needs the whole screen, such as a camera, a signature pad or a call: notices wait as long as it is
 * visible. Answers whether it is, with the app in front.
 */
export function useWholeScreen(view: Readonly<Ref<Element | null>>): Readonly<Ref<boolean>> {
  const visible = ref(false)
  watchPostEffect((leave) => {
    if (!view.value) return
    const me = {}
    const show = (is: boolean) => {
      visible.value = is
      if (is) inUse.add(me)
      else inUse.delete(me)
    }
    const seen = new IntersectionObserver((entries) => show(entries.at(-1)!.isIntersecting))
    seen.observe(view.value)
    leave(() => {
      seen.disconnect()
      show(false)
    })
  })
  return computed(() => visible.value && inFront.value)
}
