/**
 * An accessibility check that runs inside a page of the app. It finds on the topmost page texts with too little
 * contrast, buttons too small for a finger, and controls without a name for screen readers. Answers a line for each.
 */
export function illegible() {
  const page = [...document.querySelectorAll('.page:not(.unseen)')].at(-1) ?? document.body
  const found = new Set()

  const colorOf = (text) => {
    const [r, g, b, a = 1] = text.match(/[\d.]+/g).map(Number)
    // `color()`, the result of colour mixing, gives each channel from 0 to 1.
    const scale = text.startsWith('color(') ? 255 : 1
    return { r: r * scale, g: g * scale, b: b * scale, a }
  }
  const over = (top, below) =>
    Object.fromEntries(['r', 'g', 'b'].map((part) => [part, top[part] * top.a + below[part] * (1 - top.a)]))
  const light = ({ r, g, b }) => {
    const [red, green, blue] = [r, g, b].map((value) => {
      const part = value / 255
      return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
    })
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue
  }
  const inSight = (element) => {
    const { top, bottom, width } = element.getBoundingClientRect()
    const shown = element.checkVisibility({ opacityProperty: true, visibilityProperty: true })
    return shown && bottom > 0 && top < innerHeight && width > 2
  }
  const called = (element) =>
    (element.getAttribute('aria-label') || element.textContent.trim() || element.className).slice(0, 16)

  const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const element = texts.currentNode.parentElement
    if (!/[\p{L}\p{N}]/u.test(texts.currentNode.textContent) || !inSight(element)) continue
    if (element.closest(':disabled, [aria-disabled="true"], [aria-hidden="true"]')) continue
    const grounds = []
    let opacity = 1
    let pictured = false
    for (let at = element; at && grounds.at(-1)?.a !== 1; at = at.parentElement) {
      const style = getComputedStyle(at)
      // The contrast of a text over a picture can't be measured.
      pictured ||= style.backgroundImage !== 'none'
      opacity *= style.opacity
      const ground = colorOf(style.backgroundColor)
      if (ground.a) grounds.push(ground)
    }
    if (pictured || !grounds.length) continue
    const ground = grounds.reduceRight((below, top) => over(top, below), { r: 255, g: 255, b: 255 })
    const own = colorOf(getComputedStyle(element).color)
    const [more, less] = [light(over({ ...own, a: own.a * opacity }, ground)), light(ground)].sort(
      (a, b) => b - a,
    )
    const contrast = (more + 0.05) / (less + 0.05)
    // A contrast this small means that the background is a picture which isn't an ancestor of the text.
    if (contrast > 1.3 && contrast < 4.5)
      found.add(`"${called(element)}" is pale: a contrast of ${contrast.toFixed(1)}, not 4.5`)
  }

  for (const button of page.querySelectorAll('button, [role="button"]')) {
    // Links within a sentence are only as high as its lines.
    if (!inSight(button) || getComputedStyle(button).display === 'inline') continue
    const { width, height } = button.getBoundingClientRect()
    const more = getComputedStyle(button, '::after')
    const reach =
      more.content !== 'none' && more.position === 'absolute'
        ? -2 * Math.min(0, parseFloat(more.top) || 0)
        : 0
    if (height + reach < 42 || width < 42)
      found.add(
        `"${called(button)}" is small for a finger: ${Math.round(width)} × ${Math.round(height + reach)} px`,
      )
    const named = button.textContent.trim() || button.querySelector('[aria-label], img[alt]:not([alt=""])')
    if (!named && !button.getAttribute('aria-label'))
      found.add(`A button without a name (.${button.className})`)
  }

  for (const scroller of page.querySelectorAll('.scroller'))
    if (scroller.scrollWidth > scroller.clientWidth + 1)
      found.add(`The page is wider than the phone, by ${scroller.scrollWidth - scroller.clientWidth} px`)
  return [...found]
}
