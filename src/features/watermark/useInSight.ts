import { onScopeDispose, ref, watch, type Ref } from 'vue'

/**
 * How much of the camera's picture stays in sight above the panel that lies over its lower part, in points; nothing
 * while it is all there. A keyboard lifts the panel. `panel` names the one that is open.
 */
export function useInSight(sight: Readonly<Ref<HTMLElement | null>>, panel: () => string): Ref<number> {
  const inSight = ref(0)
  const resized = new ResizeObserver(([entry]) => {
    const { offsetTop } = entry!.target as HTMLElement
    inSight.value = Math.max(0, offsetTop - sight.value!.offsetTop)
  })
  watch(
    panel,
    (open) => {
      resized.disconnect()
      inSight.value = 0
      const panels = sight.value?.parentElement?.querySelectorAll('.clear-panel:not([class*="leave"])')
      if (open && panels?.[0]) resized.observe(panels[0])
    },
    { flush: 'post' },
  )
  onScopeDispose(() => resized.disconnect())
  return inSight
}
