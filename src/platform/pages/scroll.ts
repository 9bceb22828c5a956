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
  const patience = Date.now() + 6000
  const trying = setInterval(step, 60)
  const stop = () => {
    clearInterval(trying)
    for (const event of ['touchstart', 'wheel']) scroller.removeEventListener(event, stop)
  }
  function step() {
    // As far as there is content: a list then asks for more.
    scroller.scrollTop = top
    if (scroller.scrollTop >= top - 1 || Date.now() > patience) stop()
  }
  for (const event of ['touchstart', 'wheel']) scroller.addEventListener(event, stop, { passive: true })
  step()
}
