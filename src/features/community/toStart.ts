import type { Page } from '@/platform/pages'

/** Scrolls to the top of the content after a change of the tab, with the tabs still at the top of the screen. */
export function toStart(
  { scroller, scrollTo }: Pick<Page, 'scroller' | 'scrollTo'>,
  tabs: HTMLElement,
): void {
  const above = tabs.previousElementSibling!.getBoundingClientRect().bottom - tabs.getBoundingClientRect().top
  if (scroller && above < 0) scrollTo(scroller.scrollTop + above)
}
