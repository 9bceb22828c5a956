/**
 * Infinite scrolling: calls `tell` once each time the user comes near the end, and again after more content was
 * added.
 */
export function reachesBottom(tell: () => void) {
  let told = 0
  return ({ scrollTop, scrollHeight, clientHeight }: HTMLElement, distance = 50): void => {
    const near = scrollHeight - scrollTop - clientHeight <= distance
    if (near && told !== scrollHeight) tell()
    told = near ? scrollHeight : 0
  }
}

/** Restores a scroll position that may exist only once the page's data has loaded, unless the user scrolls first. */
export function returnTo(scroller: HTMLElement, top: number): void {
  const patience = Date.now() + 6000
  const trying = setInterval(step, 60)
  const stop = () => {
    clearInterval(trying)
    for (const event of ['touchstart', 'wheel']) scroller.removeEventListener(event, stop)
  }
  function step() {
    // Scrolls as far as there is content, which makes a list load its next page.
    scroller.scrollTop = top
    if (scroller.scrollTop >= top - 1 || Date.now() > patience) stop()
  }
  for (const event of ['touchstart', 'wheel']) scroller.addEventListener(event, stop, { passive: true })
  step()
}
