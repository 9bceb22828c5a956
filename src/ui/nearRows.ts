import { onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { scrollerOf } from './sight'

/** The number of rows that are drawn or removed together. */
const PART = 20
/** Shorter tables are drawn as a whole. */
const SHORT = 3 * PART

export interface NearRows {
  from: number
  to: number
  /** The room of the rows that aren't drawn, in px. */
  above: number
  below: number
}

/**
 * Virtual scrolling: calculates which parts of a table are within a screen of what is visible. `heights` are the
 * measured heights of parts, `top` is the scroll position, `seen` the visible height.
 */
export function nearRows(count: number, heights: number[], top: number, seen: number): NearRows {
  if (count <= SHORT) return { from: 0, to: count, above: 0, below: 0 }
  const known = heights.filter(Boolean)
  const usual = known.length ? known.reduce((sum, one) => sum + one, 0) / known.length : 40 * PART
  const near: NearRows = { from: -1, to: 0, above: 0, below: 0 }
  let y = 0
  for (let part = 0; part * PART < count; part++) {
    const rows = Math.min(PART, count - part * PART)
    const height = heights[part] || (usual * rows) / PART
    const isNear = y + height > top - seen && y < top + 2 * seen
    if (isNear) {
      if (near.from < 0) near.from = part * PART
      near.to = part * PART + rows
    } else if (near.from < 0) near.above += height
    else near.below += height
    y += height
  }
  return near.from < 0 ? nearRows(count, heights, Math.max(0, y - seen), seen) : near
}

/** The rows of a table that have to be drawn now. The table, or whatever scrolls around it, may be rotated. */
export function useNearRows(table: Ref<HTMLElement | null>, count: () => number): Ref<NearRows> {
  const near = ref(nearRows(count(), [], 0, 1))
  let heights: number[] = []
  let [top, seen] = [0, 1]
  let scroller: Element | undefined
  let waiting = 0

  function measure() {
    const rows = [...table.value!.querySelectorAll<HTMLElement>(':scope > .body')]
    const { from, to } = near.value
    for (let start = from; start < to; start += PART) {
      const [first, last] = [rows[start - from], rows[Math.min(start + PART, to) - from - 1]]
      if (first && last) heights[start / PART] = last.offsetTop + last.offsetHeight - first.offsetTop
    }
  }

  /** How far the table's start lies below that of what scrolls, untouched by any turning. */
  function startOf(element: HTMLElement): number {
    let start = 0
    for (let at: Element | null = element; at && at !== scroller; at = (at as HTMLElement).offsetParent)
      start += (at as HTMLElement).offsetTop
    return start
  }

  function look() {
    waiting = 0
    const element = table.value
    if (!element || count() <= SHORT) return void (near.value = nearRows(count(), [], 0, 1))
    measure()
    const own = element.scrollHeight > element.clientHeight + 1
    const around = own ? element : (scroller ??= scrollerOf(element) ?? undefined)
    if (!around) return
    top = around.scrollTop - (own ? 0 : startOf(element))
    seen = around.clientHeight
    const next = nearRows(count(), heights, top, seen)
    if (next.from !== near.value.from || next.to !== near.value.to) near.value = next
  }
  const lookSoon = () => (waiting ||= requestAnimationFrame(look))

  onMounted(() => {
    table.value!.addEventListener('scroll', lookSoon, { passive: true })
    scroller = scrollerOf(table.value!) ?? undefined
    scroller?.addEventListener('scroll', lookSoon, { passive: true })
    lookSoon()
  })
  onBeforeUnmount(() => {
    cancelAnimationFrame(waiting)
    scroller?.removeEventListener('scroll', lookSoon)
  })
  watch(count, (now, before) => {
    // Ignores small changes: adding or deleting one row keeps the visible rows.
    if (Math.abs(now - before) > 1) [heights, top, seen] = [[], 0, 1]
    near.value = nearRows(now, heights.slice(0, Math.floor(now / PART)), top, seen)
    lookSoon()
  })
  return near
}
