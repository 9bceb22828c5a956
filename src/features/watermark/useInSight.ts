import { onScopeDispose, ref, watch, type Ref } from 'vue'

/**
 * The height of the camera's picture above an open panel, in pixels; 0 if no panel covers it. The keyboard lifts the
 * panel. `panel` answers the name of the open one.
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
