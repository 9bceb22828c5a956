import { onBeforeUnmount } from 'vue'

/** While the component shows, the app fills the width of a phone that is held sideways (see App.vue). */
export function useWholeWidth(): void {
  const { classList } = document.documentElement
  classList.add('sideways')
  onBeforeUnmount(() => classList.remove('sideways'))
}
