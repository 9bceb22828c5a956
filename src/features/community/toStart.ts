import type { Page } from '@/platform/pages'

/** After another tab was chosen: what it shows is read from its beginning, with the row of tabs still in its place. */
export function toStart(
  { scroller, scrollTo }: Pick<Page, 'scroller' | 'scrollTo'>,
  tabs: HTMLElement,
): void {
  const above = tabs.previousElementSibling!.getBoundingClientRect().bottom - tabs.getBoundingClientRect().top
  if (scroller && above < 0) scrollTo(scroller.scrollTop + above)
}
