/** Tells once each time the user comes near the end, and again when more has been added there. */
export function reachesBottom(tell: () => void) {
  let told = 0
  return ({ scrollTop, scrollHeight, clientHeight }: HTMLElement, distance = 50): void => {
    const near = scrollHeight - scrollTop - clientHeight <= distance
    if (near && told !== scrollHeight) tell()
    told = near ? scrollHeight : 0
  }
}

/** Scrolls to a place that may only come with the page's data, unless the user scrolls first. */
export function returnTo(scroller: HTMLElement, top: number): void {
  const content = scroller.firstElementChild
  const stop = () => {
    grown.disconnect()
    for (const event of ['touchstart', 'wheel']) scroller.removeEventListener(event, stop)
  }
  const grown = new ResizeObserver(() => {
    scroller.scrollTop = top
    if (scroller.scrollTop >= top - 1) stop()
  })
  if (content) grown.observe(content)
  for (const event of ['touchstart', 'wheel']) scroller.addEventListener(event, stop, { passive: true })
  setTimeout(stop, 5000)
}
