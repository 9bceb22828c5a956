import { phoneName } from '../phone'
import { onFront, painted } from './front'
import { pagesOpen } from './stack'

/**
 * What the user last saw of a page with which the app begins, as markup. `index.html` shows it while the app's code is
 * still being read, and the page itself takes its place as soon as it stands.
 */
const GLANCE = 'glance'

let phone = ''
/** Those that `index.html` brings along; while the app is being developed, none. */
const always = new Set(import.meta.env.DEV ? [] : document.styleSheets)

/** `begun`: with which page the next start will begin. */
export function keepGlances(begun: () => string | null): void {
  void phoneName.then((name) => (phone = name))
  const keep = () => {
    const [page, ...more] = pagesOpen()
    if (!page?.route.tab || more.length || !page.frame || !page.mounted || page.scrollTop) return
    const text = `${phone} ${page.address} ${innerWidth}\n${markupOf(page.frame)}`
    // What doesn't fit is done without.
    for (const place of page.address === begun() ? [localStorage, sessionStorage] : [sessionStorage])
      try {
        place.setItem(GLANCE, text)
      } catch {
        place.removeItem(GLANCE)
      }
  }
  const idle = globalThis.requestIdleCallback ?? setTimeout
  setTimeout(async () => {
    await drawPictures(pagesOpen()[0]?.frame)
    idle(keep)
  }, 1500)
  onFront((front) => front || keep())
}

/** For whoever sees the phone after a logout. */
export function forgetGlances(): void {
  for (const place of [localStorage, sessionStorage]) place.removeItem(GLANCE)
}

/** The page without what lies below the screen or to its right. */
function markupOf(frame: HTMLElement): string {
  const copy = frame.cloneNode(true) as HTMLElement
  const trim = (from: Element, to: Element) => {
    for (let at = from.children.length - 1; at >= 0; at--) {
      const [child, twin] = [from.children[at]!, to.children[at]!]
      const { top, left } = child.getBoundingClientRect()
      if (top >= innerHeight || left >= innerWidth) twin.remove()
      // Its place stays, what it says holds for a moment only.
      else if (child.hasAttribute('data-fleeting')) (twin as HTMLElement).style.visibility = 'hidden'
      else if (child instanceof HTMLImageElement && child.src.startsWith('blob:')) {
        const picture = drawn.get(child.src)
        if (picture) (twin as HTMLImageElement).src = picture
        else twin.remove()
      } else if (!(child instanceof SVGElement)) trim(child, twin)
    }
  }
  trim(frame, copy)
  const stack = frame.parentElement!.cloneNode() as HTMLElement
  stack.append(copy)
  const markup = stack.outerHTML
  return `<style>${stylesOf(markup)}</style>${markup}`
}

/** What the page's own styles say of this markup. */
function stylesOf(markup: string): string {
  const names = new Set(markup.match(/[\w-]+/g))
  const withKit = markup.includes('"van-')
  const meant = (selector: string) =>
    (selector.match(/(?<=[.[])[\w-]+/g) ?? []).every((name) => names.has(name))
  const pick = (rules: CSSRuleList): string =>
    Array.from(rules, (rule) => {
      if (rule instanceof CSSStyleRule) {
        // With these words the kit's parts name their measures.
        if (rule.selectorText === ':root, :host') return withKit ? rule.cssText : ''
        return rule.selectorText.split(',').some(meant) ? rule.cssText : ''
      }
      const within = rule instanceof CSSGroupingRule && pick(rule.cssRules)
      return within ? `${rule.cssText.split('{', 1)[0]}{${within}}` : ''
    }).join('')
  return [...document.styleSheets]
    .filter((sheet) => !always.has(sheet))
    .map((sheet) => pick(rulesOf(sheet)))
    .join('')
}

/** A file that didn't come through the network leaves a sheet behind that can't be read. */
function rulesOf(sheet: CSSStyleSheet): CSSRuleList {
  try {
    return sheet.cssRules
  } catch {
    return new CSSStyleSheet().cssRules
  }
}

/** Files of the phone have another address at each start, so small copies go along; by their addresses of today. */
const drawn = new Map<string, string>()

async function drawPictures(frame?: HTMLElement): Promise<void> {
  for (const image of frame?.querySelectorAll<HTMLImageElement>('img[src^="blob:"]') ?? []) {
    const { width, height, top, left } = image.getBoundingClientRect()
    const grow = Math.max(width / image.naturalWidth, height / image.naturalHeight)
    if (!(grow > 0 && grow < Infinity) || top >= innerHeight || left >= innerWidth) continue
    const bitmap = await createImageBitmap(image, {
      resizeWidth: Math.ceil(image.naturalWidth * grow),
      resizeHeight: Math.ceil(image.naturalHeight * grow),
    }).catch(() => undefined)
    if (!bitmap) continue
    const canvas = new OffscreenCanvas(bitmap.width, bitmap.height)
    canvas.getContext('bitmaprenderer')!.transferFromImageBitmap(bitmap)
    const copy = await canvas.convertToBlob({ type: 'image/webp', quality: 0.6 })
    const reader = new FileReader()
    await new Promise((resolve) => {
      reader.onloadend = resolve
      reader.readAsDataURL(copy)
    })
    if (reader.result) drawn.set(image.src, reader.result as string)
  }
}

/** The page stands and takes the place of its glance; a tap that met that reaches it, where it says the same. */
export function endGlance(): void {
  const glance = document.getElementById(GLANCE) as (HTMLElement & { tap?: MouseEvent }) | null
  glance?.remove()
  const { tap } = glance ?? {}
  if (!tap) return
  const wordsOf = (element: Element | null) => element?.closest('button, a, [role]')?.textContent?.trim()
  void painted(300).then(() => {
    const met = document.elementFromPoint(tap.clientX, tap.clientY)
    const words = wordsOf(tap.target as Element)
    if (words && wordsOf(met) === words) met!.dispatchEvent(new MouseEvent('click', tap))
  })
}
